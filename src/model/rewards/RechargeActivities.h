#pragma once

#include <map>
#include <string>

#include "model/rewards/RewardHub.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

struct RechargeTier {
    int64_t need = 1;  // gold
    RewardItems items;
    bool taken = false, reached = false;
    bool offersRecharge = false;  // daily recharge: its button leads to the recharge window while it isn't reached
};

constexpr ClaimState CheckRecharge(const RechargeTier& tier) {
    return tier.taken ? ClaimState::Claimed : tier.reached ? ClaimState::Claimable : ClaimState::NotReached;
}

struct RechargeActivity {
    enum Kind { First = 1, Cumulative, Spending, Single, Daily, Bonus };

    int64_t id = 0;
    int kind = 0;
    int64_t start = 0, end = 0;  // server time; 0: none
    int64_t progress = 0;        // gold recharged or spent
    int64_t bonusCount = 0;
    std::vector<RechargeTier> tiers;
    std::optional<std::string> title;
    std::string name, rules;
    bool ofCarnival = false;

    static RechargeActivity from(const Value& record);

    bool hasClaimable() const;
    void claim(size_t tierIndex) const;  // counted from 0; the answer is a new list
};

// The running events that count recharged or spent gold, each under its entry of the hub.
struct RechargeActivities {
    std::map<std::pair<int, int64_t>, RechargeActivity> byEntry;

    int mSelectSummonerId = 0;  // the cumulative recharge opens at the tier that gives this pet

    const RechargeActivity* find(HubKey key) const;

    // The permanent cumulative recharge goes to its two gift pages in place of the hub. Page 1 shows the first tier,
    // page 2 the others; null takes a page's record away.
    Signal<int, const RechargeActivity*> permanentChanged;
};

RechargeActivities& rechargeActivities();

}  // namespace vuro
