#pragma once

#include <optional>

#include "base/Clock.h"
#include "engine/Director.h"

namespace vuro {

// After a standstill, several come in one frame.
inline uint64_t touchesEnded = 0;

struct Tap {
    Vec2 point;      // in the window
    uint64_t touch;  // its number
    uint64_t frame;
    int64_t ms;

    static Tap now(Vec2 point) { return {point, touchesEnded, Director::frameCount(), Clock::monotonicMs()}; }

    // Both make a double tap. A device that draws slowly hears the two further apart, hence the frames.
    bool isRepeatedBy(const Tap& next) const {
        constexpr float kFingerWidth = 40;
        return (next.frame - frame < 6 || next.ms - ms < 500) && (next.point - point).length() < kFingerWidth;
    }
};

// The finger that has come down on a widget and is still there.
inline std::optional<Tap> widgetPress;

// While true, nothing may change under the finger: a widget that is replaced loses its tap.
inline bool isTapUnderWay() {
    constexpr int64_t kLongestTapMs = 400;
    return widgetPress && Clock::monotonicMs() - widgetPress->ms < kLongestTapMs;
}

// The last that a widget took. The map doesn't hear its repetition, which was meant for what it has closed.
inline std::optional<Tap> lastTap;

// Once it has asked the server for something, or changed what stands at its place, it counts once: no widget hears the
// second of a double tap.
inline bool lastTapCountsOnce = false;

inline bool takeTap(Vec2 point) {
    const Tap tap = Tap::now(point);
    if (!lastTap || lastTap->touch != tap.touch) {  // else widgets that lie on one another hear the same
        if (lastTap && lastTapCountsOnce && lastTap->isRepeatedBy(tap)) return false;
        lastTapCountsOnce = false;
    }
    lastTap = tap;
    return true;
}

// Whether this frame does what the player has tapped for. It begins with the tap, and goes on with what had to wait for
// something else.
inline bool isInTap() { return lastTap && lastTap->frame == Director::frameCount(); }
inline void goOnWithTap() {
    if (lastTap) lastTap->frame = Director::frameCount();
}

}  // namespace vuro
