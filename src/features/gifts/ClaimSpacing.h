#pragma once

#include <cstdint>
#include <map>

#include "base/Clock.h"

namespace vuro {

// Keeps a reward from being claimed again in the clock second of its last claim, or in the next.
class ClaimSpacing {
public:
    bool admits(int64_t reward) {
        const auto second = int64_t(Clock::wall());
        int64_t& last = seconds_[reward];
        if (second == last || second == last + 1) return false;
        last = second;
        return true;
    }

private:
    std::map<int64_t, int64_t> seconds_;
};

}  // namespace vuro
