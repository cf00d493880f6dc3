#include "ui/notice/TaskProgress.h"

#include <utility>

#include "engine/widget/ProgressBar.h"
#include "ui/kit/Tween.h"

namespace vuro {

namespace {

constexpr float kHeightOnScreen = 190;
constexpr double kStepSeconds = 1.0 / 30;

}  // namespace

void TaskProgress::AfterCreate() {
    RemoveMask();
    bg()->setY(kHeightOnScreen);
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
