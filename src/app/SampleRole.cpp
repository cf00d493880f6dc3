#include "app/SampleRole.h"

#include "model/player/OwnPlayer.h"
#include "ui/figure/Figure.h"

namespace vuro {

void dressSampleRole() {
    constexpr int kSwordsman = 1;
    OwnPlayer& player = OwnPlayer::getInstance();
    player.setRoleName("李逍遥");
    player.setJob(kSwordsman);
    player.setRoleHead(kSwordsman, 0);
    figureSource().ownLook = [] { return FigureLook::ofRole(kSwordsman); };

    MeInfo& numbers = player.mMeInfo;
    numbers.mLevel = 65;
    numbers.mAbility.set("degree", 12'800);
    numbers.mGold = 1280;
    numbers.mBindGold = 360;
    numbers.mGoldCoin = 5200;
    numbers.mMoney = 860'000;
    numbers.mEnergy = 120;
    numbers.mVip = 2;
    numbers.mVipCurrPoint = 320;
    numbers.mVipMaxPoint = 500;
}

}  // namespace vuro
