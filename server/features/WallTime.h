#pragma once

#include <ctime>
#include <string>
#include <utility>

#include "base/Clock.h"

namespace vuro::server {

inline constexpr int64_t kDay = 24 * 3600;  // seconds

inline int64_t wallSeconds() { return static_cast<int64_t>(Clock::wall()); }

// Whether a saved time has come that lay at most `longestWait` ahead when it was saved. One that lies further ahead was
// saved while the clock was wrong: nobody is to wait for it.
inline bool hasCome(int64_t time, int64_t longestWait) {
    return time <= wallSeconds() || time > wallSeconds() + longestWait;
}

// The start of the local day that lies `daysLater` after that of `time`.
inline int64_t midnight(double time, int daysLater) {
    std::tm day = Clock::localTime(time);
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    day.tm_mday += daysLater;
    day.tm_isdst = -1;
    return std::mktime(&day);
}

// Counts the local days.
inline int64_t dayNumber() {
    std::tm now = Clock::localTime(Clock::wall());
    return timegm(&now) / kDay;
}

inline int64_t nextMidnight() { return midnight(Clock::wall(), 1); }

// What counts for a day or a week is saved with its name.
inline std::string today() { return Clock::formatLocalTime("%F", Clock::wall()); }
inline std::string calendarWeek() { return Clock::formatLocalTime("%G-%V", Clock::wall()); }

// Notes today. True when it was another day that stood there, so that its counts are to begin anew.
inline bool isNewDay(std::string& day) { return std::exchange(day, today()) != day; }

// For a struct that holds nothing else than one day's counts.
template <class Counts>
Counts& ofToday(Counts& counts) {
    if (counts.day != today()) counts = {.day = today()};
    return counts;
}

}  // namespace vuro::server
