/*
 * Pins the behaviour of the smaller combat tables: how rows are grouped and found, where levels
 * change band, and how formulas turn a level into a bonus and a text. Most tests name a few known
 * rows together with the nearest input that finds nothing. Others check a rule over many rows,
 * such as formations that restrain each other or pets whose items follow from their ids. When a
 * table changes on purpose, the numbers here have to change with it.
 */
#include <gmock/gmock.h>

#include "config/combat/baby/BabyLearnConf.h"
#include "config/combat/baby/BabySkillConf.h"
#include "config/combat/fight/FightCtrlConf.h"
#include "config/combat/fight/FightTalkingConf.h"
#include "config/combat/fight/TestFightInfoConf.h"
#include "config/combat/fight/TestFighterConf.h"
#include "config/combat/fight/ZhenfaConf.h"
#include "config/combat/formulas/HeroBookConf.h"
#include "config/combat/formulas/MountFlyAttrConf.h"
#include "config/combat/generals/HongChenConf.h"
#include "config/combat/generals/SsConf.h"
#include "config/combat/generals/StarGeneralConf.h"
#include "config/combat/generals/StarGeneralTrainConf.h"
#include "config/combat/pets/PetItemConf.h"
#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/combat/skills/HeroSkillConsumeConf.h"
#include "config/combat/skills/SkillLevelUpConf.h"
#include "config/combat/skills/TblSkillEntryConf.h"

