/*
 * Plays the guild's shared fights against a test server: the boss, the challenge levels, the
 * gauntlet and the team fight. A test typically sets might, starts a fight by a button or a server
 * call, lets fightOn() finish it, and then compares the window's text with the server's own
 * records. Where teammates matter they are Peer objects, which have to send by hand the replies
 * these tests need from them. Time limits and midnight are reached by moving the clock.
 */
#include "model/guild/GuildBoss.h"

#include "features/guild/GuildFights.h"
#include "model/guild/GuildChallenge.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Items.h"
#include "server/features/team/Teams.h"
#include "server/features/world/Inhabitants.h"
#include "ui/page/BasePage.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Runs two fights in a row. The first fells the boss with great might, the second is weak enough
// to leave it time to rage, and between them only an elder may bring the boss back.
TEST(GuildBoss, AFightEntersTheRankingAndAnOfficerSummonsTheSecondBoss) {
    GuildFights game;
    game.openCard(g_Faction_Boss);
    EXPECT_EQ(game.textOf("txtFight"), "挑战(2/2)");
    EXPECT_TRUE(GuildBoss::IsCanFight());
    game.shot("guild-boss");
    // Read before the fight, since the verdict is worked out from the life the boss had then. The
    // division drops the fraction: 2 of 3 left gives 66%.
    const int64_t life = *GuildBoss::state().hp, most = *GuildBoss::state().maxhp;
    game.click("btnRank");
    EXPECT_EQ(game.textOf("txtMyRank"), "未上榜");
    UIManager::closeUI("FactionBossRank");

    game.might = 1'000'000;
    game.click("btnFight");
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    // The boss is taken to be the last fighter in the list. Its life must match what the window
    // showed.
    const int64_t lifeInFight = server::fightOf(game.server.player())->battle().fighters.back().life();
    EXPECT_EQ(lifeInFight, life);
    game.fightOn();
    EXPECT_EQ(game.textOf("txtVerdict"), valueToString("削去BOSS ", 100 * life / most, "%的生命，BOSS倒下了！"));
    game.shot("guild-boss-felled");
    game.click("btnOk");
    game.click("btnClose");
    EXPECT_TRUE(UIManager::isShow("FactionFunction")) << "the fight took the way back";
    game.open("FactionBoss");
    EXPECT_EQ(game.textOf("txtFight"), "追击(1/2)");
    EXPECT_FALSE(game.sees("barHp") || game.sees("btnReset") || GuildBoss::IsCanFight());
    EXPECT_GT(Guild::GetMyContri(), 0);
    game.click("btnRank");
    EXPECT_EQ(game.textOf("txtMyRank"), "1");
    EXPECT_EQ(game.textOf("txtMyHurt"), valueToString(lifeInFight)) << "as the blows showed it";
    game.shot("guild-boss-ranking");
    UIManager::closeUI("FactionBossRank");

    game.ask("c2s_fb_reset");
    // Still one of two, so the request of a plain member changed nothing. The post is then set
    // directly on the server's member record and the same request works.
    EXPECT_EQ(game.textOf("txtTime"), "1/2");
    game.guild().member(game.role().charid)->post = GuildPosts::kElder;
    game.ask("c2s_fb_reset");
    EXPECT_EQ(game.textOf("txtTime"), "2/2");
    // The boss is back, but the member's own fights are not refilled: one of two is left.
    EXPECT_EQ(game.textOf("txtFight"), "挑战(1/2)");

    game.might = 3000;
    game.click("btnFight");
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    // Fetched while the fight runs, because after fightOn() the player is no longer in one.
    const auto fight = server::fightOf(game.server.player());
    // A copy, so it keeps the values from the start, while furious below refers to the same
    // fighter, found by its index, after the fight.
    const server::battle::Fighter calm = fight->battle().fighters.back();
    game.fightOn();
    const server::battle::Fighter& furious = *fight->battle().find(calm.index);
    const int64_t gained = furious.maxLife() - calm.maxLife();
    EXPECT_GT(gained, 0);
    game.shot("guild-boss-verdict");
    game.click("btnOk");
    game.open("FactionBoss");
    game.click("btnRank");
    // Life gained in the rage has to be beaten down as well. With 1000 at the start, 200 gained
    // and 700 left, the score must be at least 1000 + 200 - 700 = 500.
    EXPECT_GE(std::stoll(game.textOf("txtMyHurt")), calm.life() + gained - furious.life()) << "rage heals no score";
    UIManager::closeUI("FactionBossRank");

    game.ask("c2s_faction_quit");
    EXPECT_FALSE(UIManager::isShow("FactionBoss") || GuildBoss::IsCanFight() || GuildChallenge::checkRedCircle());
}

