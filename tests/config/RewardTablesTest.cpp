/*
 * Checks the reward, contest, social and guild tables, both by fixed samples and by walks over
 * whole tables. The widest walk gathers the prizes of activities, tasks, stages and baby energy in
 * one list and then looks each of them up. Other tests try the edges of a lookup, where a key or
 * range just outside the table must find nothing. Messages are drawn at random, so that test
 * relies on many draws.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/activities/ActivityConf.h"
#include "config/combat/baby/BabyEnergyConf.h"
#include "config/contests/ChanllengeRankRewardConf.h"
#include "config/contests/DLDRewardConf.h"
#include "config/contests/DLDTTSkillConf.h"
#include "config/contests/FightActivityRewardConf.h"
#include "config/contests/KMZLRwardConf.h"
#include "config/contests/KuafuJBSRewardConf.h"
#include "config/guild/FactionChallengePriseConf.h"
#include "config/guild/FactionFunctionConf.h"
#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/LifeSkillConf.h"
#include "config/items/ItemUses.h"
#include "config/rewards/LevelGiftsConf.h"
#include "config/rewards/RewardConf.h"
#include "config/rewards/SevenDaysGiftsConf.h"
#include "config/rewards/SignRewardsConf.h"
#include "config/social/HongBaoConf.h"
#include "config/social/HongBaoMsgConf.h"
#include "config/social/MarryingConf.h"
#include "config/social/ShiTuLearnTaskConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "config/tasks/StoryTaskConf.h"
#include "config/tasks/TaskConf.h"
#include "support/Column.h"

namespace vuro {
namespace {

using namespace testing;

// Keeps the order of the gift list, so the expectations below also pin the order in which a class
// sees its items.
std::vector<int> idsFor(int jobClass, const GiftItems& items) {
    std::vector<int> ids;
    for (const GiftItem& item : items) {
        if (item.isFor(jobClass)) ids.push_back(item.id);
    }
    return ids;
}

TEST(RewardTables, GiftsHoldTheGearOfThePlayersClass) {
    // Index 2 is the third day. Class 4 gets 104205 there and class 6 does not, while the other
    // three items go to both.
    const GiftItems& thirdDay = SevenDaysGiftsConf::getData()[2].items;
    EXPECT_THAT(idsFor(4, thirdDay), ElementsAre(10075, 104205, 627, 107));
    EXPECT_THAT(idsFor(6, thirdDay), ElementsAre(10075, 627, 107));
    EXPECT_THAT(idsFor(1, LevelGiftsConf::getDataByKey(20)->items),
                ElementsAre(100002, 100302, 100402, 100502, 101102, 101202));
    EXPECT_THAT(idsFor(7, LevelGiftsConf::getDataByKey(50)->items), ElementsAre(107105, 107205, 641, 10010, 628, 633));
    EXPECT_FALSE(LevelGiftsConf::getDataByKey(15));
}

// The server asks the same of the prizes in its own lists when it starts.
TEST(RewardTables, ActivitiesTasksStagesAndTheBabyGiveWhatIsOfUse) {
    constexpr int kOldActivities[] = {-1000, 1, 1019}, kLastOldGoal = 10;  // whose prizes can only be sold
    std::vector<int> prizes;
    for (const ActivityRow& row : ActivityConf::data()) {
        if (std::ranges::count(kOldActivities, row.id) == 0)
            prizes.insert(prizes.end(), row.reward.begin(), row.reward.end());
    }
    for (const auto rows : {StoryTaskConf::mainStory(), StoryTaskConf::errands(), StoryTaskConf::eventTasks()}) {
        for (const StoryTaskRow& row : rows) {
            for (const auto& reward : row.rewards) prizes.push_back(reward.itemId);
        }
    }
    for (const GoalRow& goal : TaskConf::data()) {
        for (const ItemAmount& reward : goal.reward) {
            // Goals up to 10 count as old and are left out, like the activities listed above.
            if (goal.id > kLastOldGoal) prizes.push_back(reward.id);
        }
    }
    for (const MissionRow& stage : MissionEntryConf::data()) {
        for (const auto* rewards : {&stage.firstReward, &stage.rewards}) {
            for (const ItemAmount& reward : *rewards) {
                const ItemRow* item = ItemsConf::getItemsDataByItemId(reward.id);
                // An item that names this stage in its own chapter list is excused. An unknown
                // item is collected all the same, so that the lookup at the end reports it.
                if (!item || !item->chapter.contains(stage.index)) prizes.push_back(reward.id);
            }
        }
    }
    for (const BabyEnergyRow& row : BabyEnergyConf::data()) {
        // Rebuilds the list of yields in the wording of the description: two of A and one of B
        // become A*2、B*1. The description has to end with it, so a change of yields needs a change
        // of text.
        std::string named;
        for (const ItemAmount& item : row.yields) {
            prizes.push_back(item.id);
            named += valueToString(named.empty() ? "" : "、", ItemsConf::getItemsDataByItemId(item.id)->name, "*",
                                   item.count);
        }
        EXPECT_THAT(std::string(row.desc), EndsWith("随机获得：" + named));
    }
    for (const int id : prizes) {
        const ItemRow* item = ItemsConf::getItemsDataByItemId(id);
        // Stops at the first unknown id, because the next line reads the item.
        ASSERT_TRUE(item) << id;
        // An item that isOfUse rejects passes only with a recovery of 0.
        EXPECT_TRUE(isOfUse(*item) || item->recovery == 0) << id << " " << item->name;
    }
}

TEST(RewardTables, EveryMonthSignsThroughTheSameCycles) {
    // Months outside 1 to 12 give an empty list, and February has 28 days in this table, so day 29
    // finds no row.
    for (const auto& [month, days] : {std::pair(0, 0), {2, 28}, {4, 30}, {12, 31}, {13, 0}})
        EXPECT_THAT(SignRewardsConf::getMonthData(month), SizeIs(days));
    for (const auto& [day, item, count] :
         {std::tuple(1, 10000, 50000), {5, 103, 1}, {17, 600, 2}, {27, 603, 3}, {30, 103, 6}, {31, 10000, 200000}}) {
        // Month 12 is used because it has all 31 days.
        const auto* row = SignRewardsConf::getDataById(12, day);
        EXPECT_EQ(std::tuple(row->day, row->itemid, row->count), std::tuple(day, item, count));
    }
    EXPECT_FALSE(SignRewardsConf::getDataById(2, 29));
}

TEST(RewardTables, NoTwoHubEntriesShareAPlace) {
    std::set<int> places;
    // The insertion reports false when the place is already taken, and the index of the second
    // entry is printed.
    for (const auto& row : RewardConf::getData()) EXPECT_TRUE(places.insert(row.sortIdx).second) << row.index;
}

TEST(ContestTables, EveryRankFindsItsBand) {
    // The pairs stand at the edges of bands: 11 and 20 share band 11, 15000 still belongs to 26,
    // and from 15001 on the last band is open as far as it is tried.
    for (const auto& [rank, band] : {std::pair(1, 1), {11, 11}, {20, 11}, {15000, 26}, {15001, 27}, {1000000, 27}})
        EXPECT_EQ(ChanllengeRankRewardConf::getRankReward(rank)->index, band);
    // Each rank from 1 to 15000 must have a band, while zero and negative ranks have none. ASSERT
    // ends the loop at the first gap instead of reporting thousands.
    for (int rank = -5; rank <= 15000; ++rank)
        ASSERT_EQ(bool(ChanllengeRankRewardConf::getRankReward(rank)), rank > 0) << rank;
    EXPECT_THAT(KMZLRwardConf::getDataByType(3), SizeIs(3));
}

TEST(ContestTables, RankedRewardsAreFiledByKeyOrRange) {
    using namespace FightActivityRewardConf;
    EXPECT_THAT(getDailyDataById(5)->reward(), ElementsAre(10000, 500000, 60047, 1));
    EXPECT_THAT(getRankLevelDataById(1)->reward(), ElementsAre(10000, 100000, 10011, 100, 60104, 1));
    EXPECT_THAT(getPromotionDataById(3)->reward(), ElementsAre(300));
    // Ranks 2 and 5 lie in one range and so find the same row, whereas rank 51 is beyond the
    // ranges.
    EXPECT_EQ(std::pair(getJobDataById(2)->index, getJobDataById(5)->index), std::pair(17, 17));
    EXPECT_FALSE(getJobDataById(51) || getPromotionDataById(5) || getQuarterDataById(1));
}

TEST(ContestTables, TheBrawlOffersEachClassSixSkillsAGroup) {
    using namespace DLDTTSkillConf;
    EXPECT_THAT(column(getDataByJob(3, 2), &Row::skillId), ElementsAre(90800, 90821, 90822, 90803, 90824, 90825));
    // Skills 90800 and 90803 are offered to class 3 as well; class 8 has no others in this group.
    EXPECT_THAT(column(getDataByJob(8, 2), &Row::skillId), ElementsAre(90800, 90803));
    EXPECT_THAT(column(getDataByJob(5, 3), &Row::step), ElementsAre(1, 2, 2, 3, 4, 4));
    EXPECT_EQ(getSkillInfoBySkillId(90865)->index, 36);
    EXPECT_EQ(DLDRewardConf::getDataByStep(5).front().itemid, 60727);
    EXPECT_THAT(DLDRewardConf::getDataByStep(6), IsEmpty());
}

TEST(ContestTables, ChampionshipPacksGrowFromTwoKindsToEight) {
    // Each kind of prize is written with one star before its count, so counting stars counts
    // kinds.
    EXPECT_EQ(std::ranges::count(KuafuJBSRewardConf::getInfo(0)->desc(), '*'), 2);
    EXPECT_EQ(std::ranges::count(KuafuJBSRewardConf::getInfo(12)->desc(), '*'), 8);
    EXPECT_FALSE(KuafuJBSRewardConf::getInfo(13));
}

TEST(SocialTables, RowsAreFoundByTheirWholeKey) {
    EXPECT_EQ(HongBaoConf::getInfo(13, 1)->desc.view(), "1000元宝10个红包");
    EXPECT_FALSE(HongBaoConf::getInfo(13, 0));
    EXPECT_THAT(HongBaoConf::getInfoBySouce(0), SizeIs(12));
    EXPECT_EQ(ShiTuLearnTaskConf::getDataBy(1)->index, 9);
    EXPECT_EQ(MarryingConf::getInfo("object")->addpos.size(), 3u * 43);

    std::set<int> drawn;
    // A thousand draws are expected to hit each message at least once. If the table grows a lot,
    // the number of draws has to grow with it, or the test fails by chance.
    for (int i = 0; i < 1000; ++i) drawn.insert(HongBaoMsgConf::getRandom().index);
    EXPECT_THAT(drawn, SizeIs(std::size(HongBaoMsgConf::data)));
}

TEST(GuildTables, CultivationStopsAtTheFirstLevelThatIsClosed) {
    // Both limits bind: player level 44 opens nothing even with guild level 5, and guild level 0
    // opens nothing even for player level 100.
    for (const auto& [player, guild, level] :
         {std::tuple(60, 2, 9), {65, 5, 11}, {70, 3, 12}, {100, 5, 20}, {44, 5, 0}, {100, 0, 0}, {79, 5, 15}})
        EXPECT_EQ(FactionSkillEntryConf::getMaxLevelById(100001, player, guild), level) << player << " " << guild;
    // An unknown skill gives 0, the same answer as a skill with no open level.
    EXPECT_EQ(FactionSkillEntryConf::getMaxLevelById(999, 100, 5), 0);

    const auto& row = FactionSkillEntryConf::tbData()[8];
    EXPECT_EQ(std::tuple(row.id, row.skillLv, row.playerLv, row.exp, row.desc), std::tuple(100002, 2, 50, 120, ""));
}

TEST(GuildTables, LifeSkillsGatherBetterMaterialsEverySecondLevel) {
    // Reads the row without checking it, so it is only for levels that exist; level 11 is asked
    // for directly below.
    const auto grades = [](int level) {
        std::vector<int> found;
        for (const auto& material : LifeSkillConf::getInfoKey(100001, level)->items) found.push_back(material.level);
        return found;
    };
    EXPECT_THAT(grades(0), ElementsAre(0));
    EXPECT_THAT(grades(2), ElementsAre(40, 50));
    EXPECT_THAT(grades(3), ElementsAre(40, 50, 60));
    EXPECT_THAT(grades(10), ElementsAre(70, 80, 90));
    EXPECT_FALSE(LifeSkillConf::getInfoKey(100001, 11));
}

TEST(GuildTables, CardsAndPrizesAreFoundByTabAndStage) {
    // The order is part of the expectation and does not follow the ids: 13 stands between 4 and 6.
    EXPECT_THAT(column(FactionFunctionConf::getListDataByType(1), &FactionFunctionConf::Row::id),
                ElementsAre(1, 2, 3, 4, 13, 6, 12, 5, 7));
    EXPECT_EQ(FactionFunctionConf::getDataById(8)->level, 45);
    const auto* prize = FactionChallengePriseConf::getDataByKey(3, 4);
    // Both lookups must return the very same row, as pointers are compared. The numbers fit groups
    // of six: (3 - 1) * 6 + 4 = 16.
    EXPECT_EQ(prize, FactionChallengePriseConf::getDataById(16));
    EXPECT_EQ(prize->desc.view(), "通过第三关至少40人");
    // The key (1, 7) must find nothing and not run on into the next group.
    EXPECT_FALSE(FactionChallengePriseConf::getDataByKey(1, 7) || FactionChallengePriseConf::getDataByKey(16, 1));
}

}  // namespace
}  // namespace vuro
