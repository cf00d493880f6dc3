#pragma once

#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "base/Clock.h"
#include "base/Random.h"

namespace vuro {

inline bool clocksStand = false;

// From here on both clocks move only by hand, and chance repeats itself. It is shortly after noon on a Wednesday in the
// middle of a month, so that no test depends on the day, the hour or the time zone it is run in.
// VURO_TEST_TIME="2028-02-29 12:00" has the tests begin on another day or at another hour. At night those fail that
// need an activity's hours, or that count what is done on one day.
inline void stopClocksAtNoon() {
    std::tm noon{.tm_sec = 17, .tm_hour = 12, .tm_mday = 10, .tm_mon = 5, .tm_year = 2026 - 1900, .tm_isdst = -1};
    if (const char* other = std::getenv("VURO_TEST_TIME"); other && !strptime(other, "%Y-%m-%d %H:%M", &noon))
        throw std::runtime_error("VURO_TEST_TIME isn't like 2028-02-29 12:00");
    noon.tm_isdst = -1;
    Clock::driveByHand();
    if (!std::exchange(clocksStand, true)) Random::seed(1);
    Clock::setWall(double(std::mktime(&noon)) + 0.3);
}

}  // namespace vuro
