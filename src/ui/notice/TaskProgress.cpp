#include "ui/notice/TaskProgress.h"

#include <utility>

#include "engine/Director.h"
#include "engine/widget/ProgressBar.h"
#include "ui/kit/Tween.h"

namespace vuro {

namespace {

constexpr float kBelowMiddle = 170;  // and so below the player's name
constexpr double kStepSeconds = 1.0 / 30;

}  // namespace

void TaskProgress::AfterCreate() {
    RemoveMask();
    bg()->setY(Director::windowSize().height / 2 - kBelowMiddle);
}

void TaskProgress::BeforeClose() {
    if (const auto closed = std::exchange(closed_, nullptr)) closed();
}

void TaskProgress::showTitleByTime(std::string_view title, std::function<void()> then, double seconds) {
    if (!Show()) return;
    setText("txtProgress", title);
    auto& bar = get<ProgressBar>("barProgress");
    const auto step = static_cast<float>(100 * kStepSeconds / std::max(seconds, kStepSeconds));
    Tween::setInterval(
        bar, [&bar, step] { bar.setPercent(bar.percent() + step); }, kStepSeconds);
    bg()->after(seconds, [this, then = std::move(then)] {
        const auto endStep = then;  // this call goes with the tree
        Close();
        if (endStep) endStep();
    });
}

void TaskProgress::showSample() { showTitleByTime("祈祷中", {}); }

}  // namespace vuro
