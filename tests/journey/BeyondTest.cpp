// The errands beside the story and after it.

#include "config/combat/ExpConf.h"
#include "journey/Traveller.h"
#include "model/tasks/StoryTaskData.h"
#include "server/features/WallTime.h"
#include "server/features/events/Events.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

// Starts each test with a new role at level 60 that holds no story task, so errands are what is
// left to do.
class JourneyBeyond : public testing::Test {
protected:
    // The base Traveller switches timed events on when it is built, so they are switched off here,
    // after that and before the role enters.
    JourneyBeyond() {
        game.server.options.startLevel = 60;
        game.server.service<server::TimedEvents>().running = false;  // they bring tasks of their own
        player.enterAsNewRole();
    }

    // Call it while no task is held: otherwise playUntil finds its condition met at once and
    // returns before the offer has been taken.
    void takeOffer(int taskId) {
        game.tap("homeNoTask");
        game.tap(valueToString("task", taskId, "__btnGo"));
        player.playUntil([] { return !StoryTaskData::task().empty(); });
    }
    server::tasks::Ledger& ledger() { return player.role().state<server::tasks::Ledger>(); }

    Traveller player;
    // Refers into player, so it has to be declared after it.
    OnlineGame& game = player.game;
};

TEST_F(JourneyBeyond, TheArmysErrandsAreDoneOnce) {
    takeOffer(30010);
    // Counted after the errand is taken, so the difference is what came in from then on.
    const int64_t before = server::countOf(player.role(), 303);
    player.playUntil([&] { return ledger().armyDutyDone; });
    EXPECT_EQ(server::countOf(player.role(), 303), before + 2);
    EXPECT_THAT(server::tasks::offersFor(game.server.player()), testing::ElementsAre(30000));
}

TEST_F(JourneyBeyond, TheErrandsThatTheTrialDoesNotHaveCanBeDone) {
    ledger().day = server::today();
    // Starting at 6 leaves twelve errands to play until 18.
    ledger().errandsToday = 6;
    takeOffer(30000);
    player.playUntil([&] { return ledger().errandsToday == 18; });
}

TEST_F(JourneyBeyond, TheDaysFirstTwentyErrandsPayATenthOfALevelEach) {
    ledger().day = server::today();
    ledger().errandsToday = 18;
    takeOffer(30000);
    player.playUntil([&] { return ledger().errandsToday == 20; });
    const int64_t bar = expConf::barOf(60);
    // Two errands, from 18 to 20, pay a tenth of the bar each. With a bar of 1000 that is 200, and
    // the errand after them adds a hundredth, which makes 210.
    EXPECT_EQ(std::pair(player.role().level, player.role().exp), std::pair(60, bar / 5));

    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("今日已经做满20次"); }));
    // The 21st errand is not held until the question is confirmed.
    EXPECT_TRUE(ledger().held.empty());
    game.tap("btn_sure");
    player.playUntil([&] { return ledger().errandsToday == 21; });
    EXPECT_EQ(player.role().exp, bar / 5 + bar / 100);

    UIManager::closeUI("NpcTalkUI");
    game.tap("btnTask");
    game.tap("tabHeld");
    game.tap("btnGiveUp");
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("成功放弃[[西岐山]战斗]任务"); }));
    // Giving up must clear both the server's ledger and the client's own list.
    EXPECT_TRUE(ledger().held.empty() && StoryTaskData::task().empty());
}

}  // namespace
}  // namespace vuro
