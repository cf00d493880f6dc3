#pragma once

#include <string>

#include "model/rewards/RechargeActivities.h"

// When a recharge event ends; empty for one without an end.
namespace vuro {

std::string endHourText(const RechargeActivity& activity);    // also empty more than ten years ahead
std::string endMinuteText(const RechargeActivity& activity);  // "永久" from two years ahead

}  // namespace vuro
