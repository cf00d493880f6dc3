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
    bool putsAway = false;  // a window, or what has been read: see ui/page/PutsAway.h

    static Tap now(Vec2 point, bool putsAway = false) {
        return {point, touchesEnded, Director::frameCount(), Clock::monotonicMs(), putsAway};
    }

    // Both make a double tap. A device that draws slowly hears the two further apart, hence the frames. Who closes
    // several windows, or taps through a talk, is quick and means each tap.
    bool isRepeatedBy(const Tap& next) const {
        constexpr float kFingerWidth = 40;
        const int64_t longest = putsAway && next.putsAway ? 250 : 500;
        return (next.frame - frame < 6 || next.ms - ms < longest) && (next.point - point).length() < kFingerWidth;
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

inline std::optional<Tap> lastMapTap;  // when no widget has taken one since

// Once something has been asked of the server since the last tap, or a window or tip has opened or closed, that tap
// counts once: no widget hears the second of a double tap, which wasn't meant for what it meets.
inline bool lastTapCountsOnce = false;

inline bool isSecondOfDoubleTap(const Tap& tap) {
    const std::optional<Tap>& first = lastMapTap ? lastMapTap : lastTap;
    return lastTapCountsOnce && first && first->isRepeatedBy(tap);
}

inline bool takeTap(Vec2 point, bool putsAway = false) {
    const Tap tap = Tap::now(point, putsAway);
    if (!lastTap || lastTap->touch != tap.touch) {  // else widgets that lie on one another hear the same
        if (isSecondOfDoubleTap(tap)) return false;
        lastTapCountsOnce = false;
    }
    lastTap = tap;
    lastMapTap.reset();
    return true;
}

// Whether this frame does what the player has tapped for. It begins with the tap, and goes on with what had to wait for
// something else.
inline bool isInTap() { return lastTap && lastTap->frame == Director::frameCount(); }
inline void goOnWithTap() {
    if (lastTap) lastTap->frame = Director::frameCount();
}

}  // namespace vuro
