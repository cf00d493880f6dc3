#include <gmock/gmock.h>

#include "config/combat/ExpConf.h"
#include "network/Protocol.h"
#include "server/features/Friends.h"
#include "server/features/Pets.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fight.h"
#include "server/features/contests/Contests.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Cards.h"
#include "server/features/tasks/Records.h"
#include "server/features/team/Roster.h"
#include "server/features/world/Pastimes.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using testing::ElementsAre, testing::SizeIs;

constexpr int kHunt = 1014, kGuildErrand = 1016, kTreasureMap = 5100, kDragon = 10020;

// A strong leader, and a weak role who follows him.
class Spoils : public testing::Test {
protected:
    Spoils() {
        stopClocksAtNoon();
        server.options.inhabited = true;
        server.options.startLevel = 80;
        anna.enter();
        server.options.startLevel = 20;
        bert.enter();
        joinTeam(foundTeam(leader(), {}), follower());
    }

    Player& leader() { return server.player("anna"); }
    Player& follower() { return server.player("bert"); }
    static int64_t silverOf(Peer& peer) { return peer.role().coinsOf(g_COINS_MONEY); }
    void setState(std::string_view name, const Value& state) {
        leader().role.states.restore(leader().role.states.saved().set(name, state));
    }

    void playRound() {
        for (auto& one : const_cast<std::deque<battle::Fighter>&>(fightOf(leader())->battle().fighters))
            one.attributes[Attr::HP] = one.side == 0 ? one.maxLife() : 1;
        for (Peer* peer : {&anna, &bert}) peer->send(C2S_HEARBEAT);
        Clock::advance(31);
        server.settle();
    }

    // At the first blow.
    void win() {
        ASSERT_TRUE(isFighting(leader()));
        while (isFighting(leader())) playRound();
    }

    void fillBag() {
        constexpr int kArmour = 101200;
        while (grant(leader(), Goods::item(kArmour))) {
        }
    }
    // In mails that the role has not opened.
    static int mailed(Peer& peer) {
        int items = 0;
        for (const auto& [index, letter] : peer.role().states.saved()["mailbox"]["letters"].entries())
            items += int(letter["mail"]["goods"]["items"].length());
        return items;
    }

    static std::vector<std::string> mailsTo(Peer& peer, std::string_view title) {
        std::vector<std::string> mails;
        for (const auto& [index, letter] : peer.role().states.saved()["mailbox"]["letters"].entries())
            if (letter["mail"]["title"] == title) mails.push_back(letter["mail"]["content"].toText());
        return mails;
    }

    void digUpGuard() {
        constexpr int kDigsBefore = 3;
        setState("digging", Value::table({{"digs", kDigsBefore}}));
        grant(leader(), Goods::item(kTreasureMap));
        const auto maps =
            anna.role().state<Belongings>().where([](const ItemRecord& item) { return item.id == kTreasureMap; });
        anna.send(C2S_ITEM_USE, Value::table({{"oid", maps.front().oid}, {"count", 1}}));
    }

    void fightDragon() { ASSERT_TRUE(fightMonsters(leader(), {kDragon})); }
    void giveUp() {
        for (Peer* peer : {&anna, &bert}) peer->send(C2S_QUIT_FIGHT);
    }

    TestServer server;
    Peer anna{server, "anna"}, bert{server, "bert"};
};

TEST_F(Spoils, WhatCostsOnlyTheLeaderPaysOnlyHim) {
    const auto wakeGuard = [&] { digUpGuard(); };
    const auto fightStage = [&] { anna.script("missionFight", Value::table({{"chap", 1}, {"id", 0}})); };
    const auto runGuildErrand = [&] {
        admit(server, *guildsOf(server, anna.role().serverid).front(), memberFor(anna.role()));
        startGuildErrand(leader());
    };
    const int64_t before = silverOf(bert);
    for (const std::function<void()>& begin : {std::function<void()>(wakeGuard), {fightStage}, {runGuildErrand}}) {
        const int64_t own = silverOf(anna);
        begin();
        win();
        EXPECT_GT(silverOf(anna), own);
        EXPECT_EQ(silverOf(bert), before);
        EXPECT_EQ(bert.role().exp, 0);
    }
}

TEST_F(Spoils, WhoQuitsTheGameAtTheLastBlowHasUsedATry) {
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));
    admit(server, *guildsOf(server, anna.role().serverid).front(), memberFor(anna.role()));
    for (const auto& [begin, activity] : {std::pair(&huntDemon, kHunt), std::pair(&startGuildErrand, kGuildErrand)}) {
        const int64_t silver = silverOf(anna);
        begin(leader());
        while (!fightOf(leader())->battle().isOver()) playRound();
        anna.send(C2S_QUIT);
        EXPECT_GT(silverOf(anna), silver);
        EXPECT_EQ(timesDone(anna.role(), activity), 1);
        anna.enter();
    }
}

