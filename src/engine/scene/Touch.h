#pragma once

#include <functional>

#include "base/Geometry.h"

namespace vuro {

// One finger, as a listener sees it in one phase. Points are window points.
struct Touch {
    int finger = 0;
    Vec2 location, previous, start;

    // No further listener hears this phase, whether this one has claimed the touch or not.
    void stop() { stopped = true; }
    // Cancels the touch for all other claimants that lie inside this listener's node: a list that starts to scroll.
    void takeOver() { takenOver = true; }

    bool stopped = false, takenOver = false;
};

// Listeners are asked in the drawn order backwards. There is no test of bounds: `began` decides. Invisible nodes, and
// points outside a clipping ancestor, are passed over.
struct TouchListener {
    std::function<bool(Touch&)> began;  // true claims the touch; without a function every touch is claimed
    std::function<void(Touch&)> moved, ended, cancelled;  // for claimants only, in the order of their claims
    bool swallow = true;                                  // a claim keeps the touch from all below
    bool hearsChildren = false;                           // asked even when a node inside has swallowed the touch
    int priority = 0;                                     // below 0: before the drawn order, the lowest first
};

}  // namespace vuro
