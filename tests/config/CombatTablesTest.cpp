/*
 * Pins the answers of the combat tables for skills, statuses, attributes, jobs and pets, and of
 * the Func helpers that turn stored numbers into text. A missing key is answered differently from
 * function to function, by a fallback row, zero, nullopt, nullptr or an empty string, and callers
 * can rely on just the form pinned here. Most cases are plain lookups. Two tests first fill shared
 * singletons, the player's level and the object store, and do not restore them.
 */
#include <gmock/gmock.h>

#include "config/combat/AbilityConf.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/JobConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "core/Features.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetRecord.h"
#include "model/player/OwnPlayer.h"
#include "model/player/OwnSkillText.h"

namespace vuro {
namespace {

using testing::ElementsAre;

TEST(SkillsConf, OnlyTheRowFallsBackForAnUnknownSkill) {
    // An unknown id still yields a whole row, that of skill 1001, while the getters for single
    // columns report that there is nothing.
    EXPECT_EQ(SkillsConf::getSkillById(0).id, 1001);
    EXPECT_EQ(SkillsConf::getSound(0), std::nullopt);
    EXPECT_EQ(SkillsConf::getHurtType(0), 0);
    EXPECT_EQ(SkillsConf::getHurtType(100), 1);
    EXPECT_EQ(SkillsConf::getHurtTime(100), 0);
    EXPECT_EQ(SkillsConf::getSound(101), "sound/skillSounds/A-18522.mp3");
    EXPECT_EQ(SkillsConf::getSound(80201), std::nullopt);
    EXPECT_EQ(SkillsConf::getHurtBack(1000, 2), (std::array{1, 120, 40, 0}));
    // Hit 2 has an entry; a hit outside the stored ones gives nullopt instead of the nearest
    // entry.
    for (int hit : {0, 3}) EXPECT_EQ(SkillsConf::getHurtBack(1000, hit), std::nullopt);
}

TEST(StatusConf, LoopingEffectsDependOnTheSideOnlyWhereTwoAreGiven) {
    // Status 10040 has two effects, and the last argument picks between them: 7 gives 300048 and 3
    // gives 300049.
    EXPECT_EQ(StatusConf::getEffectId(1, 10040, 7), 300048);
    EXPECT_EQ(StatusConf::getEffectId(1, 10040, 3), 300049);
    EXPECT_EQ(StatusConf::getEffectId(1, 10020, 3), 111395);
    EXPECT_TRUE(StatusConf::hasEffectId(112020, 7));
    EXPECT_FALSE(StatusConf::hasEffectId(10090, 7));
    EXPECT_TRUE(StatusConf::isNeedAddEffect(10090, 7));
    EXPECT_FALSE(StatusConf::isNeedAddEffect(1, 7));
    EXPECT_TRUE(StatusConf::getShowId(1).empty());
    EXPECT_EQ(StatusEffectConf::getEffectInfo("fanzhen"), 111308);
    EXPECT_EQ(StatusEffectConf::getEffectInfo("other"), 0);
}

TEST(AbilityConf, ShowsStoredValuesInTheirUnit) {
    // Percentages are stored in tenths, so 155 reads 15.5%. The key GJ keeps the fraction of 99.7
    // while index 9 cuts it to 99, and as equipment text 123 under index 9 becomes +13, a tenth
    // rounded up.
    const std::pair<Value, Value> cases[] = {
        {AbilityKeysConf::changeDataByKey("MHP", "1234"), 1234},
        {AbilityKeysConf::changeDataByKey("GJ", 99.7), 99.7},
        {AbilityKeysConf::changeDataByKey("ZLV", 155), "15.5%"},
        {AbilityKeysConf::changeDataByKey("?", 7), 7},
        {AbilityKeysConf::changeDataByIndex(9, 99.7), 99},
        {AbilityKeysConf::changeDataByIndex(16, 5), "0.5%"},
        {AbilityKeysConf::changeDataByIndex(40, 8), 8},
        {AbilityFightKeys::changeDataByIndex(1, 25), "2.5%"},
        {AbilityFightKeys::changeDataByIndex(0, 25), 25},
        {Func::parseEquipInfoByInt(9, 123), "攻击力  +13"},
        {Func::parseEquipInfoByInt(16, 55), "重击概率  +5.5%"},
        {Func::parseEquipInfoByInt(28, 20), "物理重击概率加成2%"},
        {Func::parseEquipInfoByInt(31, 1), nullptr},
    };
    for (const auto& [shown, expected] : cases)
        EXPECT_TRUE(shown == expected) << shown.toText() << " for " << expected.toText();
    EXPECT_EQ(Func::getAbilityByKey("?", 1), (Func::AbilityText{"未定义属性", ""}));
    EXPECT_EQ(Func::getAbilityByIndex(17, 155), (Func::AbilityText{"重击概率", "15.5%"}));
    using Sums = std::map<int, int>;
    // Just the gains are kept: 12 - 10 leaves 2 for key 1, the unchanged key 2 drops out, and key
    // 3 counts in full because the first map lacks it.
    EXPECT_EQ(Func::getNextAddPropertysArr(Sums{{1, 10}, {2, 5}}, Sums{{1, 12}, {2, 5}, {3, 100}}),
              (Sums{{1, 2}, {3, 100}}));
}

TEST(AbilityConf, LooksUpByJob) {
    EXPECT_EQ(AbilityKeysConf::getJobRateByKey("MHP", 2), 1.15);
    EXPECT_EQ(AbilityKeysConf::getJobRateByKey("MHP", 3), 1);
    EXPECT_EQ(AbilityKeysConf::getJobRateByKey("LI", 9), 1);
    EXPECT_EQ(AbilityKeysConf::getJobRateByIndex(12, 13), 1.1);
    EXPECT_EQ(AbilityChangeConf::getDataById("JR", 14)->XIN, 0.8);
    EXPECT_EQ(AbilityChangeConf::getDataById("LI", 1), nullptr);
    EXPECT_EQ(JobDesConf::getDesByJobId(13), "召唤、干扰");
    for (int job : {0, 15}) EXPECT_EQ(JobDesConf::getDesByJobId(job), std::nullopt);
    EXPECT_EQ(PetAttrTipsConf::getTips("MHP")->title, "最大生命值");
    EXPECT_TRUE(PetAttrTipsConf::getTips("ql"));
    EXPECT_FALSE(PetAttrTipsConf::getTips("ZLXG"));
}

TEST(SkillTexts, WorkOutTheirNumbers) {
    // A tag holds a base and a growth in tenths per level: 10,5 at level 1 is 10 + 5 * 1 / 10 =
    // 10.5.
    EXPECT_EQ(Func::parseAddtionDesc("攻击+<fun>10,5</fun>点，<fun>2,0</fun>回合", 1), "攻击+10.5点，2回合");
    // A single number stands as it is, and an opening tag without its end vanishes while its text
    // stays.
    EXPECT_EQ(Func::parseAddtionDesc("a<fun>7</fun>b<fun>c", 3), "a7bc");
    // At level 2 the tags come to 1.2 and 11; the answer is the second, not their sum.
    EXPECT_EQ(Func::parseAddtionValue("<fun>1,1</fun><fun>10,5</fun>", 2), 11);
    EXPECT_EQ(Func::parseAddtionValue("无", 2), std::nullopt);

    // The text is worked out from the player's own level, so this has to be set before the call.
    OwnPlayer::getInstance().setLevel(39);
    EXPECT_THAT(Func::parseXingWeiSkillValue(905), testing::HasSubstr("造成240点"));
    EXPECT_EQ(Func::parseXingWeiSkillValue(7), "");
}

TEST(PetsConf, AnswersByKindAndTellsOfAMissingPet) {
    EXPECT_EQ(PetsConf::getPetsFirstAttr(1, "?"), 8);
    EXPECT_EQ(PetsConf::getPetsFirstAttr(1, "tz"), 7);
    EXPECT_EQ(PetsConf::getPetsFactorAttr(1, "ll", 1), 4.0);
    EXPECT_EQ(PetsConf::getPetsFactorAttr(1, "js", 31), 0);
    EXPECT_EQ(PetsConf::getPetsAddition(1, "tz", 6), 10.0);
    EXPECT_EQ(PetsConf::getPetInfoByItemId(8002)->name, "武松");
    EXPECT_EQ(PetsConf::getPetInfoByItemId(0), nullptr);

    std::string told;
    // The callback writes into told by reference, so told is declared first and outlives the
    // subscription.
    const Subscription listening = PetsConf::notice.subscribe([&](const std::string& text) { told = text; });
    // The lookup falls back to body 101 and sends the notice before it returns, which is why told
    // can be read right after.
    EXPECT_EQ(PetsConf::getBodyid(999), 101);
    EXPECT_EQ(told, "缺少配置的召唤兽id = 999");
}

TEST(PetOrder, SortsByTableOrByOwnedLevelAndLeavesUnknownPetsInPlace) {
    for (int id : {300, 400, 401, 402})
        ObjInfoData::getInstance().pushInfoByOid(id, Value::table({{"id", id}, {"level", id == 300 ? 30 : 20}}));
    const auto sorted = [](bool byTable) {
        std::vector<PetRecord> pets;
        // Pet 999 was never pushed above and stands second, where both orders must leave it.
        for (int id : {300, 999, 402, 401, 400}) pets.push_back({.oid = id, .id = id});
        Func::sortPetList(pets, byTable);
        std::vector<int> ids;
        for (const PetRecord& pet : pets) ids.push_back(pet.id);
        return ids;
    };
    EXPECT_THAT(sorted(true), ElementsAre(400, 999, 401, 402, 300));
    // Pet 300 leads with level 30; the three at level 20 come out as they went in.
    EXPECT_THAT(sorted(false), ElementsAre(300, 999, 402, 401, 400));
}

}  // namespace
}  // namespace vuro
