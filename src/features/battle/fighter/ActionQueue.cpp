#include "features/battle/fighter/ActionQueue.h"

#include <utility>

#include "base/Log.h"
#include "core/state/TesterFlags.h"
#include "engine/Director.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr double kNoTime = 1e-6;

}  // namespace

void ActionStep::add(const TFighter& fighter, Call call, std::string_view tips) {
    entries_.push_back({fighter.sevindex, std::move(call), tips, false});
}

void ActionStep::addChange(const TFighter& fighter, Call call) {
    entries_.push_back({fighter.sevindex, std::move(call), {}, true});
}

void ActionStep::play(std::string_view traceAs) const {
    for (const ActionEntry& entry : entries_) {
        if (!traceAs.empty() && !entry.tips.empty()) cclogex(traceAs, entry.tips);
        if (TFighter* fighter = TFighter::Get(entry.obj)) entry.fn(*fighter);
    }
}

void ActionStep::drop() const {
    for (const ActionEntry& entry : entries_) {
        if (TFighter* fighter = entry.changesState ? TFighter::Get(entry.obj) : nullptr) entry.fn(*fighter);
    }
}

double ActionQueue::DelayAction(double seconds) {
    if (!(seconds > 0)) return 0;
    ActionStep step;
    step.wait = seconds;
    append(std::move(step));
    return seconds;
}

bool ActionQueue::PlayAction() {
    if (steps_.empty()) return false;
    if (resting_) return true;
    rest_ = 0;
    startFrame_ = Director::frameCount();
    playOn();
    return true;
}

void ActionQueue::playOn() {
    resting_ = false;
    while (!resting_ && !steps_.empty()) {
        const ActionStep step = std::move(steps_.front());
        steps_.pop_front();
        if (step.wait) resting_ = true, rest_ += *step.wait;
        PlayActionNow(step);
    }
    setUpdating(resting_);
}

// What a wait has overrun is taken off the next.
void ActionQueue::update(double delta) {
    if (Director::frameCount() == startFrame_) return;
    rest_ -= delta;
    while (resting_ && rest_ < kNoTime) playOn();
}

void ActionQueue::PlayActionNow(const ActionStep& step) {
    if (fighter_.life.deaddelete && !fighter_.life.reborn) {
        cclogex("战斗 : PlayActionNow : deaddelete,will return,self.sevindex:", fighter_.sevindex);
        return step.drop();
    }
    if (!testerFlags().g_testerCombatLog) return step.play();
    const std::string lead = valueToString("战斗 : PlayActionNow : [", fighter_.Name, ":", fighter_.actorId, "] : ");
    cclogex(lead, "action begin");
    if (step.empty() && step.wait) cclogex(lead, "DelayAction : Delay time = ", *step.wait);
    step.play(lead);
    cclogex(lead, "action end : ", !step.wait);
}

void ActionQueue::clear() {
    resting_ = false;
    setUpdating(false);
    for (const ActionStep& step : std::exchange(steps_, {})) step.drop();
}

}  // namespace vuro
