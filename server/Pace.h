#pragma once

#include <algorithm>

#include "base/Clock.h"

namespace vuro::server {

// For what a client may do so many times at once, and then once in so many seconds.
struct Pace {
    double secondsEach = 0.1;
    int atOnce = 50;
    double until = 0;

    void count() { until = std::max(until, Clock::monotonic()) + secondsEach; }
    bool isExceeded() const { return until > Clock::monotonic() + atOnce * secondsEach; }
};

}  // namespace vuro::server