// The bag is filled in the midst of the fight, if there is one.
TEST_F(Spoils, WhatFindsNoRoomInTheBagComesByMail) {
    constexpr int64_t kRichCart = 900'000'000'005;
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"an errand",
         [&] {
             countActivity(leader(), kOutlawHunt, 2);
             startErrand(leader(), kOutlawHunt);
         }},
        {"a treasure's guard", [&] { digUpGuard(); }},
        {"a robbed cart",
         [&] {
             anna.script("c2s_getConvoyList");
             anna.script("c2s_robConvoy", Value::table({{"charid", kRichCart}}));
         }},
        {"the arena's daily prize", [&] {
             fillBag();
             setState("arena", Value::table({{"rank", 1}, {"foughtToday", true}}));
             anna.send(C2S_PKRANKING_GET_INFO);
         }}};
    for (const auto& [what, begin] : cases) {
        const int64_t silver = silverOf(anna);
        const int letters = mailed(anna);
        begin();
        fillBag();
        while (isFighting(leader())) playRound();
        EXPECT_GT(silverOf(anna), silver) << what;
        EXPECT_GT(mailed(anna), letters) << what;
        anna.role().state<Belongings>().items.clear();
    }
    EXPECT_EQ(timesDone(anna.role(), kOutlawHunt), 3);
}

TEST_F(Spoils, WhoQuitsTheGameInAFightHasFoughtIt) {
    const auto savedOf = [&](std::string_view state) { return anna.role().states.saved()[state]; };
    const auto quitAfter = [&](const std::function<void()>& begin, bool wins) {
        begin();
        ASSERT_TRUE(isFighting(leader()));
        while (wins && !fightOf(leader())->battle().isOver()) playRound();
        anna.send(C2S_QUIT);
        anna.enter();
    };
    quitAfter([&] { anna.script("c2s_pkranking_fight", Value::table({{"rank", 70}})); }, true);
    EXPECT_EQ(savedOf("arena")["rank"], 70);

    setState("innerDemons", Value::table({{"day", today()}}));
    quitAfter([&] { fightInnerDemon(leader()); }, true);
    EXPECT_EQ(savedOf("innerDemons")["stage"], 2);
    EXPECT_GT(anna.role().exp, 0);

    anna.script("ZYTZ_join", Value::table({{"p1", 1}}));
    quitAfter([&] { fightSchoolChallenge(leader()); }, false);
    EXPECT_FALSE(savedOf("tasks")["held"].has("30031"));
}

TEST_F(Spoils, AnOldWeeksSchoolChallengeLeavesTheNewOneOpen) {
    anna.script("ZYTZ_join", Value::table({{"p1", 1}}));
    Clock::setWall(Clock::wall() + 7 * 24 * 3600);
    fightSchoolChallenge(leader());
    win();
    anna.forget();
    anna.script("ZYTZ_join", Value::table({{"p1", 1}}));
    EXPECT_TRUE(anna.role().states.saved()["tasks"]["held"].has("30031"));
}

TEST_F(Spoils, ASchoolChallengeThatRaisesTheLevelNamesWhatItHasPaid) {
    anna.script("ZYTZ_join", Value::table({{"p1", 1}}));
    anna.role().exp = expConf::barOf(80) - 1;
    const int64_t share = tasks::rewardOf(anna.role(), *tasks::planOf(30031)).exp;
    fightSchoolChallenge(leader());
    win();
    EXPECT_EQ(anna.role().level, 81);
    EXPECT_EQ(anna.receivedScripts("s2cDungeonResult").back()["exp"], share);
}

TEST_F(Spoils, ACardAddsToEachFightsExperience) {
    extendCard(leader(), CardKind::Year);
    const int64_t share = rewardForRuns(anna.role(), kOutlawHunt, 1).exp;
    startErrand(leader(), kOutlawHunt);
    win();
    EXPECT_EQ(anna.role().exp, share + share / 10);
}

