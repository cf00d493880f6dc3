#include "ui/kit/Seconds.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "ui/kit/Tween.h"

namespace vuro {

void everySecond(Node& node, std::function<bool(int64_t)> tick) {
    const auto step = [&node, tick = std::move(tick), start = Clock::monotonic()] {
        if (!tick(std::llround(Clock::monotonic() - start))) Tween::stopInterval(node);
    };
    Tween::setInterval(node, step, 1);
}

void countDown(Node& node, int seconds, std::function<void(int)> show) {
    const auto tick = [seconds, show = std::move(show)](int64_t passed) {
        const int left = std::max(seconds - static_cast<int>(passed), 0);
        show(left);
        return left > 0;
    };
    node.stopAllActions();
    if (tick(0)) everySecond(node, tick);
}

void nowAndEverySecond(Node& node, std::function<bool()> tick) {
    node.stopAllActions();
    if (tick()) node.after(untilNextSecond(), [&node, tick] { nowAndEverySecond(node, tick); });
}

double untilNextSecond() { return 1 - std::fmod(Clock::wall(), 1); }

}  // namespace vuro
