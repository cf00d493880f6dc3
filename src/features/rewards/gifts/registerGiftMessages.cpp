#include "core/Features.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/rewards/GiftStates.h"
#include "model/rewards/RewardHub.h"
#include "model/tasks/TaskData.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

namespace {

using namespace RewardType;

constexpr int kSevenDaysGroup = 57, kSevenDaysIcon = 60;

// An open page stays when its entry goes: the player sees the last stamp.
void keepGiftEntry(int type, bool claimable, bool allClaimed) {
    if (allClaimed) return RewardHub::delAwardType(type);
    RewardHub::addAwardType(type, claimable);
    RewardHub::updateAwardTypeRed(type, claimable);
}

void checkSevenDaysBtnRedCircle() {
    const HubEntry* entry = RewardHub::getAwardTypeByIdx(qtlbIndex);
    Func::SetRedCircle(HomeShortcuts::unit(kSevenDaysGroup), entry && entry->red);
}

void updateSevenDaysBtn() {
    HomeShortcuts::clearGroup(kSevenDaysGroup);
    if (RewardHub::checkAwardTypeByIdx(qtlbIndex))
        HomeShortcuts::setHomeBtnData(kSevenDaysGroup, {.btnType = kSevenDaysIcon});
    HomeShortcuts::ShowHomeBtnData();
}

void SDA_player_data(const Value& state) {
    sevenDaysData().set(state);
    keepGiftEntry(qtlbIndex, sevenDaysData().hasClaimable(), sevenDaysData().allClaimed());
    updateSevenDaysBtn();
}

void s2c_lvlawd_info(const Value& state) {
    levelGiftsData().set(state);
    keepGiftEntry(djlbIndex, levelGiftsData().hasClaimable(), levelGiftsData().allClaimed());
}

}  // namespace

void registerGiftMessages(Features& features) {
    features.script("SDA_player_data", SDA_player_data);
    features.script("s2c_lvlawd_info", s2c_lvlawd_info);
    taskData().signChanged.connect([] { RewardHub::updateAwardTypeRed(mrqdIndex, taskData().isSignRed()); });
    HomeShortcuts::drawn.connect(checkSevenDaysBtnRedCircle);
    features.reset(ResetStage::Models, [] {
        sevenDaysData().set({});
        levelGiftsData().set({});
    });
}

}  // namespace vuro