TEST_F(Spoils, ANewcomerWhomHisLeaderTakesAlongForNothingReadsSoFirstAndMakesItNoHarder) {
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));
    const auto toldTo = [&](Peer& peer, const std::function<void()>& begin) {
        peer.forget();
        begin();
        std::string all;
        for (const Value& notice : peer.received(S2C_SYSTEM_MSG_ME)) all += notice["data"].toText();
        return all;
    };
    const auto runGauntlet = [&] { startErrand(leader(), kGeneralsGauntlet); };
    const auto lifeOfFoes = [&] {
        runGauntlet();
        int64_t life = 0;
        for (const battle::Fighter& one : fightOf(leader())->battle().fighters) life += one.side * one.maxLife();
        giveUp();
        return life;
    };
    bert.role().level = 19;
    EXPECT_EQ(toldTo(anna, runGauntlet), "bert未满35级，拿不到斩将曜穹的奖励");
    giveUp();
    EXPECT_EQ(toldTo(anna, runGauntlet), "") << "once is enough";
    giveUp();
    EXPECT_EQ(toldTo(bert, [&] { huntDemon(leader()); }), "你未满20级，拿不到降妖除魔的奖励");
    giveUp();

    EXPECT_EQ(toldTo(bert, [&] { startErrand(leader(), kOutlawHunt); }), "你只是随队相助，拿不到惩凶除恶的奖励");
    giveUp();

    const int64_t withHim = lifeOfFoes();
    bert.role().level = 35;
    EXPECT_GT(lifeOfFoes(), withHim);
    countActivity(follower(), kSwordArray);
    EXPECT_EQ(toldTo(bert, [&] { startErrand(leader(), kSwordArray); }), "你今天的次数已用完，拿不到诛仙剑阵的奖励");
    giveUp();
    bert.role().level = 24;
    EXPECT_EQ(toldTo(bert, [&] { enterAcademy(leader()); }), "你未满25级，拿不到问道书院的奖励");
    leaveTeam(follower());
    EXPECT_EQ(lifeOfFoes(), withHim);
}

TEST_F(Spoils, WhoDoesNotComeBackAfterAFightReadsInAMailWhatItHasPaid) {
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));
    huntDemon(leader());
    while (!fightOf(leader())->battle().isOver()) playRound();
    bert.disconnect();
    anna.send(C2S_FDRAWDONE, Value::table({{"DrawdoneID", fightOf(leader())->battle().round}}));
    Clock::advance(10);
    server.settle();
    ASSERT_FALSE(isFighting(leader()));
    const auto stayAway = [&](Peer& peer) {
        peer.disconnect();
        server.settle();
        Clock::advance(31);
        server.settle();
        peer.forget();
        peer.enter();
        return mailsTo(peer, "降妖除魔");
    };
    for (Peer* peer : {&anna, &bert}) EXPECT_THAT(stayAway(*peer), ElementsAre(testing::HasSubstr("银两")));

    huntDemon(leader());
    win();
    Clock::advance(10);
    anna.send(C2S_HEARBEAT);
    EXPECT_THAT(stayAway(anna), SizeIs(1)) << "she has read it, though she hasn't said whether to go on";

    joinTeam(foundTeam(leader(), {}), follower());
    huntDemon(leader());
    while (!fightOf(leader())->battle().isOver()) playRound();
    bert.disconnect();
    follower().connectionLostAt -= 31;
    server.settle();
    ASSERT_TRUE(isFighting(leader())) << "she still sees the last round";
    EXPECT_THAT(mailsTo(bert, "战斗结果"), ElementsAre(testing::HasSubstr("银两")));
}

TEST_F(Spoils, AFullBarTakesNoMoreButHisPetLearnsOn) {
    anna.role().level = kTopLevel;
    anna.role().exp = expConf::barOf(kTopLevel);
    const Pet before = *fightingPetOf(anna.role());
    fightDragon();
    win();
    for (const Value& notice : anna.received(S2C_SYSTEM_MSG_ME))
        EXPECT_EQ(notice["data"].toText().find("经验"), std::string::npos) << notice["data"].toText();
    EXPECT_GT(fightingPetOf(anna.role())->exp, before.exp);
    EXPECT_EQ(tasks::rewardOf(anna.role(), *tasks::planOf(30001)).exp, 0);
    grant(leader(), Goods::item(6018));
    lightLamp(leader());
    EXPECT_THAT(anna.receivedScripts("S56"), SizeIs(0)) << "it would take the incense for nothing";
}

TEST_F(Spoils, SweepsThatFillTheBarTellWhatEachHasPaid) {
    constexpr int kStage = 100004;
    anna.role().level = kTopLevel;
    anna.role().energy = 14;  // for two
    anna.role().exp = expConf::barOf(kTopLevel) - 1;
    setState("campaign", Value::table({{"stars", Value().set(std::to_string(kStage), 3)}}));
    anna.script("missionSweep", Value::table({{"id", kStage}, {"times", 10}}));
    ASSERT_THAT(anna.receivedScripts("s2c_sweep_result"), SizeIs(1));
    const Value told = anna.receivedScripts("s2c_sweep_result")[0];
    EXPECT_EQ(std::pair(told["1"]["exp"].toInt(), told["2"]["exp"].toInt()), std::pair(1, 0));
    EXPECT_TRUE(told["3"].isNothing());
    EXPECT_EQ(anna.role().energy, 4);
}

