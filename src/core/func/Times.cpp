/*
 * Tells the server's time from the local clock plus a stored offset, counts down to server times,
 * reads date texts and spells durations in several layouts. The duration functions share small
 * helpers for floored remainders and padding; they differ in rounding and in whether units that
 * are zero are left out. The log probe is the one part that keeps its own state between calls.
 */
#include "core/func/Times.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/func/Numbers.h"
#include "core/state/ServerClock.h"

namespace vuro {
namespace {

constexpr double kMinute = 60, kHour = 3600, kDay = 86400;

// Floored, so a negative value wraps upward: -5 by 60 gives 55.
double modulo(double value, double divisor) { return value - std::floor(value / divisor) * divisor; }

int64_t floorOf(double value) { return Value(std::floor(value)).toInt64(); }

std::string twoDigits(int64_t number) { return strformat("%02lld", static_cast<long long>(number)); }

std::string secondsField(double seconds) { return twoDigits(floorOf(modulo(seconds, kMinute))); }

std::string unitIfAny(int64_t count, std::string_view unit) { return count > 0 ? valueToString(count, unit) : ""; }

}  // namespace

std::string ChangeTime(const Value& seconds) {
    const std::tm date = Clock::localTime(seconds.toNumber(Clock::wall()));
    return strformat("%d-%d-%d %d:%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday, date.tm_hour, date.tm_min);
}

void kmchecktime(std::string_view label, std::optional<bool> restart) {
    static std::optional<double> g_checktime;
    static double g_checkstart = 0;
    static std::string g_checktime_msg;

    const double now = Clock::wall();
    if (!g_checktime_msg.empty()) g_checktime_msg += '\n';
    g_checktime_msg += std::string(35, '>') + ':';
    if (!label.empty()) g_checktime_msg += valueToString("[", label, "]:");
    // The first offset runs from the previous call, the second from the last begin. The very first
    // call begins a measurement even without restart.
    if (!g_checktime || restart == true) {
        g_checkstart = now;
        g_checktime_msg += strformat("begin:%.3f", now);
    } else {
        g_checktime_msg +=
            strformat("check:%.3f(offset:%.3f)(offset2:%.3f)", now, now - *g_checktime, now - g_checkstart);
    }
    g_checktime = now;
    // Even false keeps the lines back; they pile up and go out together.
    if (restart) return;
    cclog(g_checktime_msg);
    g_checktime_msg.clear();
}

int64_t Func::getCurServerTime() { return getServerTime(floorOf(Clock::wall())); }

int64_t Func::getServerTime(int64_t clientTime) { return clientTime + serverClock().g_SER_SUB_TIME; }

int Func::secondsUntil(int64_t serverTime) {
    const int64_t now = getCurServerTime();
    // Far-off times stop at INT_MAX instead of overflowing the int.
    return serverTime > now ? int(std::min<int64_t>(serverTime - now, INT_MAX)) : 0;
}

int64_t Func::daysUntil(int64_t serverTime) {
    constexpr double kSlack = 5;  // the known server time lags by a second or more, which begins no day
    const double left = double(serverTime) - double(getCurServerTime());
    // With 86403 seconds left the slack makes it 86398, so 1 day and not 2; with 3 left the
    // ceiling is 0 and the maximum lifts it to 1.
    return left > 0 ? std::max(int64_t{1}, int64_t(std::ceil((left - kSlack) / kDay))) : 0;
}

int64_t Func::string2serverTime(std::string_view text) {
    struct Field {
        int std::tm::*member;
        size_t behind, digits;  // bytes after the field, and its own
        int base;
    };
    // Fields are found by their distance from the end, so a shorter text still lines up: behind
    // the minutes stand the 3 bytes ":SS". The base turns a written month or year into what
    // std::tm holds, months from 0 and years from 1900.
    static constexpr Field kFields[] = {{&std::tm::tm_sec, 0, 2, 0},  {&std::tm::tm_min, 3, 2, 0},
                                        {&std::tm::tm_hour, 6, 2, 0}, {&std::tm::tm_mday, 9, 2, 0},
                                        {&std::tm::tm_mon, 12, 2, 1}, {&std::tm::tm_year, 15, 4, 1900}};

    std::tm date = Clock::localTime(static_cast<double>(getCurServerTime()));
    for (const Field& field : kFields) {
        if (text.size() <= field.behind) break;
        // The foremost field may lack digits: in "9:05:30" the hour has 1 byte left and is read as
        // 9.
        const size_t end = text.size() - field.behind, digits = std::min(field.digits, end);
        const auto number = Value(text.substr(end - digits, digits)).maybeInt();
        if (number && *number >= 0) date.*field.member = *number - field.base;
    }
    // Lets mktime work out daylight saving for the date read; the flag of the present day could
    // shift the hour.
    date.tm_isdst = -1;
    return std::mktime(&date);
}

std::string Func::second2Src(double seconds) {
    const int64_t hours = getIntPart(seconds / kHour);
    const int64_t minutes = getIntPart((seconds - static_cast<double>(hours) * kHour) / kMinute);
    return twoDigits(hours) + ':' + twoDigits(minutes) + ':' + secondsField(seconds);
}

std::string Func::second2HouMinSec(double seconds) {
    return twoDigits(floorOf(seconds / kHour)) + ':' + second2MinSec(seconds);
}

std::string Func::sec2ms(double seconds) {
    return twoDigits(getIntPart(seconds / kMinute)) + ':' + secondsField(seconds);
}

// Hands whole minutes over as if they were seconds, so hours land in the minutes field: 3725 gives
// 62 and then 01:02.
std::string Func::sec2hm(double seconds) { return sec2ms(static_cast<double>(getIntPart(seconds / kMinute))); }

std::string Func::second2MinSec(double seconds) {
    return twoDigits(floorOf(modulo(seconds, kHour) / kMinute)) + ':' + secondsField(seconds);
}

Func::DaysHoursMinutes Func::second2DayHouMin(double seconds) {
    const int64_t days = floorOf(seconds / kDay), hours = floorOf(modulo(seconds, kDay) / kHour);
    const int64_t minutes = floorOf(std::ceil(modulo(seconds, kHour) / kMinute));
    return {valueToString(unitIfAny(days, "天"), unitIfAny(hours, "小时"), minutes, "分"), days, hours, minutes};
}

std::string Func::second2DayHouMinSec(double seconds) {
    const int64_t minutes = floorOf(modulo(seconds, kHour) / kMinute);
    // Minutes of zero are left out but seconds stay: 3605 gives 1小时05秒.
    return unitIfAny(floorOf(seconds / kDay), "天") + unitIfAny(floorOf(modulo(seconds, kDay) / kHour), "小时") +
           (minutes > 0 ? twoDigits(minutes) + "分" : "") + secondsField(seconds) + "秒";
}

std::string Func::second2DayHouMinSecLen(double seconds, int maxParts) {
    if (seconds <= 0) return "0秒";
    std::string text;
    int parts = 0;
    for (const auto& [span, unit] : {std::pair{kDay, "天"}, {kHour, "时"}, {kMinute, "分"}}) {
        // The first unit used needs more than one full span, so 3600 gives 60分 and not 1时.
        if (parts == 0 && seconds <= span) continue;
        text += unitIfAny(floorOf(seconds / span), unit);
        seconds = modulo(seconds, span);
        // A unit that is zero still uses up a part: 3605 with maxParts 2 gives 1时. A maxParts of 0
        // or less is not met by the count and so sets no limit.
        if (++parts == maxParts || seconds == 0) return text;
    }
    return parts == 0 ? valueToString(floorOf(seconds), "秒") : text + unitIfAny(floorOf(seconds), "秒");
}

}  // namespace vuro
