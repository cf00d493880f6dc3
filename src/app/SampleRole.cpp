/*
 * Fills the client's shared singletons with made-up data, so that windows have something to draw.
 * One call sets the own player's name, job and look, then stores skills, pets and generals in
 * their models, and at last writes the figures of MeInfo. Skills are kept by owner: the player's
 * go under his oid, a pet's under the oid of that pet.
 */
#include "app/SampleRole.h"

#include "config/combat/generals/StarGeneralConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "core/constants/Functions.h"
#include "features/pets/PetCard.h"
#include "model/gates/OpenFunctions.h"
#include "model/pets/PetInfoData.h"
#include "model/pets/StarGeneralData.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"
#include "ui/figure/Figure.h"

namespace vuro {

namespace {

constexpr int kSwordsman = 1;
// Added to an id to make an oid: pet 400 becomes 1400. The pets used here end at 1401, far below
// the generals.
constexpr int64_t kFirstPet = 1000, kFirstGeneral = 10'000'000;

void learnSkills(int64_t oid) {
    const CharacterSkillsRow& tree = *CharacterSkillsConf::getInfoByJob(kSwordsman);
    for (int type = 1; type <= CharacterSkillsRow::kTypes; ++type) {
        for (const int skill : tree.skillList(type)) ObjSkillData::getInstance().pushSkillInfoByKey(oid, skill, 12);
    }
}

void befriend() {
    PetInfoData& pets = PetInfoData::getInstance();
    pets.g_PET_STORE_SIZE = 10;
    // The level falls by 3 in list order: pet 400 gets 65, pet 101 gets 62, and pet 203, the last,
    // gets 50.
    for (int level = 65; const int id : {400, 101, 202, 212, 401, 203}) {
        Value pet = PetCard::sampleRecord();
        // The oid used here must be the one the record is given below, or the pet and its skills
        // would not belong together.
        for (const Value& skill : pet["skill"].items())
            ObjSkillData::getInstance().pushSkillInfoByKey(kFirstPet + id, skill["id"].toInt(), skill["level"].toInt());
        pets.addPetInfo(pet.set("id", id).set("oid", kFirstPet + id).set("level", level).set("exp", 92'000));
        level -= 3;
    }
    // Must name a pet that the loop has added; 1400 is the first of them.
    pets.setFightOid(kFirstPet + 400);

    Value generals = Value::list();
    for (const StarGeneralRow& row : StarGeneralConf::data())
        generals.append(Value::table(
            {{"index", row.id}, {"oid", kFirstGeneral + row.id}, {"endtime", StarGeneralRecord::kForGood}}));
    StarGeneralData::getInstance().initAll(generals);
}

}  // namespace

void dressSampleRole() {
    OwnPlayer& player = OwnPlayer::getInstance();
    player.setRoleName("程远山");
    player.setJob(kSwordsman);
    player.setRoleHead(kSwordsman, 0);
    figureSource().ownLook = [] { return FigureLook::ofRole(kSwordsman); };
    learnSkills(player.oid());
    befriend();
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
