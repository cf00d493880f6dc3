#include <algorithm>

#include "core/Features.h"
#include "core/constants/Screen.h"
#include "features/rewards/Messages.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/rewards/RechargeActivities.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using namespace RewardType;
using Kind = RechargeActivity::Kind;

constexpr int kFirstGroup = 1, kSingleGroup = 5, kDailyGroup = 6;
constexpr int kFirstIcon = 0, kAgainIcon = 51, kSingleIcon = 6, kDailyIcon = 7;
constexpr int kTypeOfKind[] = {sclbIndex, lcjlIndex, ljxfIndex, dbczIndex, mrczIndex, czhlsIndex};
constexpr size_t kPermanentTiers = 6;
constexpr int kPermanentDays = 7;

HubKey keyOf(const RechargeActivity& activity) { return {kTypeOfKind[activity.kind - 1], activity.id}; }

bool isFirstTierClaimable(const RechargeActivity& activity) {
    return !activity.tiers.empty() && CheckRecharge(activity.tiers.front()) == ClaimState::Claimable;
}

void keep(const RechargeActivity& activity, bool red) {
    const HubKey key = keyOf(activity);
    rechargeActivities().byEntry[{key.type, key.dataId}] = activity;
    RewardHub::keepEntry(key, red, activity.name);
}

void ProcFRecharge(RechargeActivity activity) {
    const std::vector<RechargeTier>& tiers = activity.tiers;
    const bool laterOpen = !tiers.empty() && tiers.front().taken && !std::ranges::all_of(tiers, &RechargeTier::taken);
    if (laterOpen) {
        activity.name = "再充礼包";
        RewardHub::setTitle(keyOf(activity), activity.name);
    }
    const HomeShortcutButton button{.btnType = laterOpen ? kAgainIcon : kFirstIcon, .endTime = 0, .id = activity.id};
    if (GameFunctionOpen::checkIconBtnShowById(g_shouChongIconBtnId, GameFunctionOpen::HeldIcon{kFirstGroup, button}))
        HomeShortcuts::setHomeBtnData(kFirstGroup, button);
    keep(activity, activity.hasClaimable());
}

// True when one of the two gift pages has taken it. After the first week it is an event like any other.
bool offerToGiftPages(const RechargeActivity& activity, int daysOpen) {
    if (activity.name != "永久累充" || activity.tiers.empty()) return false;
    const auto& tell = rechargeActivities().permanentChanged;
    const bool firstWeek = daysOpen <= kPermanentDays;
    if (firstWeek && !activity.tiers.front().taken) return tell(1, &activity), true;
    tell(1, nullptr);
    const auto tiers = std::span(activity.tiers).first(std::min(activity.tiers.size(), kPermanentTiers));
    const bool open = firstWeek && !std::ranges::all_of(tiers, &RechargeTier::taken);
    tell(2, open ? &activity : nullptr);
    return open;
}

// True when the activity stands in the hub.
bool ProcRRecharge(const RechargeActivity& activity, const Value& record, int daysOpen) {
    const bool taken = offerToGiftPages(activity, daysOpen);
    if (activity.ofCarnival) UIManager::callUIFunction("KFHDBaseUI", "addKfhdLjczData", record);
    if (taken || activity.ofCarnival) return false;
    keep(activity, activity.hasClaimable());
    return true;
}

// The same.
bool place(const RechargeActivity& activity, const Value& record, int daysOpen) {
    switch (activity.kind) {
        case Kind::First: ProcFRecharge(activity); return true;
        case Kind::Cumulative: return ProcRRecharge(activity, record, daysOpen);
        case Kind::Spending:
            if (activity.ofCarnival) return UIManager::callUIFunction("KFHDBaseUI", "addKfhdLjxfData", record), false;
            keep(activity, activity.hasClaimable());
            return true;
        case Kind::Single:
            keep(activity, isFirstTierClaimable(activity));
            HomeShortcuts::setHomeBtnData(kSingleGroup, {kSingleIcon, activity.end, true, activity.id,
                                                         isFirstTierClaimable(activity) ? "可领取" : ""});
            return true;
        case Kind::Daily:
            keep(activity, activity.hasClaimable());
            HomeShortcuts::setHomeBtnData(kDailyGroup, {.btnType = kDailyIcon, .effect = true, .id = activity.id});
            return true;
        case Kind::Bonus: keep(activity, false); return true;
        default: return false;
    }
}

void lpm_s2c_msg_1(const Value& data) {
    for (const int group : {kFirstGroup, kSingleGroup, kDailyGroup}) HomeShortcuts::clearGroup(group);
    GameFunctionOpen::delIconBtnShowById(g_shouChongIconBtnId);

    std::vector<HubKey> gone;
    for (const auto& [entry, activity] : rechargeActivities().byEntry) gone.push_back(keyOf(activity));
    for (const Value& record : data["301"].items()) {
        const RechargeActivity activity = RechargeActivity::from(record);
        if (place(activity, record, data["300"].toInt())) std::erase(gone, keyOf(activity));
    }
    for (const HubKey key : gone) {
        rechargeActivities().byEntry.erase({key.type, key.dataId});
        RewardHub::dropEntry(key);
    }
    HomeShortcuts::ShowHomeBtnData();
}

}  // namespace

void registerRechargeMessages(Features& features) {
    features.script("lpm_s2c_msg_1", lpm_s2c_msg_1);
    features.reset(ResetStage::Models, [] {
        rechargeActivities().byEntry.clear();
        rechargeActivities().mSelectSummonerId = 0;
    });
}

}  // namespace vuro
