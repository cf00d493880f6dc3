/*
 * Plays errands from start to reward against a test server: a test calls startErrand, the client
 * fights, and the question after a win decides whether the run goes on. The helpers belong in that
 * order, since fight() waits for a fight to open and close and answer() expects its question on
 * screen. Counts, coins and messages then show what a run brought.
 */
#include "server/features/activities/Errands.h"

#include "core/state/FightState.h"
#include "features/activities/ActivityGame.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/features/Questions.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/rewards/Claims.h"
#include "server/features/tasks/Tasks.h"

namespace vuro {
namespace {

class Errands : public testing::Test {
protected:
    // Waits for the fight to open, so it may be called right after the step that causes it. A
    // failed ASSERT here leaves just this helper, and the test body goes on.
    void fight(bool win) {
        ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
        NetSend(win ? CS2_AUTO_FIGHT : C2S_QUIT_FIGHT, Value::table());
        ASSERT_TRUE(game.waitUntil([] { return !fightState().inFight; }, 200));
        game.wait(1);
    }
    void answer(std::string_view question, bool yes) {
        ASSERT_TRUE(game.isTold(question));
        game.click(yes ? "btn_sure" : "btn_cancel");
    }
    int done(int id) { return server::timesDone(game.role(), id); }

    ActivityGame game{60};
};

TEST_F(Errands, ARunOfSeveralStagesIsPaidAfterTheLastAndKeepsItsPlace) {
    const int64_t silver = game.role().coinsOf(g_COINS_MONEY);
    server::startErrand(game.server.player(), server::kOtherRealm);
    fight(true);
    answer("已过第1关，共3关", false);
    // A whole day passes between the first stage and the second, so the kept stage must outlast
    // the change of day.
    Clock::setWall(Clock::wall() + 24 * 3600);
    server::startErrand(game.server.player(), server::kOtherRealm);
    // Quitting the second stage must not cost the first: the next win is announced as 2 of 3, not
    // 1 of 3.
    fight(false);
    server::startErrand(game.server.player(), server::kOtherRealm);
    fight(true);
    // Two of three stages are won by now, yet nothing is counted or paid before the third.
    EXPECT_EQ(done(server::kOtherRealm), 0);
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), silver);
    answer("已过第2关，共3关", true);
    fight(true);
    EXPECT_EQ(done(server::kOtherRealm), 1);
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), silver + 240'000);
    server::startErrand(game.server.player(), server::kOtherRealm);
    EXPECT_TRUE(game.isTold("今天的次数已经用完了"));
}

TEST_F(Errands, AFollowerKeepsTheStagesThatHeHasFoughtAndReadsWhyHeIsNotPaid) {
    Peer mate(game.server, "叶小满");
    mate.enter();
    NetSendScript("c2s_invite_join_team", Value::table({{"char_id", mate.role().charid}}));
    game.wait(0.5);
    mate.script("c2s_team_invite_reply", Value::table({{"char_id", game.role().charid}, {"ok", 1}}));
    // The test sends no moves for the mate, so his auto fight goes on before the first fight.
    mate.role().state<server::battle::AutoFight>().on = true;
    server::Player& follower = game.server.player("叶小满");
    server::startErrand(follower, server::kOtherRealm);
    EXPECT_FALSE(isFighting(follower)) << "his leader begins";

    server::startErrand(game.server.player(), server::kOtherRealm);
    fight(true);
    answer("已过第1关，共3关", false);
    server::startErrand(game.server.player(), server::kTownErrands);
    fight(true);
    EXPECT_EQ(mate.receivedScripts("s2cDungeonResult").back()["verdict"], "战斗胜利，你只是随队相助，没有奖励");
    mate.script("c2s_team_quit");
    // Out of the team he may begin himself. Monster 10017 shows that the stage won beside his
    // leader counts for him too.
    server::startErrand(follower, server::kOtherRealm);
    const auto fight = fightOf(follower);
    ASSERT_TRUE(fight);
    EXPECT_TRUE(std::ranges::count(fight->battle().fighters, 10017, &server::battle::Fighter::monsterId))
        << "the second stage";
}

TEST_F(Errands, NewsWaitsUntilOneFightsNoFurtherStage) {
    server::startErrand(game.server.player(), server::kOtherRealm);
    server::inform(game.server.player(), "联赛结束");
    fight(true);
    // Going on keeps the news back through the second fight; refusing the third stage releases it.
    answer("已过第1关，共3关", true);
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    EXPECT_FALSE(game.seesText("联赛结束"));
    fight(true);
    answer("已过第2关，共3关", false);
    EXPECT_TRUE(game.isTold("联赛结束"));
}

TEST_F(Errands, ThoseOfTheTownCountAsTasks) {
    int tasks = 0, fights = 0;
    game.server.service<server::Story>().handedIn.connect([&](server::Player&, int) { ++tasks; });
    game.server.service<server::Story>().taskFightWon.connect([&](server::Player&) { ++fights; });
    // Both errands are won once, and the expected pair of ones means that just one of them raises
    // the two signals.
    for (const int id : {server::kOutlawHunt, server::kTownErrands}) {
        server::startErrand(game.server.player(), id);
        fight(true);
        game.click("btn_cancel");
    }
    EXPECT_EQ(std::pair(tasks, fights), std::pair(1, 1));
}

TEST_F(Errands, TheNextRunIsOfferedWithAllThatTheLastBrought) {
    game.server.service<server::HubRecords>().announced = true;  // the event that the word belongs to
    server::startErrand(game.server.player(), server::kOutlawHunt);
    fight(true);
    // Agreeing starts the next fight without another startErrand. With 9 runs left after the first
    // and 8 after the second, the day allows ten.
    answer("24000银两、字帖·传×1，今天还剩9次", true);
    fight(true);
    EXPECT_EQ(done(server::kOutlawHunt), 2);
    answer("今天还剩8次", false);
    EXPECT_FALSE(game.waitUntil([] { return fightState().inFight; }, 2));
}

TEST_F(Errands, ATickHoldsForThatActivityAlsoAfterFightsByHand) {
    server::startErrand(game.server.player(), server::kOutlawHunt);
    fight(true);
    ASSERT_TRUE(game.isTold("今天还剩9次"));
    game.click("gouBtn");
    game.click("btn_sure");
    fight(true);
    EXPECT_TRUE(game.seesText("获得")) << "what the run has brought";
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    // Auto fight is cancelled in the third run, and a further fight must still open unasked after
    // it.
    game.tap("btnCancelAuto");
    fight(true);
    EXPECT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    EXPECT_EQ(done(server::kOutlawHunt), 3);
}

}  // namespace
}  // namespace vuro
