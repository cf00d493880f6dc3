/*
 * Follows carts over the convoy map: escorting one, being robbed, robbing others, and what the map
 * and its log show. The first tests let the server run the whole trip and move time on by sleeps,
 * in which robbers turn up and questions open that must be answered before the trip goes on. The
 * later ones silence the server's list and send carts of their own making, so that ages, routes
 * and robberies are exact. Fights cut across all this, and pages and news have to give way to them
 * and come back afterwards.
 */
#include "features/convoy/Convoy.h"

#include "ContestGame.h"
#include "core/func/Times.h"
#include "engine/widget/Widget.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/Lifecycle.h"
#include "server/features/activities/Errands.h"
#include "support/Peer.h"

namespace vuro {
namespace {

constexpr int kPhantomHunt = 1009;

// A cart that set out age seconds ago on a trip of the given length. It has the difference left:
// cart(100, 200) arrives in 100 seconds, and cart(200, 100) has been there for 100.
Value cart(int64_t age, int64_t seconds, int route = 3) {
    const int64_t begin = Func::getCurServerTime() - age;
    return Value::table({{"name", "路人"},
                         {"level", 9},
                         {"quality", 1},
                         {"body", 1},
                         {"pathid", route},
                         {"begintime", begin},
                         {"endtime", begin + seconds}});
}

// The server's answer to the list request is replaced by nothing, so the map shows only what a
// test sends. This must happen before the page opens and asks.
void openEmptyMap(ContestGame& game) {
    game.server.replaceScript("c2s_getConvoyList", [](server::Player&, const Value&) {});
    UIManager::showUI("EscortUI");
}

TEST(Convoy, ACartCrossesTheMapAndItsRobberyEntersTheLog) {
    ContestGame game(true);
    game.choose(140071, "护送生辰纲");
    game.tap("logBtn");
    EXPECT_TRUE(game.hears("无日志"));
    game.tap("escortBtn");
    const int64_t gold = game.role().coinsOf(g_COINS_COIN);
    game.tap("robBtn3");
    ASSERT_TRUE(game.hears("是否花费30元宝护送高级生辰纲？"));
    game.wait(2);
    game.shot("contests/convoyPrice");
    // Backing out of the question costs nothing; the 30 are taken only after the second one is
    // confirmed.
    game.tap("btn_cancel");
    game.tap("escortBtn");
    game.tap("robBtn3");
    ASSERT_TRUE(game.waitFor("btn_sure"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold);
    game.tap("btn_sure");
    ASSERT_TRUE(game.hears("秒后到达"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold - 30);
    EXPECT_EQ(game.textOf("escortCountTxt"), "护送剩余次数:2");
    EXPECT_TRUE(Convoy::checkMeIsEcorting());
    const std::string own = valueToString("cart", game.role().charid);
    const Vec2 start = Hands::findOnScreen(own)->position();

    // Each round is ten seconds of sleep and 1.1 of waiting, so four take about 44 and bring the
    // first robber.
    for (int i = 0; i < 4; ++i) game.suspend(10);
    game.tap("btn_cancel");  // his party guards it
    EXPECT_TRUE(game.hears("正在抢夺你的生辰纲"));
    ASSERT_TRUE(game.waitUntil([] { return Convoy::getInstance().isShowRedNote; }));
    // The cart has moved on from where it stood at the start.
    EXPECT_NE(Hands::findOnScreen(own)->position(), start);
    game.shot("contests/convoy");
    game.tap("logBtn");
    EXPECT_TRUE(game.hears("生辰纲"));
    game.shot("contests/convoyLog");
    UIManager::closeUI("EscortLogUI");

    const int64_t money = game.role().coinsOf(g_COINS_MONEY);
    for (int i = 0; i < 6; ++i) game.suspend(10);
    game.tap("btn_sure");  // he meets the next ones himself
    ASSERT_TRUE(game.waitUntil(Fights::isShown, 15));
    // The request reaches the server while the player is already in a fight. It is not lost
    // without a word: he is told after the fight that he came too late.
    NetSendScript("c2s_robConvoy", Value::table({{"charid", 900'000'000'005}}));  // tapped at the same moment
    game.fight(false);                                                            // they are the first side
    EXPECT_TRUE(game.hears("刚才没来得及抢夺别人的生辰纲"));
    game.tap("btn_cancel");
    for (int i = 0; i < 7; ++i) game.suspend(10);
    ASSERT_TRUE(game.hears("生辰纲已送达"));
    game.shot("contests/convoyPrize");
    game.tap("btn_sure");
    EXPECT_FALSE(game.sees(own));
    EXPECT_FALSE(Convoy::checkMeIsEcorting());
    EXPECT_GE(game.role().coinsOf(g_COINS_MONEY), money + 570'000);

    game.tap("logBtn");
    game.tap("log_1__recordBtn");
    ASSERT_TRUE(game.waitUntil([] { return combat().videoPlay; }));
    EXPECT_FALSE(UIManager::isShow("EscortLogUI")) << "it lies over the fight";
    // Once the recording ends, the log that had made room for it must open again by itself.
    EndFightNow();
    EXPECT_TRUE(game.waitFor("log_1__recordBtn")) << "there are more to watch";
}

TEST(Convoy, WhoFightsWhileHisCartArrivesHearsOfItAfterTheVerdict) {
    ContestGame game;
    game.choose(140071, "护送生辰纲");
    game.tap("escortBtn");
    game.tap("robBtn1");
    ASSERT_TRUE(game.hears("秒后到达"));
    // Two robbers come on the way, after about 44 and another 78 seconds. Both questions are
    // answered with no, so the fight that follows isn't about the cart.
    for (const int rests : {4, 7}) {
        for (int i = 0; i < rests; ++i) game.suspend(10);
        game.tap("btn_cancel");  // his party guards it
        game.wait(1);
    }
    server::startErrand(game.player(), kPhantomHunt);
    ASSERT_TRUE(game.waitUntil(Fights::isShown, 15));
    for (const auto& one : server::fightOf(game.player())->battle().fighters) {  // nobody falls before
        auto& numbers = const_cast<server::battle::Fighter&>(one).attributes;
        // With this much health the fight outlasts the sleeps below, during which the cart
        // arrives.
        numbers[server::Attr::HP] = numbers[server::Attr::MHP] = 1'000'000'000;
    }
    for (int i = 0; i < 7; ++i) game.suspend(10);
    // Lets the fight be won now, by setting the numbers anew.
    game.fight();
    ASSERT_TRUE(game.hears("战斗胜利"));
    game.wait(2);
    EXPECT_TRUE(game.seesText("战斗胜利"));
    // The news is held back while the verdict is open, and comes when that is closed.
    EXPECT_FALSE(game.seesText("生辰纲已送达"));
    game.tap("btnOk");
    EXPECT_TRUE(game.hears("生辰纲已送达，获得"));
}

TEST(Convoy, AFriendWhoRobsTheCartTakesItsOwnersDecision) {
    ContestGame game;
    Peer other(game.server, "路人甲");
    other.enter();
    game.choose(140071, "护送生辰纲");
    game.tap("escortBtn");
    game.tap("robBtn1");
    for (int i = 0; i < 4; ++i) game.suspend(10);
    ASSERT_TRUE(game.hears("是否亲自迎战？"));
    other.script("c2s_robConvoy", Value::table({{"charid", game.role().charid}}));
    // The question has lost its point once another robs the cart, so it must close within a second
    // and make way for the offer to watch.
    EXPECT_TRUE(game.waitUntil([&] { return !game.seesText("是否亲自迎战？"); }, 1));
    EXPECT_TRUE(game.hears("是否前往观战？", 1));
}

TEST(Convoy, AnotherCartIsRobbed) {
    ContestGame game(true);
    game.choose(140071, "护送生辰纲");
    game.tap("cart900000000005");
    game.frames(2);
    // Where several carts overlap, the tap opens a list to choose from instead of the cart itself;
    // the two frames give it time to appear.
    if (game.sees("player_1")) game.tap("player_1__touchLayer");
    ASSERT_TRUE(game.waitFor("robBtn"));
    EXPECT_THAT(game.textOf("descTxt"), testing::HasSubstr("x"));
    const int64_t money = game.role().coinsOf(g_COINS_MONEY);
    game.tap("robBtn");
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    // The page must step aside by itself when the robbery begins.
    EXPECT_FALSE(UIManager::isShow("EscortUI")) << "the map lies over the fight";
    game.wait(1);
    game.shot("contests/robbery");
    game.fight();
    EXPECT_TRUE(game.hears("的生辰纲成功"));
    EXPECT_TRUE(game.hears("抢夺剩余次数:4"));
    EXPECT_GE(game.role().coinsOf(g_COINS_MONEY), money + 15'000);
}

TEST(Convoy, ThirtyCartsAreShownAndNoneThatHasArrived) {
    ContestGame game;
    openEmptyMap(game);
    const int64_t me = game.role().charid;
    // The first four must not be shown: a trip without length, one that is over, a route 99, and
    // one robbed twice. The player's own cart stays in spite of two robberies.
    Value carts = Value::table({{"7001", cart(0, 0)},
                                {"7002", cart(200, 100)},
                                {"7003", cart(100, 200, 99)},
                                {"7004", cart(100, 200).set("rob", 2)},
                                {valueToString(me), cart(1, 200).set("rob", 2)}});
    // Forty more, of which the first twenty have 180 seconds left and the others 100. Only thirty
    // fit, and those sooner to arrive, such as 8020 and 8039, are among them.
    for (int id = 8000; id < 8040; ++id) carts.set(valueToString(id), cart(id < 8020 ? 20 : 100, 200));
    game.say("s2c_convoyInfo", carts);
    EXPECT_EQ(Hands::findOnScreen("playerLayer")->childCount(), 30u);
    for (const int64_t id : {me, int64_t{8020}, int64_t{8039}}) EXPECT_TRUE(game.sees(valueToString("cart", id))) << id;
    for (const int id : {7001, 7002, 7003, 7004}) EXPECT_FALSE(game.sees(valueToString("cart", id))) << id;
    game.say("s2c_delConvoy", Value::table({{"charid", 8020}}));
    EXPECT_FALSE(game.sees("cart8020"));

    // The wall clock goes back an hour, but the own cart's countdown may only lose the time
    // waited: 199 - 3 = 196.
    Clock::setWall(Clock::wall() - 3600);
    game.wait(3);
    // No cart has this id, so nothing is to be removed.
    game.say("s2c_delConvoy", Value::table({{"charid", 1234567}}));
    EXPECT_NEAR(std::stoi(game.textOf("escortTimeTxt")), 196, 1);
}

TEST(Convoy, OverlappingCartsAreChosenFromAndARepeatedRecordAddsNoLog) {
    ContestGame game;
    openEmptyMap(game);
    const std::string me = valueToString(game.role().charid);
    // Two robberies are recorded in the cart itself, at 10 and 20.
    const Value own = cart(50, 900).set("rob1time", 10).set("rob1msg", "一").set("rob2time", 20).set("rob2msg", "二");
    game.say("s2c_convoyInfo",
             Value::table({{me, own}, {"7001", cart(5, 900)}, {"7002", cart(800, 900).set("state", 5)}}));
    game.tap("cart7002");
    EXPECT_TRUE(game.hears("系统保护中..."));
    const auto pick = [&](std::string_view row) {
        // Fired at the widget directly, so it doesn't matter which of the overlapping carts lies
        // on top.
        dynamic_cast<Widget&>(*Hands::findOnScreen("cart" + me)).fire(TouchPhase::Ended);
        game.tap(row);
    };
    pick("player_2__touchLayer");
    EXPECT_TRUE(game.hears("护送中..."));
    pick("player_1__touchLayer");
    EXPECT_TRUE(game.hears("秒后可以抢夺"));

    Convoy& convoy = Convoy::getInstance();
    // Two robberies give three entries, with the latest first: its time is 21, one after that of
    // the second robbery.
    ASSERT_EQ(convoy.logData.size(), 3u);
    EXPECT_EQ(convoy.logData[0].time, 21);
    convoy.isShowRedNote = false;
    // The same cart sent again must neither repeat its entries nor light the red note.
    game.say("s2c_convoyInfo", Value::table({{me, own}}));
    EXPECT_EQ(convoy.logData.size(), 3u);
    EXPECT_FALSE(convoy.isShowRedNote);

    const auto replays = [&] {
        return std::ranges::count_if(convoy.logData, [](const ConvoyLogEntry& entry) { return entry.video > 0; });
    };
    EXPECT_EQ(replays(), 2);
    // A cart without robberies means a new trip. The old entries may stay, but their recordings
    // can't be played any more.
    game.say("s2c_convoyInfo", Value::table({{me, cart(0, 900)}}));
    EXPECT_EQ(replays(), 0) << "they would play those of the new trip";
}

}  // namespace
}  // namespace vuro
