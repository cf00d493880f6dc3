#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

std::string ChangeTime(const Value& seconds);  // local "2016-3-5 9:05"; what is no number means now

// A timing probe for the log. `restart` begins a new measurement; given at all, the line is kept back until a call
// without it.
void kmchecktime(std::string_view label = {}, std::optional<bool> restart = {});

namespace Func {

// Whole seconds since 1970.
int64_t getCurServerTime();
int64_t getServerTime(int64_t clientTime);

// Until that server time; 0 once it is past. A begun day counts whole.
int secondsUntil(int64_t serverTime);
int64_t daysUntil(int64_t serverTime);

// "YYYY-MM-DD HH:MM:SS" in local time, or any tail of it: what is missing comes from the server's present time.
int64_t string2serverTime(std::string_view text);

// The examples are of 3725 seconds. Hours never wrap at a day.
std::string second2Src(double seconds);        // 01:02:05
std::string second2HouMinSec(double seconds);  // 01:02:05
std::string sec2ms(double seconds);            // 62:05
std::string sec2hm(double seconds);            // 01:02
std::string second2MinSec(double seconds);     // 02:05

struct DaysHoursMinutes {
    std::string text;
    int64_t days, hours, minutes;
};
DaysHoursMinutes second2DayHouMin(double seconds);                      // 1小时3分: minutes are taken upward
std::string second2DayHouMinSec(double seconds);                        // 1小时02分05秒
std::string second2DayHouMinSecLen(double seconds, int maxParts = 10);  // 1时2分5秒

}  // namespace Func

}  // namespace vuro
