#include "ui/kit/Timeouts.h"

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "engine/Scheduler.h"
#include "ui/kit/TouchHelpers.h"
#include "ui/notice/Tell.h"
#include "ui/scene/GameScene.h"

namespace vuro::Func {

namespace {

constexpr double kShortestDelay = 0.01;
constexpr int kShortestClickGap = 100;

class IdleCountDown final : public Node {
public:
    static constexpr Tag kTag = 20160302;
    static constexpr int kOrder = 1000;

    IdleCountDown(int seconds, std::function<void()> onExpire, std::function<void(int)> onTick)
        : seconds_(seconds), onExpire_(std::move(onExpire)), onTick_(std::move(onTick)) {
        AddClickEvent(
            *this, [this](Touch&) { restart(); }, false);
    }

    void restart() {
        Scheduler::cancel(ticks_);
        ticks_ = Scheduler::every(1, [this] { tick(); });
        remaining_ = seconds_;
        if (onTick_) onTick_(remaining_);
    }

private:
    void tick() {
        if (--remaining_ <= 0) Scheduler::cancel(ticks_);
        if (onTick_) onTick_(remaining_);
        if (remaining_ <= 0 && parent() && onExpire_) onExpire_();
    }

    void onRemoved() override { Scheduler::cancel(ticks_); }

    int seconds_, remaining_ = 0;
    std::function<void()> onExpire_;
    std::function<void(int)> onTick_;
    Scheduler::Handle ticks_ = 0;
};

std::optional<int64_t> m_LastClickTime;

}  // namespace

Node::ActionId setNodeTimeOut(Node& node, double delay, std::function<void()> call, Node::Tag tag) {
    if (!call) return 0;
    if (tag != 0 && tag != Node::kNoTag) node.stopActionsByTag(tag);
    return node.after(delay > 0 ? delay : kShortestDelay, std::move(call), tag);
}

void setNodeTimeOut(double delay, std::function<void()> call, std::string_view id) {
    if (call) KMTimer::setTimerGroupId(KMTimer::delayCall(id, delay, std::move(call)), "Func_setNodeTimeOut");
}

void AddTimer(const TimerSpec& spec, std::function<void(const TimerState&)> call) {
    if (spec.name.empty() || !call) return;
    const auto state = std::make_shared<TimerState>(TimerState{0, spec.total, spec.name});
    KMTimer::setTimer(spec.name, spec.interval / 1000, spec.total == 0 ? KMTimer::kEndless : spec.total,
                      [state, call = std::move(call)] {
                          ++state->cnt;
                          call(*state);
                      });
}

void DelTimer(std::string_view name) { KMTimer::killTimer(name); }

void setGlobalTimeout(int seconds, std::function<void()> onExpire, std::function<void(int)> onTick) {
    if (GameScene::Instance().child(IdleCountDown::kTag)) return;
    const auto countDown = make<IdleCountDown>(seconds, std::move(onExpire), std::move(onTick));
    GameScene::Instance().add(countDown, IdleCountDown::kOrder, IdleCountDown::kTag)->restart();
}

void setGlobalTimeout() { GameScene::Instance().removeChild(IdleCountDown::kTag); }

bool checkClickTime(int minimumMs, bool showTip, std::string_view tip) {
    const int64_t now = Clock::monotonicMs();
    if (m_LastClickTime && now - *m_LastClickTime < std::max(minimumMs, kShortestClickGap)) {
        if (showTip) tell(tip);
        return false;
    }
    m_LastClickTime = now;
    return true;
}

}  // namespace vuro::Func
