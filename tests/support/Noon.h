#pragma once

#include "base/Clock.h"

namespace vuro {

// From here on both clocks move only by hand. It is shortly after noon on a Wednesday in the middle of a month, so that
// no test depends on the day or the hour it is run at.
inline void stopClocksAtNoon() {
    Clock::driveByHand();
    Clock::setWall(1'781'092'817.3);
}

}  // namespace vuro
