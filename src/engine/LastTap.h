#pragma once

#include "base/Clock.h"
#include "base/Geometry.h"

namespace vuro {

// The last tap that a widget took. When that has closed its window, the second tap of a double tap falls on what lay
// behind, and isn't meant for it.
struct WidgetTap {
    Vec2 point;
    double time = -1;

    bool isRepeatedAt(Vec2 other) const {
        constexpr double kDoubleTapSeconds = 0.4;
        constexpr float kFingerWidth = 40;
        return time >= 0 && Clock::monotonic() - time < kDoubleTapSeconds && (other - point).length() < kFingerWidth;
    }
};
inline WidgetTap lastWidgetTap;

}  // namespace vuro
