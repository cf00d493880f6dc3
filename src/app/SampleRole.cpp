#include "app/SampleRole.h"

#include "config/combat/skills/CharacterSkillsConf.h"
#include "core/constants/Functions.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"
#include "ui/figure/Figure.h"

namespace vuro {

namespace {

constexpr int kSwordsman = 1;

void learnSkills(int64_t oid) {
    const CharacterSkillsRow& tree = *CharacterSkillsConf::getInfoByJob(kSwordsman);
    for (int type = 1; type <= CharacterSkillsRow::kTypes; ++type) {
        for (const int skill : tree.skillList(type)) ObjSkillData::getInstance().pushSkillInfoByKey(oid, skill, 12);
    }
}

}  // namespace

void dressSampleRole() {
    OwnPlayer& player = OwnPlayer::getInstance();
    player.setRoleName("李逍遥");
    player.setJob(kSwordsman);
    player.setRoleHead(kSwordsman, 0);
    figureSource().ownLook = [] { return FigureLook::ofRole(kSwordsman); };
    learnSkills(player.oid());
    openFunctions().setOpen(std::array{g_OpenFunBYBX, g_OpenFunHJBX});

    MeInfo& numbers = player.mMeInfo;
    numbers.mLevel = 65;
    numbers.mAbility.set("degree", 12'800);
    numbers.mGold = 1280;
    numbers.mBindGold = 360;
    numbers.mGoldCoin = 5200;
    numbers.mMoney = 860'000;
    numbers.sp = 40;
    numbers.mEnergy = 120;
    numbers.mVip = 2;
    numbers.mVipCurrPoint = 180;
    numbers.mVipMaxPoint = 300;
}

}  // namespace vuro
