#include "ui/kit/Seconds.h"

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

void nowAndEverySecond(Node& node, const std::function<bool()>& tick) {
    node.stopAllActions();
    if (tick()) everySecond(node, [tick](int64_t) { return tick(); });
}

}  // namespace vuro
