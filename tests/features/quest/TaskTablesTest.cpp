#include <gmock/gmock.h>

#include <set>

#include "config/items/ItemsConf.h"
#include "config/tasks/StoryTalkConf.h"
#include "config/tasks/TaskConf.h"
#include "config/tasks/TaskNpcConf.h"
#include "config/tasks/TaskStageConf.h"
#include "config/world/Object3DBodyConf.h"
#include "model/tasks/TaskTexts.h"
#include "server/Maps.h"
#include "server/features/tasks/Plans.h"
#include "server/features/tasks/Records.h"
#include "support/Game.h"

namespace vuro {
namespace {

using namespace testing;

TEST(TaskTables, EveryNameLeadsSomewhere) {
    for (const auto rows : {StoryTaskConf::mainStory(), StoryTaskConf::errands()}) {
        for (const StoryTaskRow& row : rows) {
            SCOPED_TRACE(row.taskId);
            EXPECT_EQ(StoryTaskConf::getDataById(row.taskId), &row) << "the id stands twice";
            for (const int npc : {row.firstNpcId, row.lastNpcId, row.acceptNpcId})
                EXPECT_TRUE(npc == 0 || NpcInfoConf::getDataById(npc)) << npc;
            EXPECT_EQ(StoryTalkConf::getStoryTalkMsg(row.taskTalkid).empty(), row.taskTalkid == 0);
            for (const auto& reward : row.rewards)
                EXPECT_TRUE(ItemsConf::getItemsDataByItemId(reward.itemId)) << reward.itemId;
            for (const int next : row.nextTaskId) EXPECT_TRUE(StoryTaskConf::getDataById(next)) << next;
        }
    }
    for (const GoalRow& goal : TaskConf::data()) {
        for (const ItemAmount& item : goal.reward) EXPECT_TRUE(ItemsConf::getItemsDataByItemId(item.id)) << item.id;
    }
}

TEST(TaskTables, TheServerTellsTheStoryInTheOrderOfTheRows) {
    EXPECT_TRUE(std::ranges::equal(server::tasks::storyPlans(), StoryTaskConf::mainStory(), {},
                                   &server::tasks::Plan::id, &StoryTaskRow::taskId));
    const int stories = std::ranges::count_if(StoryTaskConf::mainStory(),
                                              [](const auto& row) { return TaskStageConf::getStage(row.taskId); });
    EXPECT_GE(stories, 51) << "a task has lost its cut-scene";
}

TEST(TaskTables, NoErrandComesTwiceADay) {
    std::set<std::string_view> orders;
    for (const server::tasks::Plan& errand : server::tasks::errandsOfClass(kMountainTaskClass))
        orders.insert(errand.row().acceptTalk);
    EXPECT_GE(std::ssize(orders), server::tasks::kWellPaidErrands);
}

TEST(TaskTables, EveryNpcAndPlaceCanBeWalkedTo) {
    const Game game({.start = Game::Start::Engine});
    const auto expectReachable = [](int id, server::Place place) {
        const auto nearest = server::reachablePlaceNear(place);
        ASSERT_TRUE(nearest) << id;
        EXPECT_TRUE(nearest->cell == place.cell)
            << id << " may stand at " << nearest->cell.x << ", " << nearest->cell.y;
    };
    for (const NpcRow& npc : TaskNpcConf::data()) expectReachable(npc.npcId, {npc.mapId, {npc.mapX, npc.mapY}});
    for (const auto rows : {StoryTaskConf::mainStory(), StoryTaskConf::errands()}) {
        for (const StoryTaskRow& row : rows) {
            const server::tasks::Plan* plan = server::tasks::planOf(row.taskId);
            if (plan && plan->place.mapId != 0) expectReachable(row.taskId, plan->place);
        }
    }
}

// A figure is 4 cells wide, and its name a little more.
TEST(TaskTables, NoNpcHidesAnothersName) {
    const auto areSeenTogether = [](const NpcRow& one, const NpcRow& other) {
        return one.mapId == other.mapId && !one.npcName.empty() && !other.npcName.empty() &&
               (one.npcId < TaskNpcConf::kFirstId || other.npcId < TaskNpcConf::kFirstId ||
                (one.npcId - other.npcId) % TaskNpcConf::kNextBeside == 0);
    };
    std::vector<NpcRow> npcs(NpcInfoConf::data().begin(), NpcInfoConf::data().end());
    npcs.insert(npcs.end(), TaskNpcConf::data().begin(), TaskNpcConf::data().end());
    for (auto one = npcs.begin(); one != npcs.end(); ++one) {
        for (auto other = one + 1; other != npcs.end(); ++other) {
            if (areSeenTogether(*one, *other))
                EXPECT_TRUE(std::abs(one->mapX - other->mapX) > 4 || std::abs(one->mapY - other->mapY) > 5)
                    << one->npcId << " and " << other->npcId;
        }
    }
}

TEST(TaskTexts, ATemplateIsFilledWithWhatItsBlockHas) {
    const struct {
        Value block;
        std::string goal;
    } cases[] = {
        {Value::table({{"1", 155}, {"2", 301}, {"3", 3}, {"7", 140002}}),
         "<20|00>#white找<22|01>传说#white或以上品质的<22|01>回春散#white给#yellow公孙胜#white，#"
         "orange可在当前等级段场景挂机获得。"},
        {Value::table({{"1", 159}, {"2", 0}, {"3", 2}, {"7", 140002}}),
         "<20|00>#white找<22|01>精致#white或以上品质的<22|01>头盔#white给#yellow公孙胜"},
        {Value::table({{"1", 116}, {"2", 301}}),
         "<20|00>#white找到<22|01>#cnt#white个<22|01>回春散#white给#yellow#npcend"},
        {Value::table({{"1", 153}, {"2", 200}, {"3", 1}, {"7", 140012}}),
         "<20|00>#white找到#yellow变色的<22|01>野猪#white给#yellow李靖"},
        {Value::table({{"1", 158}, {"2", 5}, {"7", 9}}), "<20|00>#white找到<22|01>#white给#yellow"},
        {Value::table({{"1", 119}, {"8", Value::list({1001, 5, 5})}}), "<20|00>#white到#yellow西岐城#white巡逻"},
        {Value::table({{"1", 119}, {"8", Value::list({1001, 5})}}), "<20|00>#white到#yellow#white巡逻"},
        {Value::table({{"1", 7}}), ""},
    };
    for (const auto& [block, goal] : cases)
        EXPECT_EQ(StoryTaskData::ChangeTaskTxt(TaskTemplateBlock::read(block)).goal, goal);
    EXPECT_THAT(StoryTaskData::homeLine({.taskID = 17604, .cur = 2}), HasSubstr("2/3"));
}

}  // namespace
}  // namespace vuro