// The member is expelled in the middle of the fight, so the way back to the map must not reopen
// the boss window, and the server has no guild left to credit.
TEST(GuildBoss, AMemberWhoseGuildIsGoneAfterHisFightFindsNoWindowOfIt) {
    GuildFights game(Game::Options{});
    game.open("FactionBoss");
    game.click("btnFight");
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    server::expel(game.server, game.guild(), game.role().charid);
    NetSend(C2S_QUIT_FIGHT, Value::table());
    game.awaitMap();
    EXPECT_FALSE(UIManager::isShow("FactionBoss"));
    EXPECT_TRUE(server::earnForGuild(game.server.player(), 30, 30).isEmpty()) << "for his verdicts";
}

TEST(GuildBoss, PollsWhileItCannotBeFoughtAndRefusesWithoutFightsLeft) {
    GuildFights game(Game::Options{});
    game.open("FactionBoss");
    game.sayJson("S32", R"({"10": 0, "11": 2})");
    game.wait(6);
    game.sayJson("S32", R"({"10": 0})");
    game.click("btnFight");
    game.wait(6);
    // The counts are unsigned, so a sum of zero means neither was sent. Twelve seconds have passed
    // since the first record but only six since the second, and the click on the fight button was
    // refused without asking the server.
    EXPECT_EQ(game.sent("c2s_fb_hp") + game.sent("c2s_fb_fight"), 0u);
    game.wait(5);
    // About eleven seconds after the second record exactly one question about the boss's life has
    // gone out.
    EXPECT_EQ(game.sent("c2s_fb_hp"), 1u);

    game.click("btnRank");
    // The list starts with a null, so the position is also the rank: the player's row stands at 2
    // with a score of 7, and the two texts joined read "27".
    game.sayJson("S33", valueToString(R"([null, {"1": 1, "5": 9}, {"1": )", game.role().charid, R"(, "5": 7}])"));
    EXPECT_EQ(game.textOf("txtMyRank") + game.textOf("txtMyHurt"), "27");
    // A row without a player and with a zero score counts as no ranking at all.
    game.sayJson("S33", R"([{"5": 0}])");
    EXPECT_TRUE(game.sees("PanelNoData"));
}