TEST_F(Spoils, AHuntPaysEachByHisOwnLevelAndDay) {
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));  // or he is asked first
    const int64_t share = expConf::barOf(20) * 3 / 100;
    const auto fondness = [](Peer& one, Peer& other) -> int& {
        return one.role().state<FriendBook>().friends[other.role().charid].degree;
    };
    fondness(anna, bert) = fondness(bert, anna) = 0;
    bert.script("c2s_lockDoubleExpPoints", Value::table({{"op", 1}}));
    huntDemon(leader());
    win();
    EXPECT_EQ(anna.role().exp, expConf::barOf(80) * 3 / 100);
    EXPECT_EQ(bert.role().exp, share);
    ASSERT_THAT(bert.receivedScripts("s2cDungeonResult"), SizeIs(1));
    EXPECT_EQ(bert.receivedScripts("s2cDungeonResult")[0]["exp"], share);

    countActivity(follower(), kHunt, timesLeft(bert.role(), kHunt));
    huntDemon(leader());
    win();
    EXPECT_EQ(bert.role().exp, share);
    EXPECT_EQ(timesDone(anna.role(), kHunt), 2);
    EXPECT_EQ(fondness(anna, bert), 2);
    EXPECT_EQ(fondness(bert, anna), 2) << "though he has only helped";
}

TEST_F(Spoils, WhoFollowsAHuntUsesHisDoublePointsUnaskedUnlessHeHasFrozenThem) {
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));
    bert.role().level = 80;
    const int64_t share = expConf::barOf(80) * 3 / 100;
    const auto hunt = [&] {
        const int64_t before = bert.role().exp;
        bert.forget();
        huntDemon(leader());
        win();
        EXPECT_THAT(bert.receivedScripts("Confirm_Ui"), SizeIs(0)) << "a quick leader leaves him no time for it";
        return bert.role().exp - before;
    };
    const auto isTold = [&](std::string_view part) {
        return std::ranges::any_of(bert.received(S2C_SYSTEM_MSG_ME), [part](const Value& notice) {
            return notice["data"].toText().find(part) != std::string::npos;
        });
    };
    EXPECT_EQ(hunt(), 2 * share);
    EXPECT_TRUE(isTold("已自动领取双倍点数"));
    EXPECT_EQ(anna.role().exp, share) << "who has kept hers";
    bert.script("c2s_lockDoubleExpPoints", Value::table({{"op", 1}}));
    EXPECT_EQ(hunt(), share);

    bert.script("c2s_lockDoubleExpPoints", Value::table({{"op", 0}}));
    for (int doubled = 1; doubled < 14; ++doubled) {
        EXPECT_EQ(hunt(), 2 * share);
        EXPECT_FALSE(isTold("双倍点数")) << "once is enough";
    }
    EXPECT_EQ(hunt(), 2 * share);
    EXPECT_TRUE(isTold("双倍点数已用完"));
    EXPECT_EQ(hunt(), share);
    EXPECT_FALSE(isTold("双倍点数"));

    bert.script("c2s_lockDoubleExpPoints", Value::table({{"op", 1}}));
    Clock::setWall(Clock::wall() + 24 * 3600);
    setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));
    EXPECT_EQ(hunt(), share) << "what he has frozen stays so";
}

TEST_F(Spoils, FightsWithoutEndPayATenthInTheEnd) {
    int64_t before = silverOf(bert);
    fightDragon();
    win();
    const int64_t silver = silverOf(bert) - before, exp = bert.role().exp;
    EXPECT_EQ(exp, expConf::barOf(20) / 100);
    for (int fights = 1; fights < 30; ++fights) fightDragon(), giveUp();
    fightDragon();
    win();
    EXPECT_EQ(silverOf(bert), before + silver + silver / 10);
    EXPECT_EQ(bert.role().exp, exp + exp / 10);
    Clock::setWall(Clock::wall() + 24 * 3600);
    before = silverOf(bert);
    fightDragon();
    win();
    EXPECT_EQ(silverOf(bert), before + silver);

    const Goods first = rewardForRuns(anna.role(), kStarFiends, 1);
    countActivity(leader(), kStarFiends, 10);
    const Goods late = rewardForRuns(anna.role(), kStarFiends, 1);
    EXPECT_EQ(late.exp, first.exp / 10);
    EXPECT_EQ(late.coins.at(g_COINS_MONEY), first.coins.at(g_COINS_MONEY) / 10);
}

}  // namespace
}  // namespace vuro::server