namespace vuro {
namespace {

using testing::ElementsAre;

// Takes one field from each row and keeps the order, so that a whole selection can be compared
// with a list of plain values. The pointers must not be null.
template <class Row, class Field>
std::vector<Field> column(const std::vector<const Row*>& rows, Field Row::*field) {
    std::vector<Field> values;
    for (const Row* row : rows) values.push_back(row->*field);
    return values;
}

TEST(FightTables, GroupTheirRows) {
    EXPECT_EQ(FightCtrlConf::getInfoByType(1).front().desc, "防御");
    EXPECT_EQ(FightCtrlConf::getCountByType(1), 7);
    // A type without rows counts 0, and a group without rows gives an empty list.
    EXPECT_EQ(FightCtrlConf::getCountByType(2), 0);
    EXPECT_EQ(FightTalkingConf::getInfoByGroup(553).back().index, 8);
    EXPECT_TRUE(FightTalkingConf::getInfoByGroup(557).empty());
}

TEST(TeachingFight, EveryJobClassStrikesOnceInBothBouts) {
    EXPECT_EQ(testFighterConf::getFighter(4, 0).size(), 15u);
    EXPECT_TRUE(testFighterConf::getFighter(4, 1).empty());
    EXPECT_THAT(column(testFightInfoConf::getTalk(4, 0), &TestFightInfoRow::index), ElementsAre(1, 2, 3));
    // The selection for job class 2 in the first bout leaves out 5 and 7 to 11 but keeps the order
    // of the rows.
    EXPECT_THAT(column(testFightInfoConf::getFight(4, 1, 2), &TestFightInfoRow::index),
                ElementsAre(4, 6, 12, 13, 14, 15, 16));
    for (int jobClass = 1; jobClass <= 7; ++jobClass) {
        for (int bout : {1, 2}) {
            // Fighter 1 stands for the player. Each of the seven job classes must have exactly one
            // row per bout in which fighter 1 attacks, which makes 14 checks.
            const auto byPlayer = [](const TestFightInfoRow* row) { return row->fightatk.contains(1); };
            EXPECT_EQ(std::ranges::count_if(testFightInfoConf::getFight(4, bout, jobClass), byPlayer), 1);
        }
    }
    const ScriptedDamage& last = testFightInfoConf::getStatus(4, 2).at(0)->statuinfo[0].hits[0];
    // Only the field that is set is written out, so the closing hit must carry "escape" and
    // nothing else.
    EXPECT_TRUE(last.toValue() == Value::table({{"escape", 1}}));
}

TEST(Formations, RestrainEachOtherBothWays) {
    // Maps the text of an advantage to the text the other side must show, with the same
    // percentage.
    const std::map<std::string_view, std::string_view> mirror = {{"#green克制 +5%", "#coral被克制 -5%"},
                                                                 {"#green克制 +10%", "#coral被克制 -10%"}};
    for (const ZhenfaRow& one : ZhenfaConf::data()) {
        for (const ZhenfaRow& other : ZhenfaConf::data()) {
            const auto gain = mirror.find(ZhenfaConf::getKZInfo(one.id, other.id));
            // Pairs without an advantage in this direction are passed over. Both orders of a pair
            // come up in the loops, so a disadvantage is checked when its partner's turn comes.
            if (one.id == other.id || gain == mirror.end()) continue;
            EXPECT_EQ(ZhenfaConf::getKZInfo(other.id, one.id), gain->second) << one.id << " and " << other.id;
        }
    }
    EXPECT_EQ(ZhenfaConf::getKZInfo(1, 2), "#green克制 +10%");
    // Id 0 is a valid side too: it restrains formation 2 by 5%, where formation 1 does so by 10%.
    EXPECT_EQ(ZhenfaConf::getKZInfo(0, 2), "#green克制 +5%");
    EXPECT_EQ(ZhenfaConf::getPos(1, 3), 2);
    EXPECT_EQ(ZhenfaConf::getPos(1, 6), std::nullopt);
    // One position can have two effects, and the one with the flag set comes first.
    EXPECT_THAT(column(ZhenFaEffectConf::getInfoByPos(5, 4), &ZhenFaEffectRow::addflag), ElementsAre(1, 0));
    EXPECT_TRUE(ZhenFaEffectConf::getInfoByPos(2, 6).empty());
}

TEST(SkillLevels, BandsCostsAndAdvice) {
    // The band is the role level that belongs to the skill's level. For skill 1002, levels 8 and
    // 14 fall under 35, level 15 begins 60 and level 30 is at 100. Level 1 is in the first band
    // but needs no role level, and skills without bands give 0 for both.
    const struct {
        int skill, level, band, needed;
    } cases[] = {{1002, 1, 35, 0},     {1002, 8, 35, 35},   {1002, 14, 35, 35}, {1002, 15, 60, 60},
                 {1002, 30, 100, 100}, {70004, 24, 80, 80}, {100, 9, 0, 0},     {80400, 9, 0, 0}};
    for (const auto& each : cases) {
        // The difference of the addresses is the position of the case in the list, which tells
        // failures apart.
        EXPECT_EQ(TblSkillEntryConfig::getSkillLevelLimit(each.skill, each.level), each.band) << &each - cases;
        EXPECT_EQ(TblSkillEntryConfig::roleLevelNeeded(each.skill, each.level), each.needed) << &each - cases;
    }
    EXPECT_EQ(HeroSkillConsumeConf::getInfo(1301, 15)->count, 8);
    EXPECT_FALSE(HeroSkillConsumeConf::getInfo(1301, 21) || HeroSkillConsumeConf::getInfo(1305, 1));
    // The advice comes from the highest level down.
    EXPECT_THAT(column(SkillLevelUpConf::getInfoByJob(2), &SkillLevelUpRow::level), ElementsAre(100, 80, 60, 35, 0));
    // The row with the highest level not above the given one wins: 34 still gets the advice for
    // 20, and 35 gets its own.
    EXPECT_EQ(SkillLevelUpConf::getInfoByJobLevel(1, 34)->level, 20);
    EXPECT_EQ(SkillLevelUpConf::getInfoByJobLevel(1, 35)->level, 35);
    EXPECT_EQ(SkillLevelUpConf::getInfoByJobLevel(6, 50), nullptr);
}

TEST(PetAndBabyTables, FollowTheirRules) {
    // The item follows from the pet: 101 has item 8001 and 125 has 8025.
    for (int pet = 101; pet <= 125; ++pet) EXPECT_EQ(PetItemConf::getDataByPetId(pet)->itemId, pet + 7900);
    EXPECT_FALSE(PetItemConf::getDataByPetId(1));
    // The two lookups use different ids, but must end at the same row.
    EXPECT_EQ(PetSuperSkillConf::getDataById(80217), PetSuperSkillConf::getSuperDataById(80617));
    EXPECT_EQ(PetSuperSkillConf::getSuperDataById(80200), nullptr);
    for (const auto& [skill, job, index] : {std::tuple(96304, 7, 14), {90306, 0, 22}, {90311, 0, 27}, {90334, 7, 41}})
        EXPECT_EQ(SsTalentSkillConf::getInfo(skill, job)->index, index);
    // The job must match exactly: the row of 90306 is filed under job 0, and asking for job 1
    // doesn't fall back to it.
    EXPECT_EQ(SsTalentSkillConf::getInfo(90306, 1), nullptr);

    EXPECT_EQ(BabyPDAddConf::getInfo(1, 2, 5)->maxvalue, 58);
    // Each call has one argument just beyond its range, and none of them may reach a neighbouring
    // row.
    EXPECT_FALSE(BabyPDAddConf::getInfo(0, 1, 6) || BabyPDAddConf::getInfo(0, 5, 1) || BabyPDAddConf::getInfo(5, 1, 1));
    EXPECT_EQ(BabyMiJiHeChengConf::getInfoByItemId(6217)->weight, 22);
    EXPECT_EQ(BabyMiJiHeChengConf::getInfoByItemId(6185), nullptr);
    EXPECT_EQ(BabyZhanDouSkillConf::getInfoBySkillId(50007)->upItem.entry(15), 6218);
    EXPECT_EQ(BabyYuShouSkillConf::getInfoBySkillId(10002)->upItem.entry(6), 6190);
}

TEST(LevelFormulas, FillTheirTexts) {
    EXPECT_EQ(HeroBookHeroConf::getDesc(300683, 3), "物伤减免：+5.3%");
    // Level 0 still gives the full text, with a bonus of 0, while an unknown id gives an empty
    // one.
    EXPECT_EQ(HeroBookHeroConf::getDesc(300683, 0), "物伤减免：+0%");
    EXPECT_EQ(HeroBookHeroConf::getDesc(1, 3), "");
    EXPECT_EQ(HeroBookHeroConf::calValue(300678, 10), (AttributeBonus{6, 240}));
    // A missing level counts as 0, and so does the negative one further down. The attribute's
    // number is kept even when the bonus is nothing.
    EXPECT_EQ(HeroBookHeroConf::calValue(300678, {}), (AttributeBonus{6, 0}));
    EXPECT_EQ(MountFlyAttrConf::getDesc(300717, 1), "重击概率：+1.2%");
    EXPECT_EQ(MountFlyAttrConf::calValue(300776, 2), (AttributeBonus{6, 134}));
    // This text has two parts, each from its own formula, and the spaces after them are part of
    // the result.
    EXPECT_EQ(HeroBookKarmaConf::getDesc(300701, 10), "生命值：+80 \n封印概率：+1% ");
    EXPECT_THAT(HeroBookKarmaConf::calValue(300701, -1), ElementsAre(AttributeBonus{6, 0}, AttributeBonus{18, 0}));
    // A formula that can't be worked out leaves an empty place for each "Formula", while the text
    // around it stays.
    EXPECT_EQ((LevelFormula{"Level+", 6}.describe("Formula|Formula", 1)), "|");
    EXPECT_EQ((LevelFormula{"", 6}.describe("Formula", 1)), "Formula");
}

TEST(StarGenerals, GrowByStepsAndHaveTheirOwnTraining) {
    const StarGeneralRow& first = *StarGeneralConf::getInfoByIndex(20000);
    // Growth goes in steps: 35 and 39 both give 305, five times the 61 of level 7. The value at
    // 105 is also that at 200, so it has stopped growing by then.
    for (const auto& [level, health] : {std::pair(7, 61), {35, 305}, {39, 305}, {105, 4283}, {200, 4283}})
        EXPECT_EQ(first.attribute(6, level), health) << level;
    EXPECT_EQ(StarGeneralTrainConf::getInfoByIndex("20003_4")->id, 20003);
    // A key needs a known general and a map from 1 to 4. The general alone is not enough, nor is a
    // fifth map.
    for (const char* key : {"20000", "20000_5", "19999_1", ""}) EXPECT_FALSE(StarGeneralTrainConf::getInfoByIndex(key));
    EXPECT_EQ(starGeneralStoryData::getStoryDataById(20001)->index, 2);
    // The list counts from 0, so position 4 holds the fifth step, whose text asks for level 5.
    EXPECT_EQ(HongChenLiLianCnf::getInfoByHeroId(20000)->listData.at(4).desc, "星将试炼等级达到5");
    EXPECT_FALSE(HongChenLiLianCnf::getInfoByHeroId(20002));
    EXPECT_EQ(hongChenSkillLimitCnf::getSkillLimitById(20000), (TrialSkillLimits{{"80256", {5, 0}}, {"0", {6, 0}}}));
}

}  // namespace
}  // namespace vuro
