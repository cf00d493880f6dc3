#pragma once

#include <string>

#include "model/rewards/RechargeActivities.h"

namespace vuro {

std::string dateToTheMinute(int64_t time);  // 2026年1月5日9时3分

// When a recharge event ends; empty for one without an end.
std::string endHourText(const RechargeActivity& activity);    // also empty more than ten years ahead
std::string endMinuteText(const RechargeActivity& activity);  // "永久" from two years ahead

}  // namespace vuro
