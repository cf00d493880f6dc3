/*
 * Compares rows of the equipment, pet, star, suit, badge, cloak and QiHun tables with figures
 * written out here. Most checks take samples at the edges, such as first and last rows, the points
 * where a band changes, and keys just outside a table that must give null or an empty result.
 * boundsOf and stuffOf flatten a recipe into plain number lists, so that a whole row can be
 * compared in one expectation. A deliberate change to a table or to the rule behind it needs the
 * matching figures changed here.
 */
#include <gmock/gmock.h>

#include "config/items/ItemsConf.h"
#include "config/items/equipment/BadgeConf.h"
#include "config/items/equipment/CloakConf.h"
#include "config/items/equipment/EquipRecipeConf.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "config/items/equipment/EquipSpecialAttrConf.h"
#include "config/items/equipment/QiHunConf.h"
#include "config/items/equipment/SuitConf.h"
#include "config/items/recipes/PetEquipRecipeConf.h"
#include "config/items/stones/StarStoneComposeConf.h"

namespace vuro {
namespace {

using std::tuple;
using testing::ElementsAre;
using Numbers = std::vector<int>;

// The lowest and highest values of every quality, one after the other.
Numbers boundsOf(const auto& recipe) {
    Numbers bounds;
    // The order of the qualities fixes the layout of the result. A quality with two attributes
    // adds four numbers, so recipe 102204 with two attributes in each of its five qualities yields
    // twenty.
    for (const auto& ranges :
         {recipe.quality_0, recipe.quality_1, recipe.quality_2, recipe.quality_3, recipe.quality_4}) {
        for (const AttributeRange& range : ranges) bounds.insert(bounds.end(), {range.lowest, range.highest});
    }
    return bounds;
}

// The result has eight numbers whatever the recipe needs, an id and a count for each of the four
// slots, so the position in the list tells the slot.
Numbers stuffOf(const auto& recipe) {
    Numbers stuff;
    for (const MaterialNeed& need : {recipe.stuffId_1, recipe.stuffId_2, recipe.stuffId_3, recipe.stuffId_4})
        stuff.insert(stuff.end(), {need.itemId, need.count});
    return stuff;
}

TEST(EquipRecipeConf, RulesGiveTheDesignedFigures) {
    // Numbers(8) in the cases below means eight zeros, a recipe with no materials in its four
    // slots; with braces it would be a list holding the single number 8.
    const struct {
        int id;
        std::string_view name;
        int sortIndex;
        Numbers stuff, bounds;
    } cases[] = {
        {100000, "贪狼头盔", 301, Numbers(8), {14, 16, 16, 19, 20, 24, 25, 29, 30, 36}},
        {100307,
         "七杀腰带",
         408,
         {80303, 5, 80407, 1, 20107, 1, 602, 2},
         {336, 378, 395, 462, 487, 563, 588, 689, 714, 841}},
        {102204, "引魂杖", 21, {80100, 1, 80405, 1, 20504, 1, 600, 1}, {89,  100, 113, 127, 104, 122, 133,
                                                                        156, 129, 149, 164, 190, 156, 182,
                                                                        198, 232, 189, 223, 241, 284}},
        {103111,
         "星耀胄",
         144,
         {80207, 25, 80411, 3, 20811, 1, 601, 4},
         {152, 171, 178, 209, 6, 19, 220, 254, 8, 23, 266, 311, 9, 28, 323, 380, 11, 35}},
        {100515, "尚未配置", 616, Numbers(8), {104, 117, 292, 328, 122, 143, 343, 401, 150, 174,
                                               423, 489, 182, 213, 511, 598, 221, 260, 620, 730}},
    };
    for (const auto& each : cases) {
        const EquipRecipeRow& row = *EquipRecipeConf::getDataById(each.id);
        // Tuples are compared so that one failure prints the whole row beside the expected one.
        EXPECT_EQ(tuple(row.name.view(), row.sortIndex, stuffOf(row), boundsOf(row)),
                  tuple(each.name, each.sortIndex, each.stuff, each.bounds));
    }
    EXPECT_THAT(std::span(EquipRecipeConf::getDataById(102204)->maxStoneLvId),
                ElementsAre(2181, 2185, 2187, 2188, 2184));
    EXPECT_TRUE(EquipRecipeConf::getDataById(100000)->maxStoneLvId.empty());
}

TEST(EquipRecipeConf, EachLineRunsBetweenItsDesignedEnds) {
    // Each entry holds the id that starts a line, then the bounds of quality_0 in that row and of
    // quality_4 in the row 15 ids later. For 100500 the second row is 100515, whose last four
    // bounds are 221, 260, 620 and 730, as in the test above.
    const std::tuple<int, Numbers> lines[] = {{100000, {14, 16, 377, 444}},
                                              {100300, {57, 64, 1394, 1640}},
                                              {100400, {9, 11, 19, 21, 410, 483, 338, 398}},
                                              {100500, {4, 5, 16, 18, 221, 260, 620, 730}},
                                              {104200, {20, 22, 38, 43, 597, 703, 677, 797}},
                                              {103200, {22, 25, 19, 22, 688, 810, 821, 967}},
                                              {105200, {20, 22, 3, 4, 597, 703, 187, 221}},
                                              {107200, {22, 25, 38, 43, 688, 810, 677, 797}},
                                              {107100, {22, 25, 423, 498, 15, 47}}};
    for (const auto& [first, expected] : lines) {
        Numbers ends;
        for (const auto& ranges :
             {EquipRecipeConf::getDataById(first)->quality_0, EquipRecipeConf::getDataById(first + 15)->quality_4}) {
            for (const AttributeRange& range : ranges) ends.insert(ends.end(), {range.lowest, range.highest});
        }
        EXPECT_EQ(ends, expected) << first;
    }
    // Positions count from 1 and do not follow the ids: place 80 holds 102215 and place 81 the
    // smaller 102100. The last place is 224, so 0 and 225 must both give null.
    for (const auto& [position, id] : {std::pair(1, 100000), {80, 102215}, {81, 102100}, {224, 107215}})
        EXPECT_EQ(EquipRecipeConf::getTbDataByIndex(position)->id, id);
    EXPECT_FALSE(EquipRecipeConf::getTbDataByIndex(0) || EquipRecipeConf::getTbDataByIndex(225) ||
                 EquipRecipeConf::getDataById(101206));
}

TEST(PetEquipRecipeConf, RulesGiveTheDesignedFigures) {
    const PetEquipRecipeRow &first = *PetEquipRecipeConf::getTbDataByIndex(1),
                            &last = *PetEquipRecipeConf::getDataById(190407);
    EXPECT_EQ(stuffOf(first), (Numbers{80000, 10, 80500, 6, 80414, 1, 622, 1}));
    EXPECT_EQ(stuffOf(last), (Numbers{80313, 80, 80507, 15, 80513, 4, 622, 4}));
    // One range per quality, and each starts at the number where the range before it ended: 23 to
    // 30, 30 to 39 and so on up to 75.
    EXPECT_EQ(boundsOf(last), (Numbers{23, 30, 30, 39, 39, 49, 49, 60, 60, 75}));
    EXPECT_EQ(last.name.view(), "星耀护膝");
    EXPECT_TRUE(last.qualityTs_0.empty());
    // The list is indexed from 0, so this is its fifteenth entry.
    EXPECT_EQ(first.qualityTs_1[14], (AttributeRange{20, 7, 13}));
    EXPECT_EQ(last.qualityTs_4[15], (AttributeRange{19, 7, 29}));
    EXPECT_EQ(PetEquipRecipeConf::getDataById(190108), nullptr);
}

TEST(EquipShengXingConf, RowsStandInTheirOrderAndAreFoundByTheirKeys) {
    const auto rows = EquipShengXingConf::confData();
    // The size is asserted first because the places below index straight into the rows, up to the
    // last one.
    ASSERT_EQ(rows.size(), 4518u);
    EXPECT_EQ(EquipShengXingConf::getData().size(), 126u);
    // Addresses are compared, not contents. The lookup must return this very row, which also
    // proves that no two rows share id, quality and star.
    for (const StarUpRow& row : rows)
        ASSERT_EQ(EquipShengXingConf::getDataByType(row.id, row.quality, row.starLv), &row);

    using Key = tuple<int, int, int, int, std::string_view>;
    // Places count from 1, hence the subtraction below. They fit blocks of 40 rows per equipment
    // id: place 480 closes the twelfth block. With 108 such ids the accessories start at 4321, and
    // 18 ids of 11 rows bring the total to 4518.
    const std::pair<int, Key> places[] = {
        {1, {100006, 1, 1, 611, "破军头盔"}},    {480, {100311, 4, 10, 614, "星耀腰带"}},
        {2403, {107206, 1, 3, 613, "秋水无痕"}}, {3365, {104106, 1, 5, 612, "破军医袍"}},
        {4321, {200000, 4, 0, 618, "铂金对戒"}}, {4518, {201008, 4, 10, 618, "九龙玉壁"}}};
    for (const auto& [place, key] : places) {
        const StarUpRow& row = rows[place - 1];
        EXPECT_EQ(Key(row.id, row.quality, row.starLv, row.stuffId, row.name), key);
    }
    // Each key misses by one part: star 0 or 11, quality 0 or 5, an unknown id, and an accessory
    // at quality 3.
    for (const auto& [id, quality, star] :
         {tuple(100006, 1, 0), {100006, 1, 11}, {100006, 0, 1}, {100006, 5, 1}, {100005, 1, 1}, {200000, 3, 1}})
        EXPECT_EQ(EquipShengXingConf::getDataByType(id, quality, star), nullptr);
    // An id alone returns its rows for four qualities of ten stars each. With a quality added only
    // that part comes back, and for an accessory it has eleven rows because star 0 exists there.
    EXPECT_EQ(EquipShengXingConf::getDataByType(100006).size(), 40u);
    EXPECT_EQ(EquipShengXingConf::getDataByType(201003, 4).size(), 11u);
}

TEST(EquipShengXingConf, EquipmentAndAccessoriesFollowTheirOwnSchedules) {
    // The numbers come in the order rate, star rate, material count, the two costs of a drop, and
    // last the number of attributes, not their values.
    const auto figures = [](int id, int quality, int star) {
        const StarUpRow& row = *EquipShengXingConf::getDataByType(id, quality, star);
        return Numbers{row.upRate,       row.starRate,       row.stuffCnt,
                       row.downStuffCnt, row.downStuffMoney, int(row.attr.size())};
    };
    EXPECT_EQ(figures(103211, 3, 7), (Numbers{30, 31, 30, 6, 220000, 0}));
    EXPECT_EQ(figures(200000, 4, 2), (Numbers{90, 16, 2, 1, 26000, 11}));
    // An accessory at star 0 has zero rates and costs but already carries attributes.
    EXPECT_EQ(figures(201000, 4, 0), (Numbers{0, 0, 0, 0, 0, 9}));

    const auto skills = [](int id, int star) {
        return std::span(EquipShengXingConf::getDataByType(id, 4, star)->skills);
    };
    EXPECT_THAT(skills(200000, 7), ElementsAre(StarUpSkill{9000, 1}, StarUpSkill{9004, 0}));
    EXPECT_THAT(skills(201003, 8), ElementsAre(StarUpSkill{9009, 1}));
    // Counting over the whole table also catches skills that turn up on rows the samples above do
    // not visit.
    EXPECT_EQ(std::ranges::count_if(EquipShengXingConf::confData(), [](auto& row) { return !row.skills.empty(); }), 66);
}

TEST(SuitConf, FindsTheSetReachedAndTheNext) {
    // The current level is the highest set not above the given one, the next is the lowest set
    // above it, and 0 stands for none. Job 1 has sets at 5, 8 and 10, so level 9 gives 8 and 10.
    // Job 6 gives 0 for both.
    for (const auto& [job, level, now, next] :
         {tuple(1, 4, 0, 5), {1, 5, 5, 8}, {1, 9, 8, 10}, {7, 10, 10, 0}, {6, 10, 0, 0}})
        EXPECT_EQ(tuple(ShengXingSuitConf::getNowLevel(job, level), ShengXingSuitConf::getNextLevel(job, level)),
                  tuple(now, next));
    EXPECT_EQ(ShengXingSuitConf::getInfo(1, 5).at(1).amount(55), 52.5);
    EXPECT_EQ(ShengXingSuitConf::getInfo(7, 8).at(0).amount(50), 450);
    // Unlike getNowLevel, getInfo matches exactly: level 7 has reached the set of 5 but has no row
    // itself. Pass it a level that getNowLevel returned.
    EXPECT_TRUE(ShengXingSuitConf::getInfo(1, 7).empty());

    EXPECT_EQ(tuple(QiHunSuitCfgConf::getNowLevel(3, 99), QiHunSuitCfgConf::getNextLevel(3, 99)), tuple(90, 100));
    Numbers bonuses;
    // Each row adds three numbers, so the six expected ones are two bonuses.
    for (const QiHunSuitRow& row : QiHunSuitCfgConf::getInfo(3, 30))
        bonuses.insert(bonuses.end(), {row.AttrKey, row.ArgA, row.ArgB});
    EXPECT_EQ(bonuses, (Numbers{9, 110, 45, 13, 55, 22}));
}

TEST(BadgeConf, EachWearerHasAChainOfFive) {
    // Both lookups must return the same row. With five badges to a wearer and qualities from 0,
    // wearer 2 at quality 2 is badge 5 + 2 + 1 = 8.
    EXPECT_EQ(BadgeConf::getBadgeInfoByIdQuality(2, 2), BadgeConf::getBadgeInfo(8));
    // A nextBadgeId of 0 ends the chain: badge 5 is the last of its wearer and does not lead on to
    // badge 6.
    EXPECT_EQ(tuple(BadgeConf::getBadgeInfo(4)->nextBadgeId, BadgeConf::getBadgeInfo(5)->nextBadgeId), tuple(5, 0));
    EXPECT_FALSE(BadgeConf::getBadgeInfoByIdQuality(1, 5) || BadgeConf::getBadgeInfoByIdQuality(999, 0));
    EXPECT_EQ(BadgeConf::getBadgePropertys(5), (std::map<int, int>{{5, 6500}, {0, 300}, {20, 50}, {4, 40000}}));
    EXPECT_TRUE(BadgeConf::getBadgePropertys(0).empty());
}

TEST(CloakConf, RangesRiseWithTheStageAndExperienceInBands) {
    Numbers highest;
    for (const CloakStageAttrRow& row : CloakSpecialAttrConf::data()) {
        // The filter leaves six attributes for each of two stages, so the first six numbers below
        // are stage 1 and the others stage 2.
        if (row.stage <= 2 && row.attkey <= 13) highest.push_back(row.mmax);
    }
    EXPECT_EQ(highest, (Numbers{217, 108, 304, 98, 261, 32, 315, 157, 441, 142, 378, 47}));
    EXPECT_EQ(CloakFightAttrConf::getInfo(8, 14)->mmax, 500);
    EXPECT_FALSE(CloakFightAttrConf::getInfo(3, 10) || CloakFightAttrConf::getInfo(9, 10) ||
                 CloakSpecialAttrConf::getInfo(1, 7));
    // The samples fit bands of nine levels that cost 1000 times the square of the band number:
    // level 9 opens band 2 with 4000, and level 72 opens band 9 with 81000. Level 73 falls back to
    // 1000.
    for (const auto& [level, exp] : {std::pair(0, 1000), {8, 1000}, {9, 4000}, {72, 81000}, {73, 1000}})
        EXPECT_EQ(CloakLevelUpExpConf::getExp(level), exp);
}

TEST(EquipSpecialAttrConf, HasOnlyTheLevelsOfItsSteps) {
    const EquipSpecialAttrRow& row = *EquipSpecialAttrConf::getInfo(2, 105, 0);
    EXPECT_EQ(tuple(row.minvalue, row.maxvalue), tuple(3, 8));
    EXPECT_TRUE(EquipSpecialAttrConf::getInfo(4, 150, 4));
    // The lookup is exact: a level without a row gives null, not the nearest step.
    EXPECT_FALSE(EquipSpecialAttrConf::getInfo(1, 50, 0));
}

TEST(QiHunConf, RulesGiveTheDesignedFigures) {
    for (const auto& [level, value] : {std::pair(1, 56), {10, 86}, {20, 115}, {30, 144}, {40, 174}, {50, 203}})
        EXPECT_EQ(QiHunAttrCfgConf::getInfo(1, level, 1)->ValueA, value);
    EXPECT_EQ(QiHunAttrCfgConf::getInfo(1, 10, 0)->ArgA, 12);
    EXPECT_EQ(QiHunAttrCfgConf::getInfo(1, 15, 0), nullptr);
    // The limit changes in bands, so the samples sit on both sides of an edge, such as 3 and 4 or
    // 12 and 13. Levels outside the table, 0 and 31, give 0.
    for (const auto& [level, limit] : {std::pair(0, 0), {3, 1}, {4, 30}, {12, 40}, {13, 50}, {30, 100}, {31, 0}})
        EXPECT_EQ(tblQiHunCfg::getPlayerLevelLimitByQiHunLevel(level), limit);

    const QiHunXingWeiRow& second = *QiHunXingWeiConf::getDataById(2);
    EXPECT_EQ(tuple(second.qhLv, second.skills3.back().skill, second.upgradeLingQi.back()), tuple(180, 64405, 37800));
    EXPECT_EQ(tuple(second.upgradeXingWeiShi[38], second.upgradeXingWeiShi[39]), tuple(0, 8));
}

TEST(StarStoneComposeConf, ListsTheOpenStonesOfAnItemsKind) {
    // Reduces the returned rows to their ids, so that content and order are compared together.
    const auto listed = [](int item, int level) {
        Numbers ids;
        for (const StarStoneComposeRow* row : StarStoneComposeConf::getListData(item, level)) ids.push_back(row->id);
        return ids;
    };
    // The item only selects the kind: 2005 is not in the list itself, which holds the stones of
    // its kind open at level 35.
    EXPECT_EQ(listed(2005, 35), (Numbers{2001, 2002, 2003}));
    EXPECT_EQ(listed(StarStoneComposeConf::getTypeData().back()->id, 20), (Numbers{2801, 2802}));
    // A level that is too low and an unknown item both give an empty list, so callers can loop
    // without a check.
    EXPECT_TRUE(listed(2001, 9).empty() && listed(-1, 100).empty());
    EXPECT_EQ(StarStoneCombineCostConf::getCombineCost(12, 0)->cost, 1200);
    EXPECT_EQ(StarStoneCombineCostConf::getCombineCost(11, 1)->cost, 2750);
    // The two cost series end at different levels: 12 has a cost with 0 as second argument but
    // none with 1.
    EXPECT_FALSE(StarStoneCombineCostConf::getCombineCost(12, 1) || StarStoneCombineCostConf::getCombineCost(0, 0));
}

}  // namespace
}  // namespace vuro
