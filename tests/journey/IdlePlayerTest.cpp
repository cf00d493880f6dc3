// The story as it goes on for a player who does nothing.

#include "features/story/stage.h"
#include "journey/Traveller.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/StoryTaskData.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

class JourneyIdle : public testing::Test {
protected:
    // Only waits and taps nothing, unlike playUntil. An expected false therefore costs the full
    // time.
    bool startsWithin(double seconds) {
        return game.waitUntil([] { return autoTask().doingTaskId.has_value(); }, seconds);
    }

    Traveller player;
    OnlineGame& game = player.game;
};

TEST_F(JourneyIdle, MissesNoLineInTenMinutes) {
    player.enterAtTask(2003);
    // Together with the next check this pins the start between 55 and 70 seconds of idleness.
    EXPECT_FALSE(startsWithin(55));
    ASSERT_TRUE(startsWithin(15));
    ASSERT_TRUE(game.waitFor("storyVeil", 60)) << "the fallen child is helped without a talk, and a scene follows";
    // The scene has to wait for the tap on the veil, however long that takes. This wait and the
    // one below make up the ten minutes.
    game.wait(300);
    EXPECT_FALSE(g_ShowStage);
    game.tap("storyVeil");
    EXPECT_TRUE(g_ShowStage);
    game.tap("btnSkipStory");

    ASSERT_TRUE(game.waitFor("txtTalk", 90));
    const std::string firstLine = game.textOf("txtTalk");
    game.wait(300);
    // A talk does not move on by itself either: the same line is still there after five minutes,
    // and the task has not changed.
    EXPECT_EQ(game.textOf("txtTalk"), firstLine);
    EXPECT_EQ(player.storyTask(), 2004);
}

// As at the end of a long fight on its own.
TEST_F(JourneyIdle, FindsASceneWaitingAlsoWhenHeBeganTheTaskHimself) {
    player.enterAtTask(2003);
    game.tap("homeTask2003");
    game.wait(0.5);
    autoTask().setTouchTimeout(-1);
    ASSERT_TRUE(game.waitFor("storyVeil", 60));
    // Waiting at the veil means both that the task is no longer being done for him and that the
    // scene has not begun.
    EXPECT_FALSE(autoTask().doingTaskId || g_ShowStage);
}

TEST_F(JourneyIdle, GoesWhereAWindowSendsHim) {
    player.enterAtTask(17900);
    autoTask().setActionTimeout(-5);
    ASSERT_TRUE(startsWithin(70));
    ASSERT_TRUE(game.waitUntil([] { return MapManager::mMapId == 1007; }));
    game.tap("btnActivity");
    EXPECT_TRUE(autoTask().doingTaskId) << "looking at a window isn't taking over";
    game.wait(15);
    EXPECT_FALSE(UIManager::isShow("StoryTaskNpcUI")) << "whoever he was led to waits until the window is closed";
    game.tap("activity1001__cjBtn");
    // Closing the window lets the talk come up, and by then the automatic play has ended.
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("西岐任务：驱赶城外的野兽"); }, 20));
    EXPECT_FALSE(autoTask().doingTaskId);
}

TEST_F(JourneyIdle, WaitsForAnOpenWindowAndStopsAtATouchOnTheMap) {
    player.enterAtTask(17033);
    UIManager::showUI("TaskUI");
    // Without a window the start comes within 70 seconds, as the first test shows, so 70 seconds
    // without one means that the window holds it back.
    EXPECT_FALSE(startsWithin(70));
    UIManager::closeUI("TaskUI");
    game.wait(8);  // what is new has waited, too, and comes first
    autoTask().setActionTimeout(-5);
    ASSERT_TRUE(startsWithin(1));
    game.wait(0.5);
    game.touch({500, 300});
    game.wait(0.2);
    EXPECT_FALSE(autoTask().doingTaskId);
}

TEST_F(JourneyIdle, BuysOnceAndBringsTheItem) {
    constexpr int kFetch = 30003, kPotion = 301;
    player.enterAtTask(17033);
    server::Player& me = game.server.player();
    // Takes away all the potions he has, so the errand can't be met from the bag and one has to be
    // bought.
    server::pay(me, server::Goods::item(kPotion, server::countOf(me.role, kPotion)));
    server::tasks::accept(me, *server::tasks::planOf(kFetch), server::tasks::Arrival::Resumed);
    game.wait(8);  // for the last new function, whose icon flies to its place
    autoTask().setAutoTask(kFetch);
    // The last tap of the test. Buying and handing in must follow without the player.
    game.tap("homeTask30003");
    EXPECT_TRUE(game.waitFor("gmItemBtn"));
    EXPECT_TRUE(game.waitUntil([] { return !StoryTaskData::holds(kFetch); }, 40));
    // Zero shows that no more was bought than was handed in. A second purchase would leave one
    // over.
    EXPECT_EQ(server::countOf(me.role, kPotion), 0);
}

}  // namespace
}  // namespace vuro
