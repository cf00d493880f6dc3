#include "core/Features.h"
#include "features/gifts/codes/ExchangeCodeUI.h"
#include "features/gifts/daily/DailyPacks.h"
#include "features/gifts/festival/AnimationTipsUI.h"
#include "features/gifts/festival/FestivalGifts.h"
#include "features/gifts/fund/GrowthFund.h"
#include "features/gifts/menu/AwardMenu.h"
#include "features/gifts/menu/AwardUI.h"
#include "features/gifts/menu/DailyAwardWindows.h"
#include "features/gifts/menu/GiftListWindows.h"
#include "features/gifts/online/OnlineTime.h"
#include "features/gifts/permanent/PermanentRecharge.h"
#include "features/gifts/permanent/YjlcRewardUI.h"
#include "features/gifts/weekly/WeeklyPicks.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/activities/Activities.h"
#include "model/rewards/RewardHub.h"

namespace vuro {

// Each gives the hub the page of its type.
void addDailyPacksPage();
void addDailyLimitedPage();
void addGrowthFundPage();
void addGiftCodePage();
void addWeeklyPages();
void addOnlineRewardsPage();
void addFestivalGiftPage();

namespace {

constexpr int kFestivalAnimation = 200158;

void recvGifData(const Value&) { AnimationTipsUI::getInstance().showAnimationTipsUI(kFestivalAnimation); }

void registerHubPages(Features& features) {
    addDailyPacksPage();
    addDailyLimitedPage();
    addGrowthFundPage();
    addGiftCodePage();
    addWeeklyPages();
    addOnlineRewardsPage();
    addFestivalGiftPage();

    features.script("CZJJ_S2C_1", GrowthFund::CZJJ_S2C_1);
    features.script("HDTJ_S2C_1", WeeklyPicks::recvWeeklyData);
    features.script("OR_S2C_1", OnlineTime::recvData);
    features.script("JRZF_S2C_1", FestivalGifts::recvData);
    features.script("JRZF_S2C_2", recvGifData);
    RewardHub::events().closed.connect(GrowthFund::leaveHubWhenDone);
    Activities::events().festivalsChanged.connect(OnlineTime::followFestivalList);
    HomeShortcuts::drawn.connect(OnlineTime::updateHomeBtnRedCircle);
}

void registerWindows(Features& features) {
    features.window<ExchangeCodeUI>("ExchangeCodeUI");
    features.window<AnimationTipsUI>("AnimationTipsUI")
        .opener("showAnimationTipsUI", &AnimationTipsUI::showAnimationTipsUI);

    features.window<YjlcOneRewardUI>("YjlcOneRewardUI");
    features.window<YjlcTwoRewardUI>("YjlcTwoRewardUI");
    rechargeActivities().permanentChanged.connect(PermanentRecharge::setData);
    HomeShortcuts::drawn.connect(PermanentRecharge::checkRedCircle);

    features.window<AwardUI>("AwardUI");
    features.window<MonthCardAwardUI>("MonthCardAwardUI");
    features.window<VipAwardUI>("VipAwardUI");
    features.window<LevelGiftsUI>("LevelGiftsUI");
    features.window<SevenDaysGiftsUI>("SevenDaysGiftsUI");
    features.script("s2c_pay_month_daily", AwardMenu::s2c_pay_month_daily);
    features.script("s2c_vip_daily_rwd", AwardMenu::s2c_vip_daily_rwd);
    RewardHub::events().changed.connect(AwardMenu::followHub);
}

}  // namespace

// The reward hub's gift pages, and the gift windows that stand beside the hub.
void registerGifts(Features& features) {
    registerHubPages(features);
    registerWindows(features);
    for (const auto reset : {DailyPacks::reset, GrowthFund::reset, WeeklyPicks::reset, OnlineTime::reset,
                             FestivalGifts::reset, PermanentRecharge::reset, AwardMenu::reset})
        features.reset(ResetStage::Models, reset);
}

}  // namespace vuro
