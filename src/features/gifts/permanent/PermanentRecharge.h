#pragma once

#include "model/rewards/RechargeActivities.h"

// The permanent cumulative recharge while its two gift windows present it, and their one home shortcut.
namespace vuro::PermanentRecharge {

inline constexpr int kFirstPage = 1, kSecondPage = 2;
inline constexpr int startTabIndex = 2, endTabIndex = 6;  // the second page's tiers

const RechargeActivity* data(int page);
const RechargeTier* tierAt(int position);  // from 1, in the record of the page that shows it
bool isClaimable(int position);

inline Signal<> changed;

void setData(int page, const RechargeActivity* record);
void checkRedCircle();
void reset();

}  // namespace vuro::PermanentRecharge
