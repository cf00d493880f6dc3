#pragma once

#include <algorithm>

#include "base/Clock.h"

namespace vuro::server {

// A role's deeds that others have heard of. Clients take up a limited number of messages a second, so one player's
// deeds may not fill their line. Nobody walks, talks and fights faster than this for long.
class Deeds {
public:
    void count() { until_ = std::max(until_, Clock::monotonic()) + kSecondsEach; }
    bool areTooMany() const { return until_ > Clock::monotonic() + kAtOnce * kSecondsEach; }

private:
    static constexpr double kSecondsEach = 0.1, kAtOnce = 50;

    double until_ = 0;
};

}  // namespace vuro::server