TEST(GuildChallenge, ALevelIsPassedRankedAndItsPrizeClaimedOnce) {
    GuildFights game;
    game.role().job = 3;
    // The guild keeps its own copy of the job, so both are changed to agree.
    game.guild().member(game.role().charid)->job = 3;
    EXPECT_TRUE(game.waitUntil([&] { return game.hasDot("btnFaction"); }));
    game.openCard(g_Faction_Challenge);
    game.shot("guild-challenge");
    // Level 2 is asked for before level 1 is beaten, and the server must start no fight.
    game.ask("BPTZ_C2S_3", Value::table({{"guan", 2}}));
    EXPECT_FALSE(server::isFighting(game.server.player()));

    game.might = 100'000;
    game.confirm("PanelListItem_1__btnChallengeUI");
    game.fightOn();
    EXPECT_TRUE(game.sees("PanelListItem_2__btnChallengeUI"));
    EXPECT_EQ(server::countOf(game.role(), 5001), 1);
    EXPECT_TRUE(GuildChallenge::levels().front().isDone());

    UIManager::callUIFunction("FactionChallengeRank", "showRank", 1);
    game.click("ButtonTab2");
    EXPECT_EQ(game.server.received(C2S_RANKING_GET).back()["type"], 32012);
    EXPECT_EQ(game.textOf("ownPass__txtName"), game.role().name);
    EXPECT_TRUE(game.hasDot("btnPrise"));
    game.shot("guild-challenge-ranking");
    // The window asked for type 32012, so a list of another type arriving late must not replace
    // the one on show with an empty one.
    game.server.player().send(S2C_RANKING_INFO, Value::table({{"type", 32011}}));
    game.settle();
    EXPECT_FALSE(game.sees("LabelEmpty"));

    game.click("btnPrise");
    game.shot("guild-challenge-prizes");
    const int64_t money = game.role().coinsOf(g_COINS_MONEY);
    game.click("unit1__btnGetPrise");
    // Asks past the button for the prize just taken and for one of level 15, which is not reached.
    // The money may grow by 200 once and no more.
    for (const auto& [level, prize] : {std::pair(1, 1), {15, 6}})
        game.ask("BPTZ_C2S_4", Value::table({{"guan", level}, {"index", prize}}));
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), money + 200);
    // A claimed prize moves to the end of the list.
    EXPECT_EQ(GuildChallenge::prizes().back().taskId, 1);
    UIManager::closeUI("FactionChallengePrise");

    // Watching the recorded fight puts the client into a fight, which must close the challenge
    // window.
    game.click("ownPass__btnViewCombat");
    EXPECT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    EXPECT_FALSE(UIManager::isShow("FactionChallengeUI"));
}

TEST(GuildChallenge, ProgressMakesPrizesClaimableAndALateListReopensNothing) {
    GuildGame game;
    game.say("BPTZ_S2C_2",
             *parseJson(R"({"1": {"1": {"1": 2, "4": 10}, "2": {"1": 0, "4": 20}, "3": {"1": 0, "4": 30}}})"));
    EXPECT_FALSE(GuildChallenge::checkRedCircle());
    // Progress of 25 reaches the second prize's 20 but not the third's 30.
    game.say("BPTZ_S2C_3", Value::table({{"1", 25}}));
    std::vector<int> order;
    // Packs number and status into one value: 21 is prize 2 ready to claim, 30 is prize 3 not
    // reached, 12 is prize 1 already taken. That is also the order expected, with the claimable
    // first and the claimed last.
    for (const auto& prize : GuildChallenge::prizes()) order.push_back(prize.taskId * 10 + prize.status);
    EXPECT_THAT(order, ElementsAre(21, 30, 12));
    EXPECT_TRUE(game.hasDot("btnFaction"));

    const Value levels = *parseJson(R"({"10": {}, "2": {"1": 1}, "1": {"1": 2}})");
    game.open("FactionChallengeUI");
    UIManager::closeUI("FactionChallengeUI");
    // Answers the request made by open(), whose window has been closed since, so nothing may
    // appear. The same list sent once more does show the window.
    game.say("BPTZ_S2C_1", levels);
    EXPECT_FALSE(UIManager::isShow("FactionChallengeUI"));
    game.say("BPTZ_S2C_1", levels);
    EXPECT_TRUE(game.sees("PanelListItem_10__LabelNotOpen"));
}

