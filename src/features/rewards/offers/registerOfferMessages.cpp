#include "core/Features.h"
#include "features/home/Home.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "model/rewards/MYCardData.h"
#include "model/rewards/RewardHub.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr int kWarningDays = 3, kAfterAllOthers = 1000;

void ltl_s2c_msg_1(const Value& list) {
    if (!list.isNothing()) LimitedPacks::replaceAll(list);
}

void offerRenewal(std::string_view card, int64_t days) {
    tips::ask(
        {.text = valueToString("您的", card, "时间只剩余", days, "天了，需要续费吗？"), .onSure = Home::recharge});
}

void lcm_s2c_msg_1(const Value& record) {
    myCardData().set(record);
    Home::SetWorldIcon();
    const MyCardInfo info = myCardData().GetMyCardInfo();
    if (info.yearFlag == MyCardInfo::Runs && info.yearDays <= kWarningDays) return offerRenewal("年卡", info.yearDays);
    if (info.monthFlag == MyCardInfo::Runs && info.monthDays <= kWarningDays) offerRenewal("月卡", info.monthDays);
}

// Who has a card needs its advertisement least.
void PGB_S2C_gift(const Value& record) {
    myCardData().set(record);
    Home::SetWorldIcon();
    if (!myCardData().runningCard()) return RewardHub::dropEntry({RewardType::mycardIndex});
    const auto [dailyTaken, weeklyTaken] = myCardData().CheckGetFlag();
    RewardHub::setSortKey(RewardType::nktqIndex, kAfterAllOthers);
    RewardHub::keepEntry({RewardType::mycardIndex}, !dailyTaken || !weeklyTaken);
}

}  // namespace

void registerOfferMessages(Features& features) {
    features.script("ltl_s2c_msg_1", ltl_s2c_msg_1);
    features.script("lcm_s2c_msg_1", lcm_s2c_msg_1);
    features.script("PGB_S2C_gift", PGB_S2C_gift);
    features.reset(ResetStage::Models, [] {
        LimitedPacks::reset();
        myCardData().set({});
    });
}

}  // namespace vuro
