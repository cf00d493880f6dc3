#include <algorithm>

#include "core/Features.h"
#include "core/constants/Screen.h"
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

// Where the player finds an activity.
enum class Place { Hub, FirstGiftPage, SecondGiftPage, Carnival };

// The permanent one fills two gift pages, one after the other. After the first week it is an event like any other.
bool isPermanent(const RechargeActivity& activity) {
    return activity.kind == Kind::Cumulative && activity.name == "永久累充" && !activity.tiers.empty();
}

Place placeOf(const RechargeActivity& activity, int daysOpen) {
    if (isPermanent(activity) && daysOpen <= kPermanentDays) {
        const auto tiers = std::span(activity.tiers).first(std::min(activity.tiers.size(), kPermanentTiers));
        if (!tiers.front().taken) return Place::FirstGiftPage;
        if (!std::ranges::all_of(tiers, &RechargeTier::taken)) return Place::SecondGiftPage;
    }
    const bool fitsCarnival = activity.kind == Kind::Cumulative || activity.kind == Kind::Spending;
    return activity.ofCarnival && fitsCarnival ? Place::Carnival : Place::Hub;
}

void tellGiftPages(const RechargeActivity& permanent, Place place) {
    const auto& tell = rechargeActivities().permanentChanged;
    tell(1, place == Place::FirstGiftPage ? &permanent : nullptr);
    if (place != Place::FirstGiftPage) tell(2, place == Place::SecondGiftPage ? &permanent : nullptr);
}

void tellCarnival(const RechargeActivity& activity, const Value& record) {
    const char* member = activity.kind == Kind::Cumulative ? "addKfhdLjczData" : "addKfhdLjxfData";
    UIManager::callUIFunction("KFHDBaseUI", member, record);
}

void keepFirstRecharge(RechargeActivity activity) {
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

// As an entry of the hub, and some with a shortcut on the home screen.
void keepInHub(const RechargeActivity& activity) {
    switch (activity.kind) {
        case Kind::First: return keepFirstRecharge(activity);
        case Kind::Bonus: return keep(activity, false);
        case Kind::Single: {
            const bool claimable = isFirstTierClaimable(activity);
            keep(activity, claimable);
            return HomeShortcuts::setHomeBtnData(
                kSingleGroup, {kSingleIcon, activity.end, true, activity.id, claimable ? "可领取" : ""});
        }
        case Kind::Daily:
            HomeShortcuts::setHomeBtnData(kDailyGroup, {.btnType = kDailyIcon, .effect = true, .id = activity.id});
            [[fallthrough]];
        default: keep(activity, activity.hasClaimable());
    }
}

void lpm_s2c_msg_1(const Value& data) {
    for (const int group : {kFirstGroup, kSingleGroup, kDailyGroup}) HomeShortcuts::clearGroup(group);
    GameFunctionOpen::delIconBtnShowById(g_shouChongIconBtnId);

    std::vector<HubKey> gone;
    for (const auto& [entry, activity] : rechargeActivities().byEntry) gone.push_back(keyOf(activity));
    for (const Value& record : data["301"].items()) {
        const RechargeActivity activity = RechargeActivity::from(record);
        if (activity.kind < Kind::First || activity.kind > Kind::Bonus) continue;
        const Place place = placeOf(activity, data["300"].toInt());
        if (isPermanent(activity)) tellGiftPages(activity, place);
        if (place == Place::Carnival) tellCarnival(activity, record);
        if (place != Place::Hub) continue;
        keepInHub(activity);
        std::erase(gone, keyOf(activity));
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