TEST(GuildGauntlet, PointsClearAStageWhoseRewardComesOnce) {
    GuildFights game;
    game.might = 100'000;
    game.openCard(g_Faction_ChuangGuan);
    // The client must have arrived and be watching the map before the steward can talk to him.
    ASSERT_TRUE(game.waitUntil([&] { return game.role().place.mapId == 2001 && game.server.player().watching; }));
    game.server.world.talkedTo(game.server.player(), server::npcOid(200117));
    ASSERT_TRUE(game.isTold("齐心协力排行"));
    game.wait(1);
    game.shot("guild-steward");
    BasePage::CloseAll();
    game.ask("c2s_npc_guild_gauntlet", Value::table({{"oid", server::npcOid(200117)}}));
    ASSERT_TRUE(game.waitFor("pointBtn"));
    game.wait(1);
    // Two wins by one player clear the stage, as one win by a team of two does further down.
    for (int wins = 0; wins < 2; ++wins) {
        // The id has bit 42 set and then the map number times 1000 plus the guard's place, so this
        // is guard 0 of map 2203.
        game.server.world.attacked(game.server.player(), (int64_t{1} << 42) + 2203'000);
        game.fightOn();
    }
    const auto guards = [] {
        return std::ranges::count_if(ObjectMng::allObjects(),
                                     [](const auto& one) { return one->mShowName == "守关甲士"; });
    };
    EXPECT_TRUE(game.waitUntil([&] { return guards() == 2; })) << "the beaten one is gone";
    EXPECT_EQ(game.textOf("levelTxt"), "1/3");
    game.shot("guild-gauntlet-result");
    game.click("rewardBtn");
    // The second click must send nothing, which the count of received requests shows.
    game.click("rewardBtn");
    EXPECT_EQ(server::countOf(game.role(), 5001), 2);
    EXPECT_THAT(game.server.receivedScripts("c2s_faction_cg_rwd"), testing::SizeIs(1)) << "the button is off";
    game.click("fightBtn");
    // The next stage brings a full set of three guards again.
    EXPECT_TRUE(game.waitUntil([&] { return guards() == 3; }));
    EXPECT_EQ(server::timesDone(game.role(), 1013), 1);
    EXPECT_EQ(server::livenessOf(game.role()), 10);
    game.click("pointBtn");
    EXPECT_EQ(game.textOf("allPointTxt"), "0/150");
    game.click("rankBtn");
    game.wait(1);
    game.shot("guild-gauntlet");
    game.touch(Hands::findOnScreen("rankLayer")->worldBox().center());
    EXPECT_TRUE(game.sees("infoLayer"));
    // A touch beside the details closes them.
    game.touch({900, 200});
    EXPECT_FALSE(game.sees("infoLayer"));
    game.ask("c2s_instance_leave");
    EXPECT_TRUE(game.waitUntil([] { return !UIManager::isShow("PointStaticsUI"); }));
}

// The player is held in a fight while his mate clears the stage, so the reward window has to wait
// until he is out.
TEST(GuildGauntlet, WhoStillFightsHearsOfAClearedStageAfterwards) {
    constexpr int64_t kGuard = (int64_t{1} << 42) + 2203'000;
    GuildFights game(Game::Options{});
    Peer mate(game.server, "叶小满");
    game.takeIn(mate);
    mate.role().state<server::battle::AutoFight>().on = true;
    game.might = 100'000;
    server::Player& other = game.server.player("叶小满");
    for (server::Player* player : {&game.server.player(), &other})
        game.server.world.transfer(*player, *server::entranceOf(2203));
    game.wait(2);
    game.server.world.attacked(game.server.player(), kGuard);
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    for (int wins = 0; wins < 2; ++wins) {
        game.server.world.attacked(other, kGuard + 1);
        ASSERT_TRUE(game.waitUntil([&] { return server::fightOf(other)->battle().isOver(); }, 90));
        // A peer draws nothing, so it reports the round as drawn itself; the finished fight waits
        // for that before the next attack.
        mate.send(C2S_FDRAWDONE, Value::table({{"DrawdoneID", server::fightOf(other)->battle().round}}));
    }
    game.wait(1);
    EXPECT_FALSE(UIManager::isShow("PointRewardUI"));
    game.fightOn();
    EXPECT_TRUE(UIManager::isShow("PointRewardUI"));

    // Lands one second past midnight: at 23:00 that is 3600 + 1 seconds. The unclaimed reward is
    // then in the mailbox.
    game.skip(double(server::nextMidnight()) - Clock::wall() + 1);
    EXPECT_THAT(toJson(game.role().states.saved()["mailbox"]), HasSubstr("闯关奖励")) << "he hasn't fetched it";
    // Losing the guild also takes him out of the gauntlet, back to the start place.
    server::expel(game.server, game.guild(), game.role().charid);
    EXPECT_TRUE(game.waitUntil([] { return !UIManager::isShow("PointRewardUI"); }));
    EXPECT_EQ(game.role().place.mapId, server::kStartPlace.mapId);
}

TEST(GuildGauntlet, ATeamGoesInTogetherAndWhoHasScoredAndLeftGetsThePrizeByMail) {
    constexpr int64_t kGuard = (int64_t{1} << 42) + 2203'000;
    GuildFights game(Game::Options{});
    // A deque does not move its earlier elements when it grows, so references to the first mate
    // stay valid.
    std::deque<Peer> mates;
    for (const char* name : {"叶小满", "方采薇"}) {
        Peer& mate = mates.emplace_back(game.server, name);
        game.takeIn(mate);
        game.teamUpWith(mate);
        mate.role().state<server::battle::AutoFight>().on = true;
    }
    game.might = 100'000;
    mates[1].role().level = 40;  // too low
    server::enterGauntlet(game.server.player());
    game.wait(1);
    EXPECT_EQ(mates[1].role().place.mapId, server::kStartPlace.mapId);
    // Without this report from the peer the server would not know that he has arrived.
    mates[0].send(C2S_CHANGEMAP_OK);
    game.server.world.attacked(game.server.player(), kGuard);
    EXPECT_TRUE(isFighting(game.server.player("叶小满")));
    // He drops out during the fight and still scores: the stage counts as cleared with the points
    // of both.
    mates[0].disconnect();
    game.fightOn();
    EXPECT_EQ(game.textOf("levelTxt"), "1/3") << "both have scored";
    // Lets the grace time for a lost connection run out, so he is gone when the next stage starts
    // and the day ends.
    game.skip(server::World::kGraceSeconds);
    game.click("fightBtn");
    game.skip(double(server::nextMidnight()) - Clock::wall() + 1);
    mates[0].enter();
    EXPECT_THAT(toJson(mates[0].role().states.saved()["mailbox"]), HasSubstr("闯关奖励"));
}

// Only the leader asks to leave, yet the mate is moved to map 2001 too and still follows him.
// Neither took the reward, so both must find it in the mail.
TEST(GuildGauntlet, ATeamLeavesTogetherAndGetsWhatItHasNotFetchedByMail) {
    GuildFights game(Game::Options{});
    Peer mate(game.server, "叶小满");
    game.takeIn(mate);
    game.teamUpWith(mate);
    mate.role().state<server::battle::AutoFight>().on = true;
    game.might = 100'000;
    server::enterGauntlet(game.server.player());
    game.wait(1);
    mate.send(C2S_CHANGEMAP_OK);
    game.server.world.attacked(game.server.player(), (int64_t{1} << 42) + 2203'000);
    game.fightOn();
    EXPECT_EQ(game.textOf("levelTxt"), "1/3");
    game.ask("c2s_instance_leave");
    ASSERT_TRUE(game.waitUntil([&] { return mate.role().place.mapId == 2001; }));
    mate.send(C2S_CHANGEMAP_OK);
    EXPECT_TRUE(followsLeader(game.server.player("叶小满")));
    for (const server::Role* role : {&game.role(), &mate.role()})
        EXPECT_THAT(toJson(role->states.saved()["mailbox"]), HasSubstr("闯关奖励")) << role->name;
}

// The ranking window is empty before the fight and shows the player's name and a time in seconds
// after it. The mate must get the result exactly once.
TEST(GuildCoop, AWonFightIsRankedByItsTimeAndPaysTheWholeTeam) {
    GuildFights game(Game::Options{});
    Peer mate(game.server, "叶小满");
    game.takeIn(mate);
    game.teamUpWith(mate);
    mate.role().state<server::battle::AutoFight>().on = true;
    server::showCoopRanking(game.server.player());
    ASSERT_TRUE(game.waitFor("m_txt_1"));
    EXPECT_EQ(game.textOf("m_txt_1"), "未上榜");
    UIManager::closeUI("QiXinXieLiRankUI");
    game.might = 100'000;
    server::startCoop(game.server.player());
    game.fightOn();
    EXPECT_EQ(game.textOf("m_txt_2"), game.role().name);
    EXPECT_THAT(game.textOf("m_txt_4"), HasSubstr("秒"));
    EXPECT_THAT(mate.receivedScripts("s2cDungeonResult"), testing::SizeIs(1));
}

}  // namespace
}  // namespace vuro
