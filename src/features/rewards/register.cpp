#include "features/rewards/register.h"

#include "core/Features.h"
#include "features/home/Home.h"
#include "features/rewards/Messages.h"
#include "features/rewards/Pages.h"
#include "features/rewards/RewardUI.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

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
