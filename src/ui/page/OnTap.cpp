#include "ui/page/OnTap.h"

#include "base/Clock.h"
#include "engine/Director.h"

namespace vuro {

bool isDoubleTap() {
    constexpr float kFingerWidth = 40;
    struct Tap {
        Vec2 point;
        uint64_t frame;
        int64_t ms;
    };
    static std::optional<Tap> heard;
    const Tap now{Director::lastTouch(), Director::frameCount(), Clock::monotonicMs()};
    if (heard && (now.frame - heard->frame < 6 || now.ms - heard->ms < 500) &&
        (now.point - heard->point).length() < kFingerWidth) {
        return true;
    }
    heard = now;
    return false;
}

}  // namespace vuro
