#include "core/Features.h"
#include "features/home/Home.h"
#include "features/rewards/RewardUI.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

// Its parts.
void registerGiftMessages(Features& features);
void registerRechargeMessages(Features& features);
void registerOfferMessages(Features& features);
void registerEventMessages(Features& features);
void registerEventButtons(Features& features);

// Each gives the hub the page of its type.
void addSignPage();
void addSevenDaysPage();
void addLevelGiftsPage();
void addFirstRechargePage();
void addCumulativeRechargePage();
void addLimitedOffersPage();
void addLimitedPackPage();
void addCardPage();
void addLoginEventPage();
void addWordEventPage();
void addLuckyWheelPage();

namespace {

void drawAwardBadge() { Func::SetRedCircle(Home::getChild("PanelMap__btnAward"), RewardHub::isAwardBtnLit()); }

void addPages() {
    addSignPage();
    addSevenDaysPage();
    addLevelGiftsPage();
    addFirstRechargePage();
    addCumulativeRechargePage();
    addLimitedOffersPage();
    addLimitedPackPage();
    addCardPage();
    addLoginEventPage();
    addWordEventPage();
    addLuckyWheelPage();
}

}  // namespace

// The reward hub, and its pages for signing in, gifts, recharging, cards and offers.
void registerRewards(Features& features) {
    features.window<RewardUI>("RewardUI")
        .opener("showRewardByType", &RewardUI::showRewardByType)
        .method("getTagById", &RewardUI::getTagById);
    RewardHub::events().changed.connect(drawAwardBadge);
    Home::events().built.connect(drawAwardBadge);
    features.reset(ResetStage::Models, RewardHub::reset);

    addPages();
    registerGiftMessages(features);
    registerRechargeMessages(features);
    registerOfferMessages(features);
    registerEventMessages(features);
    registerEventButtons(features);
}

}  // namespace vuro
