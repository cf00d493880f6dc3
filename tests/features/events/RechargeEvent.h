#pragma once

#include "features/events/EventGame.h"
#include "model/rewards/RechargeActivities.h"

namespace vuro {

// Keeps the record and its entry as the hub does with one of a list.
inline void offerRechargeEvent(int type, const Value& record) {
    const RechargeActivity activity = RechargeActivity::from(record);
    rechargeActivities().byEntry[{type, activity.id}] = activity;
    RewardHub::keepEntry({type, activity.id}, activity.hasClaimable());
}

}  // namespace vuro
