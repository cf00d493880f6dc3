#pragma once

#include <optional>

#include "base/Clock.h"
#include "engine/Director.h"

namespace vuro {

struct Tap {
    Vec2 point;  // in the window
    uint64_t frame;
    int64_t ms;

    static Tap now(Vec2 point) { return {point, Director::frameCount(), Clock::monotonicMs()}; }

    // Both make a double tap. A device that draws slowly hears the two further apart, hence the frames.
    bool isRepeatedBy(const Tap& next) const {
        constexpr float kFingerWidth = 40;
        return (next.frame - frame < 6 || next.ms - ms < 500) && (next.point - point).length() < kFingerWidth;
    }
};

// The last that a widget took. When it has closed its window, the second of a double tap falls on what lay behind, and
// isn't meant for that.
inline std::optional<Tap> lastWidgetTap;

// The finger that has come down on a widget and is still there.
inline std::optional<Tap> widgetPress;

// While true, nothing may change under the finger: a widget that is replaced loses its tap.
inline bool isTapUnderWay() {
    constexpr int64_t kLongestTapMs = 400;
    return widgetPress && Clock::monotonicMs() - widgetPress->ms < kLongestTapMs;
}

// The last of any widget, and the frame in which the quick ones at its place began.
inline std::optional<Tap> lastTap;
inline uint64_t quickTapsBegan = 0;

// Whether this frame does what the player has tapped for. It begins with the tap of any widget, and goes on with what
// had to wait for something else.
inline uint64_t lastTapFrame = -1;
inline void goOnWithTap() { lastTapFrame = Director::frameCount(); }
inline void noteTap(Vec2 point) {
    const Tap tap = Tap::now(point);
    if (!lastTap || !lastTap->isRepeatedBy(tap)) quickTapsBegan = tap.frame;
    lastTap = tap;
    goOnWithTap();
}
inline bool isInTap() { return lastTapFrame == Director::frameCount(); }

}  // namespace vuro
