#include "features/rewards/recharge/EndTexts.h"

#include "base/Clock.h"

namespace vuro {

namespace {

std::tm endOf(const RechargeActivity& activity) { return Clock::localTime(double(activity.end)); }

int yearsAhead(const RechargeActivity& activity) {
    return endOf(activity).tm_year -
           Clock::localTime(activity.start > 0 ? double(activity.start) : Clock::wall()).tm_year;
}

std::string untilTheHour(const std::tm& time) {
    return valueToString(int64_t{time.tm_year} + 1900, "年", time.tm_mon + 1, "月", time.tm_mday, "日", time.tm_hour,
                         "时");
}

}  // namespace

std::string dateToTheMinute(int64_t time) {
    const std::tm date = Clock::localTime(double(time));
    return valueToString(untilTheHour(date), date.tm_min, "分");
}

std::string endHourText(const RechargeActivity& activity) {
    if (activity.end <= 0 || yearsAhead(activity) > 10) return "";
    return "活动结束时间:" + untilTheHour(endOf(activity));
}

std::string endMinuteText(const RechargeActivity& activity) {
    if (activity.end <= 0) return "";
    if (yearsAhead(activity) >= 2) return "永久";
    return dateToTheMinute(activity.end) + "结束";
}

}  // namespace vuro
