/*
 * Covers the mines in three ways: through the window with a real server, through hand-made
 * messages with the server's answer silenced, and through bare requests to the server. An
 * exploration is started, runs for three hours of wall time and is then collected, so the tests
 * move the clock rather than wait.
 */
#include "core/func/Times.h"
#include "features/activities/ActivityGame.h"
#include "features/mines/Mines.h"
#include "support/Noon.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {
namespace {

// Needs the income panel on screen with an ItemGrid as its first child.
int64_t shownAmount() {
    return static_cast<ItemGrid*>(Hands::findOnScreen("PanalIcon")->children().at(0))->count.toInt64();
}

TEST(Mines, AreSentExploringAndCollected) {
    ActivityGame game(30, {.draw = true});
    EXPECT_TRUE(game.hasDot("iconBtn59"));
    game.click("iconBtn59");
    EXPECT_EQ(game.textOf("txtMine4"), "角色50级解锁");
    game.click("btnMine1");
    EXPECT_TRUE(game.textOf("txtMine1").starts_with("3时"));
    game.click("ImageMine1");
    EXPECT_TRUE(game.isTold("才能完成探索。"));
    game.click("txtLevel");
    game.shot("activities/mines");
    game.click("btnAllStart");
    EXPECT_FALSE(game.sees("PanelExpTips"));
    game.click("btnClose");
    EXPECT_FALSE(game.hasDot("iconBtn59"));
    game.click("iconBtn59");

    game.shiftWall(-4 * 3600);
    EXPECT_EQ(game.textOf("txtMine1"), "2时59分") << "no longer than a whole exploration";
    // Less than the four hours taken back, yet the explorations are over: setting the clock back
    // shortened the wait itself, not just the text.
    game.shiftWall(3 * 3600 + 5);
    game.click("btnMine2");
    EXPECT_EQ(shownAmount(), 1);
    game.click("btnGet");
    game.click("btnAllCollect");
    // One from mine 2 and two from collecting the rest make the 3 coins checked below.
    EXPECT_EQ(shownAmount(), 2);
    game.shot("activities/mine_income");
    game.click("PanalIcon");
    EXPECT_TRUE(UIManager::isShow("ItemBaseTips"));
    game.close("ItemBaseTips");
    game.click("btnGet");
    EXPECT_TRUE(game.isTold("交来3000银两")) << "the sum of two mines";
    EXPECT_EQ(game.role().coinsOf(g_COINS_BIND_COIN), 3);
    EXPECT_EQ(game.textOf("RatebarInfo") + game.textOf("txtMine3"), "30/100开始探索");
}

TEST(Mines, AMissedEndIsAskedAboutOnceAndTheLateStateRedrawsTheAmount) {
    ActivityGame game;
    // The request goes unanswered, so the client's state changes just by what the test says.
    game.server.replaceScript("SQKD_C2S_1", [](auto&&...) {});
    const Value exploring = Value::table({{"1", 1}, {"2", 2}, {"3", Func::getCurServerTime() + 3}});
    game.say("SQKD_S2C_1",
             Value::table({{"1", 12}, {"3", Value::table({{"1", exploring}, {"2", Value::table({{"2", 2}})}})}}));
    game.open("MiningInfoUI");
    EXPECT_EQ(game.textOf("txtIncome"), "0");
    const size_t asked = game.sent("SQKD_C2S_1");
    // Ten seconds asleep pass the end that was three seconds off.
    game.suspend(10);
    game.wait(2);
    EXPECT_EQ(game.sent("SQKD_C2S_1"), asked + 1);
    game.click("btnMine2");
    EXPECT_TRUE(game.isTold("矿洞信息异常，暂时不可领取此矿洞收益。"));
    game.click("btnMine1");
    EXPECT_EQ(shownAmount(), 0);
    // Names mine 1 alone: its amount becomes the 12 sent earlier, and mine 2 keeps its state.
    game.sayJson("SQKD_S2C_2", R"({"3": {"1": {"2": 3}}})");
    EXPECT_EQ(shownAmount(), 12);
    EXPECT_EQ(Mines::mine(2).mineState, Mines::State::Exploring);
}

TEST(MinesServer, OnlyAnOpenMineThatHasFinishedPaysAndOnlyOnce) {
    stopClocksAtNoon();
    TestServer server({.startLevel = 16});
    Peer peer(server, "路人甲");
    peer.enter();
    const auto send = [&](int code, int mine) {
        peer.script("SQKD_C2S_1", Value::table({{"code", code}, {"dong_id", mine}}));
    };
    // Code 2 starts a mine and code 3 collects it; collecting at once must pay nothing, nor may
    // mines 0 and 99.
    for (const int mine : {0, 1, 2, 99}) send(2, mine), send(3, mine);
    EXPECT_EQ(peer.role().coinsOf(g_COINS_BIND_COIN), 0);
    Clock::setWall(Clock::wall() + 3 * 3600);
    for (const int mine : {0, 1, 1, 2, 99}) send(3, mine);
    EXPECT_EQ(peer.role().coinsOf(g_COINS_BIND_COIN), 1);
}

}  // namespace
}  // namespace vuro
