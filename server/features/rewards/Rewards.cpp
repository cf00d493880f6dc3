#include "server/features/rewards/Rewards.h"

#include "base/Clock.h"

namespace vuro::server {

EventMonth eventMonth() {
    const std::tm now = Clock::localTime(Clock::wall());
    const auto firstOf = [&](int month) {
        std::tm day{.tm_mday = 1, .tm_mon = month, .tm_year = now.tm_year, .tm_isdst = -1};
        return int64_t(std::mktime(&day));
    };
    return {Clock::formatLocalTime("%Y-%m", Clock::wall()), firstOf(now.tm_mon), firstOf(now.tm_mon + 1)};
}

}  // namespace vuro::server
