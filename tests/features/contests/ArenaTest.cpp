/*
 * Plays the arena, the list of assistants and the random match against a server within the test. A
 * ContestGame taps through the client where pages matter, while a Peer sends bare requests where
 * only the server's count of tries does. What follows is read from the screen, the client's
 * singletons and the server's role. Steps build on one another, since ranks, tries and the clock
 * carry over within a test.
 */
#include "ContestGame.h"
#include "core/func/Times.h"
#include "features/arena/HuoLiPKData.h"
#include "features/lineup/Assistants.h"
#include "model/pets/StarGeneralData.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/activities/Calendar.h"
#include "server/features/contests/Rivals.h"
#include "server/features/contests/Squads.h"
#include "support/Peer.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

TEST(Arena, AChallengeMovesTheRankAndPaysForTheRecord) {
    ContestGame game(true);
    game.tap("btnPvp");
    ASSERT_TRUE(game.hears("我的排名：100"));
    const int64_t pet = squadOf(game.role(), server::Contest::Arena).pet;
    game.tap("lineUpBtn");
    // The pet tapped is the one already in the squad, so the tap takes it out and 0 is saved.
    game.tap(valueToString("pet", pet));
    game.tap("btnZhenFa");
    EXPECT_TRUE(game.hears("竞技场玩法不能设置阵法"));
    game.tap("saveBtn");
    // Opened and saved again without a change, the page neither asks for the line-up nor sends it:
    // the server still counts one request of either kind.
    game.tap("lineUpBtn");
    game.tap("saveBtn");
    EXPECT_EQ(game.server.received(C2S_PKRANKING_GET_LINEUP).size(), 1u);
    EXPECT_EQ(game.server.received(C2S_PKRANKING_SET_LINEUP).size(), 1u);
    EXPECT_EQ(squadOf(game.role(), server::Contest::Arena).pet, 0);

    const int64_t gold = game.role().coinsOf(g_COINS_COIN);
    game.tap("opponent1__chanllengeBtn");
    game.fight();
    EXPECT_TRUE(game.hears("战胜" + server::Rival{170}.name()));
    game.tap("btnOk");  // the verdict leads back to the arena
    ASSERT_TRUE(game.waitFor("upTxt"));
    game.wait(0.5);
    game.shot("contests/record");
    // From rank 100 to 70 are 30 places, and 60 coins are paid for them.
    EXPECT_EQ(game.textOf("upTxt"), "30");
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold + 60);
    game.tap("okBtn");
    EXPECT_TRUE(game.hears("我的排名：70"));
    EXPECT_EQ(game.textOf("timesTxt"), "剩余挑战次数：4");
    EXPECT_EQ(server::timesDone(game.role(), 1005), 1);
    game.shot("contests/arena");

    NetSendScript("c2s_pkranking_fight", Value::table({{"rank", 1}}));
    EXPECT_TRUE(game.hears("对手的排名已经变化"));
}

TEST(Arena, TriesThatWereBoughtOutlastTheDay) {
    TestServer server({.startLevel = 60});
    Peer peer(server, "路人甲");
    peer.enter();
    peer.role().vip = 10;
    peer.role().coins[g_COINS_COIN] = 50;
    // A challenge costs a try even when the fight is quit at once. The latest reply counts, as
    // earlier ones stay in the list.
    const auto triesLeftAfter = [&](int fights) {
        for (; fights > 0; --fights) {
            peer.script("c2s_pkranking_fight", Value::table({{"rank", 99}}));
            peer.send(C2S_QUIT_FIGHT);
        }
        peer.send(C2S_PKRANKING_GET_INFO);
        return peer.received(S2C_PKRANKING_TIMES).back()["1"].toInt();
    };
    const auto sleep = [] { Clock::setWall(Clock::wall() + 24 * 3600); };
    EXPECT_EQ(triesLeftAfter(3), 2);
    peer.script("vipBuyPVPtimes");
    // Two tries were left, five are bought and one is used: 2 + 5 - 1 = 6. Next day five free ones
    // join the five bought, seven fights leave 3, and these make 8 a day later.
    EXPECT_EQ(triesLeftAfter(1), 6);
    sleep();
    EXPECT_EQ(triesLeftAfter(7), 3) << "five free ones, and five that were bought";
    sleep();
    EXPECT_EQ(triesLeftAfter(0), 8);
}

TEST(Arena, ALineUpShowsWhoHasTakenThePlaceOfAPetThatLeftWhileItWasEdited) {
    ContestGame game;
    const int64_t fighting = server::fightingPetOf(game.role())->oid;
    server::grantPet(game.player(), 102, 50);
    const int64_t chosen = server::petsOf(game.role()).back().oid;
    const auto open = [&] {
        BasePage::CloseAll();
        game.tap("btnPvp");
        game.tap("lineUpBtn");
        game.wait(0.6);
    };
    open();
    game.tap(valueToString("pet", chosen));
    // The choice hasn't been saved when the pet is released, so the reopened page must drop it and
    // mark the fighting pet.
    NetSendScript("c2s_pet_release", Value::table({{"oid", chosen}}));
    game.wait(0.6);
    open();
    EXPECT_TRUE(Hands::findOnScreen(valueToString("pet", fighting))->find("imgFight")->isVisible());
}

TEST(Assistants, AreListedByHowLongTheyStay) {
    Game game;
    const auto rows = StarGeneralConf::data();
    const int64_t now = Func::getCurServerTime();
    // 216'000 seconds are two and a half days, listed as three. Only four of these six terms are
    // listed.
    const std::pair<int64_t, int> terms[] = {{now + 216'000, 0}, {now - 10, 0}, {0, 1}, {now + 50, 2}, {-1, 0}, {0, 0}};
    for (size_t i = 0; i < std::size(terms); ++i) {
        StarGeneralData::getInstance().modifyData(Value::table(
            {{"index", rows[i].id}, {"oid", i + 1}, {"endtime", terms[i].first}, {"free_type", terms[i].second}}));
    }
    std::vector<std::string> listed;
    for (const Assistant& assistant : listAssistants(0, false)) listed.push_back(assistant.term);
    EXPECT_THAT(listed, testing::ElementsAre("永 久", "永久免费", "本周免费", "3天"));
}

TEST(RandomMatch, CountsDownThroughASleepAndAnswersItsCallbackOnce) {
    ContestGame game;
    HuoLiPKData& arena = HuoLiPKData::getInstance();
    arena.addHuoLiEvent(Value::table({{"flag", 1}, {"end", Func::getCurServerTime() + 100}}));
    EXPECT_EQ(arena.data.leftTime, 99);
    game.suspend(10);
    // The jump takes ten seconds and the wait after it one tick: 99 - 10 - 1 = 88.
    EXPECT_EQ(arena.data.leftTime, 88);
    arena.addHuoLiEvent(Value::table({{"flag", 1}, {"end", 5}}));
    EXPECT_EQ(arena.data.leftTime, 0);

    int calls = 0;
    arena.sendPKRandomInfo([&] { ++calls; });
    // Two replies answer one request: the callback runs for the first only, but the score follows
    // the second.
    for (const int score : {7, 8})
        game.say("s2cPKRandomInfo", Value::table({{"me", Value::table({{"score", score}})}}));
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(arena.data.jiFen, 8);
}

}  // namespace
}  // namespace vuro
