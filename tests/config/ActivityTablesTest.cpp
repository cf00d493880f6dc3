/*
 * Checks the tables of chapters, gates, activities, quizzes and help texts, through their lookups
 * and against one another. Some tests pin single rows and the edges of a lookup, such as the first
 * id that finds nothing. Others walk whole tables and compare them with a second one, so that a
 * change to one table alone makes them fail. The tests share no state and can run in any order.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "base/Value.h"
#include "config/activities/ActivityConf.h"
#include "config/activities/ActivityOpenListConf.h"
#include "config/activities/EventEntries.h"
#include "config/activities/MuBiaoFuLiConf.h"
#include "config/activities/TeamConf.h"
#include "config/activities/TeamCopyConf.h"
#include "config/activities/TeamInstConf.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/help/FactionDescConf.h"
#include "config/help/HelpMessageConf.h"
#include "config/help/ImprovementTips.h"
#include "config/help/RuleTexts.h"
#include "config/help/TowerChallengeLoseConfig.h"
#include "config/quiz/AnswerConf.h"
#include "config/quiz/Quizzes.h"
#include "config/rewards/OtherKindsConf.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/FbEnterConf.h"
#include "config/tasks/FbMissionConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "support/Column.h"

// Windows to come read these. Their rows are checked as they compile.
#include "config/activities/JBYntdConf.h"
#include "config/social/JieHunFanPaiConf.h"
#include "config/social/ShiTuLearnAwardConf.h"

namespace vuro {
namespace {

using namespace testing;

// The third argument picks the side, and the number may be absent, which is not the same as 0:
// without a number chapter 2 gives 100043 or 100044, while number 0 finds nothing in chapter 1. A
// side that is neither constant, here 9, gets the elite mission if a number is given and nothing
// if not.
TEST(ChapterTables, MissionsAreFoundByChapterPlaceAndSide) {
    constexpr int kNormal = g_MISSION_INDEX_NORMAL, kElite = g_MISSION_INDEX_ELITE;
    const struct {
        int chapter;
        std::optional<int> number;
        int side;
        std::optional<int> id;
    } cases[] = {{2, 3, kNormal, 100025},  {2, 3, kElite, 100040},  {2, 3, 9, 100040},
                 {2, {}, kNormal, 100043}, {2, {}, kElite, 100044}, {2, {}, 9, {}},
                 {1, 10, kNormal, {}},     {1, 0, kElite, {}},      {7, 1, kNormal, {}}};
    for (const auto& [chapter, number, side, id] : cases)
        EXPECT_EQ(ChapterConf::getIndexByChapAndNum(chapter, number, side), id);
}

TEST(ChapterTables, BossesAndTheHiddenMissionGiveTheStarsThatTheLastRewardAsks) {
    for (const auto& chapter : ChapterConf::data) {
        std::map<int, int> stars;
        // Missions are tied to a chapter only by their names, which must begin with the chapter's
        // name. Each row adds three stars to its type, so six rows of the counted types would call
        // for a last condition of 18.
        for (const MissionRow& row : MissionEntryConf::data()) {
            if (row.name.view().starts_with(chapter.name)) stars[row.mtype] += 3;
        }
        EXPECT_EQ(stars[g_MISSION_TYPE_NORMAL_BOSS] + stars[g_MISSION_TYPE_NORMAL_HIDE], chapter.rewardCondition[2]);
        EXPECT_EQ(stars[g_MISSION_TYPE_ELITE_BOSS] + stars[g_MISSION_TYPE_ELITE_HIDE], chapter.eliteRewardCondition[2]);
    }
    EXPECT_THAT(MissionEntryConf::getDataByIndex(100006)->monsterGroup, ElementsAre(0, 10006, 0, 10005, 0, 10007));
}

TEST(ChapterTables, DungeonCardsAreCountedByGroupAndLeadToTheirTiers) {
    EXPECT_THAT(FbEnterConf::getFbEnterIdList(2), ElementsAre(3, 4, 5));
    // The argument is a group, not a card: group 3 has two cards and group 4 has none, which gives
    // 0 and not an error.
    EXPECT_EQ(std::pair(FbEnterConf::getFbEnterNum(3), FbEnterConf::getFbEnterNum(4)), std::pair(2, 0));
    // The first of a card's tiers must open at the card's own level, and the sixth must show
    // picture 6. A card therefore needs at least six entries in fbArr, each with a row among the
    // missions.
    for (const auto& card : FbEnterConf::data) {
        EXPECT_EQ(FbMissionConf::getDataById(card.fbArr[0])->openLevel, card.level);
        EXPECT_EQ(FbMissionConf::getDataById(card.fbArr[5])->url.view(), "newui/fb/fb_6.png");
    }
    EXPECT_FALSE(FbMissionConf::getDataById(31));
}

TEST(GateTables, TipsComeInOrderOnceTheLevelIsReached) {
    using namespace FunOpenTipsConf;
    // The order is that of the tips and not of their ids: 7 comes before 4.
    EXPECT_THAT(column(getOpenInfo(), &Row::id), ElementsAre(1, 2, 7, 4, 8, 9, 10010));
    // The list names the tips to pass over. At level 18 the next tip is 2, then 7, and after that
    // nothing, although 4 is next in the order.
    EXPECT_EQ(getNextTip(18, std::vector{1}), getDataById(2));
    EXPECT_EQ(getNextTip(18, std::vector{1, 2}), getDataById(7));
    EXPECT_FALSE(getNextTip(18, std::vector{1, 2, 7}));
    EXPECT_EQ(getClosedNotice(8), "25级开放坐骑功能");
    // Tip 7 is in the table and still gets the general notice, as does 999.
    for (int id : {7, 999}) EXPECT_EQ(getClosedNotice(id), "功能尚未开启！");
}

TEST(GateTables, GatesOpenAtTheirLevel) {
    // The gate's level itself is enough: 19 is refused and 20 is not. An empty result means that
    // nothing stands in the way.
    EXPECT_EQ(OtherKindsConf::refusalAt(OtherKindsConf::kWorldChatGate, 19), "等级未到20级无法在世界频道说话");
    EXPECT_FALSE(OtherKindsConf::refusalAt(OtherKindsConf::kWorldChatGate, 20));
    EXPECT_FALSE(OtherKindsConf::refusalAt(25, 1));
}

TEST(ActivityTables, TheTimetableAgreesWithTheActivities) {
    for (const auto& slot : ActivityOpenListConf::getData()) {
        for (const auto& [id, name] : slot.days()) {
            // An id of 0 marks a day without an activity in this slot.
            if (id == 0) continue;
            const ActivityRow* row = ActivityConf::getDataById(id);
            // This has to stop the test at once, because the next lines read through the pointer.
            ASSERT_TRUE(row) << id;
            EXPECT_EQ(row->name, name);
            // The opening time is compared as text, so both tables must write hours and minutes
            // alike, down to a leading zero.
            EXPECT_EQ(row->openTime, valueToString(slot.time[0], ":", slot.time[1])) << id;
        }
    }
    EXPECT_TRUE(DateEventEntryConf::getDataById(10001));
    EXPECT_FALSE(DateEventEntryConf::getDataById(1));
}

TEST(ActivityTables, DailyActivitiesAloneCanOpenEveryLivenessChest) {
    int points = 0;
    for (const ActivityRow& row : ActivityConf::data())
        points += row.type == ActivityRow::kDaily ? row.totalHyValue : 0;
    // Each chest counts for 20 points, so five chests would ask for 100 from the daily activities.
    // Other types are left out of the sum.
    EXPECT_GE(points, 20 * std::ssize(ActivityConf::livenessChests().reward));
}

TEST(ActivityTables, WelfareGoalsFillTheirGroupsWithoutGaps) {
    std::map<int, std::set<int>> weights;
    std::map<int, int> points;
    for (const auto& task : MuBiaoFuLiConf::getTaskData()) {
        // The insertion fails if two tasks of a group have the same weight.
        EXPECT_TRUE(weights[task.group].insert(task.weight).second);
        points[task.group] += task.jifen;
    }
    std::vector<std::pair<int, int>> groups;
    for (const auto& group : MuBiaoFuLiConf::getGroupData())
        groups.emplace_back(*weights[group.group].rbegin(), points[group.group]);
    // Each pair holds the greatest weight of a group and the sum of its points, in the order of
    // the groups. Adding a task or changing its points means changing these numbers too.
    EXPECT_THAT(groups, ElementsAre(Pair(6, 7), Pair(13, 14), Pair(12, 14), Pair(9, 14), Pair(12, 18), Pair(8, 14),
                                    Pair(13, 31)));
    for (const auto& [id, weight] : {std::pair(7, 1), {33, 4}, {41, 5}, {68, 11}, {73, 13}})
        EXPECT_EQ(MuBiaoFuLiConf::getTaskInfoById(id)->weight, weight) << id;
    // The ids just outside the table, below 1 and above 73, find nothing.
    EXPECT_FALSE(MuBiaoFuLiConf::getTaskInfoById(0) || MuBiaoFuLiConf::getTaskInfoById(74));
}

TEST(ActivityTables, TeamTargetsAreGroupedInTheOrderOfTheirRows) {
    const auto typesAt = [](int level) {
        std::vector<int> types;
        for (const auto& group : TeamConf::getAllTeamListData(level)) types.push_back(group.type);
        return types;
    };
    // A higher level adds groups between those already there, as 3, 4 and 7 come before 8 at level
    // 200. The order follows the rows, so sorting by type would break it.
    EXPECT_THAT(typesAt(20), ElementsAre(10000, 1, 2, 8));
    EXPECT_THAT(typesAt(200), ElementsAre(10000, 1, 2, 3, 4, 7, 5, 6, 8, 12, 14, 11, 1003, 1004));
    // This is the second group, the one after 10000.
    EXPECT_THAT(TeamConf::getAllTeamListData(45)[1].list, SizeIs(3));
    EXPECT_EQ(TeamConf::getTeamInfo(3, 2)->subName, "斩将曜穹-困难");
    EXPECT_FALSE(TeamConf::getTeamInfo(18, 1));

    EXPECT_THAT(column(TeamCopyConf::getTeamCopyInfoArr(1), &TeamCopyConf::Row::index), ElementsAre(6, 7, 8));
    EXPECT_EQ(TeamInstConf::getTeamInstByStep(10, 5)->desc, "打败元始天尊");
    EXPECT_EQ(TeamInstConf::getTeamInstByStep(25, 1)->desc, "挑战智多星");
    EXPECT_FALSE(TeamInstConf::getTeamInstByStep(6, 6));
}

TEST(QuizTables, EveryQuestionHasOneRightAnswerAndItMovesAbout) {
    std::set<ptrdiff_t> places;
    for (const FlaggedQuestion& row : ActivityAnswerConf::data()) {
        EXPECT_EQ(std::ranges::count(row.answer, true, &FlaggedQuestion::Answer::right), 1);
        // Collects the positions at which right answers stand. All four must occur somewhere in
        // the table, so that the right answer isn't always in the same place.
        places.insert(std::ranges::find(row.answer, true, &FlaggedQuestion::Answer::right) - row.answer.begin());
    }
    EXPECT_THAT(places, SizeIs(4));

    places.clear();
    for (const auto& row : AnswerConf::data()) {
        // A row can have several stages, and each needs exactly one right option of its own. Over
        // all stages the right one must turn up in three positions.
        for (const auto& stage : row.stages()) {
            EXPECT_EQ(std::ranges::count(stage, true, &AnswerConf::Option::right), 1);
            places.insert(std::ranges::find(stage, true, &AnswerConf::Option::right) - stage.begin());
        }
    }
    EXPECT_THAT(places, SizeIs(3));

    for (const auto& [id, right] : {std::pair(1, "告"), {2, "晶"}, {3, "胖"}}) {
        const NumberedQuestion& riddle = *JieRiDaTiConf::getDataById(id);
        // The right option is counted from 1 and the options from 0. A number out of range throws
        // here.
        EXPECT_EQ(riddle.options().at(static_cast<size_t>(riddle.rightOption - 1)), right);
    }
    EXPECT_EQ(AnswerConf::getDataById(1)->stages().size(), 1u);
    EXPECT_EQ(AnswerConf::getDataById(45)->stages().size(), 3u);
    EXPECT_FALSE(AnswerConf::getDataById(10));
    // This lookup falls back to row 1 for an id such as 999, whereas AnswerConf above returns
    // nothing for an id without a row.
    EXPECT_EQ(SJDTQuestionsConf::getDataById(999).id, 1);
}

TEST(HelpTables, EveryHelpButtonHasItsText) {
    // The ids in this list must each have a text that opens with the same colour and size tags and
    // the first numbered point.
    for (int id : {1, 3, 4, 9, 25, 26, 27, 28, 29, 34, 36, 52, 58, 64, 65, 66, 67, 68, 79})
        EXPECT_THAT(FactionDescConf::getDataById(id), Optional(StartsWith("<color=0x630c00ff><size=24>1、"))) << id;
    EXPECT_FALSE(FactionDescConf::getDataById(6));
    EXPECT_NE(CampDescConf::getDescByKey("CampDesc"), "");
    // An unknown key gives an empty text, while the lookups by id around it return no value.
    EXPECT_EQ(CampDescConf::getDescByKey("challengeRuleDesc"), "");
    EXPECT_FALSE(FightActivityRuleConf::getDataById(3));
    // The pair of a type and an id leads to the same text as message 5.
    EXPECT_EQ(HelpMessageConf::getHelpTypeMsg("SummonerDisciplineSkills", "110005"),
              HelpMessageConf::getHelpMsg(5).value());
    EXPECT_FALSE(HelpMessageConf::getHelpTypeMsg("", "110005"));
}

TEST(HelpTables, AdviceSuitsLevelClassAndFloor) {
    // The pairs sit at the edges of the bands: level 25 still allows 1 and level 26 already 2,
    // while 89 and 91 both give 20.
    for (const auto& [level, riding] : {std::pair(1, 1), {25, 1}, {26, 2}, {61, 6}, {89, 20}, {91, 20}})
        EXPECT_EQ(improvementTipsRidingLevelLimitConf::getRidingLevelLimitByLevel(level), riding) << level;
    EXPECT_FALSE(improvementTipsFactionTypeLimitConf::getFactionTypeArrayLimitByJobId(6));
    // Floor 1 gets three of the rows, and a floor beyond the table gets an empty list.
    EXPECT_THAT(column(TowerChallengeLoseConfig::getDataByLevel(1), &TowerChallengeLoseConfig::Row::index),
                ElementsAre(1, 3, 4));
    EXPECT_THAT(TowerChallengeLoseConfig::getDataByLevel(99), IsEmpty());
}

}  // namespace
}  // namespace vuro
