#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/constants/Battle.h"
#include "core/constants/BattleKeys.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/items/Items.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using battle::Fight;
using battle::Fighter;
using testing::IsEmpty;
using testing::SizeIs;
using Phase = Fight::Phase;

constexpr int kBoar = 10001, kPotion = 301;

Fighter sturdy() {
    Fighter boar = monster(kBoar);
    boar.attributes[Attr::HP] = boar.attributes[Attr::MHP] = 100'000;
    return boar;
}

class Fights : public testing::Test {
protected:
    Fights() {
        stopClocksAtNoon();
        anna.enter();
        bert.enter();
    }

    Player& player() { return server.player("anna"); }
    Fighter alone(std::string_view name = "anna") { return partyOf(server.player(name)).front(); }
    void start(std::vector<Fighter> own, std::vector<Fighter> foes, Goods reward = {}) {
        anna.forget();
        fight = startFight(server, {.sides = {own, foes},
                                    .seed = 1,
                                    .rewards = {{anna.role().charid, reward}},
                                    .ended = [this](const auto& how) { outcomes.push_back(how); }});
    }
    static void command(Peer& peer, int fighter, int code, Value p1 = {}, Value p2 = {}) {
        peer.send(C2S_FIGHTCMD, Value::table({{"fighter_index", fighter}, {"cmd_code", code}, {"p1", p1}, {"p2", p2}}));
    }
    static void confirm(Peer& peer) {
        peer.send(C2S_FDRAWDONE, Value::table({{"DrawdoneID", peer.received(S2C_FIGHT_RESULT).back()[g_RR_DID]}}));
    }
    void repeatToTheEnd(int code, int target = 0) {
        while (fight->phase() == Phase::Commanding) command(anna, 1, code, target), confirm(anna);
    }
    void wait(double seconds) {
        for (; seconds > 0; --seconds) {
            Clock::advance(1);
            for (Peer* peer : {&anna, &bert}) {
                if (peer->isConnected() && peer != frozen) peer->send(C2S_HEARBEAT);
            }
            server.settle();
        }
    }
    static std::string lastNotice(Peer& peer) { return peer.received(S2C_SYSTEM_MSG_ME).back()["data"].toText(); }
    static Value about(Peer& other) { return Value::table({{"cid", other.role().charid}}); }

    std::vector<FightOutcome> outcomes;  // a server that stops ends its fights
    TestServer server{{.startLevel = 20}};
    Peer anna{server, "anna"}, bert{server, "bert"};
    std::shared_ptr<Fight> fight;
    const Peer* frozen = nullptr;  // its link stands, but it says nothing
};

TEST_F(Fights, AWinEndsAfterItsLastRoundWasShownAndPaysOnce) {
    const int64_t money = anna.role().coinsOf(g_COINS_MONEY);
    start({alone()}, {monster(kBoar)}, Goods::coin(g_COINS_MONEY, 30) + Goods{.exp = 50});
    EXPECT_EQ(bert.received(S2C_IN_FIGHT).back()["1"], 1);
    EXPECT_FALSE(fightMonsters(player(), {kBoar}));

    command(anna, 1, E_ATTACK, 2);
    ASSERT_TRUE(fight->battle().isOver());
    EXPECT_THAT(anna.received(S2C_FIGHT_END), IsEmpty());
    confirm(anna);
    confirm(anna);
    ASSERT_THAT(outcomes, SizeIs(1));
    EXPECT_TRUE(outcomes[0].wonBy(anna.role().charid));
    EXPECT_THAT(anna.received(S2C_FIGHT_END), SizeIs(1));
    EXPECT_EQ(anna.role().coinsOf(g_COINS_MONEY), money + 30);
    EXPECT_EQ(anna.role().exp, 50);
    EXPECT_EQ(bert.received(S2C_IN_FIGHT).back()["1"], 0);

    playLastFight(player());
    std::vector<std::string> played;
    for (const auto& [position, call] : anna.received(S2C_FIGHT_VIDEO).at(0)["video"].entries()) {
        if (!call["fn"].toText().starts_with("wushuang")) played.push_back(call["fn"].toText());
    }
    EXPECT_THAT(played, testing::ElementsAre("S103", "S107", "S10", "S105", "endFight"));

    const Value won = anna.received(S2C_FIGHT_VIDEO).at(0);
    start({alone()}, {sturdy()});
    anna.send(C2S_QUIT_FIGHT);  // before the first blow
    playLastFight(player());
    EXPECT_EQ(anna.received(S2C_FIGHT_VIDEO).at(0), won);
}

TEST_F(Fights, FleeingQuittingAndLeavingTheWorldWinNothing) {
    const std::function<void()> ways[] = {[&] { repeatToTheEnd(E_ESCAPE); }, [&] { anna.send(C2S_QUIT_FIGHT); },
                                          [&] { anna.send(C2S_QUIT); }};
    for (const auto& leave : ways) {
        outcomes.clear();
        start({alone()}, {sturdy()}, {.exp = 50});
        leave();
        ASSERT_THAT(outcomes, SizeIs(1));
        EXPECT_EQ(outcomes[0].winner, 1);
        EXPECT_EQ(anna.role().exp, 0);
    }
}

TEST_F(Fights, TheLastBlowsWinNothingForWhoGivesUpBeforeTheyWereShown) {
    const auto strikeLast = [&](std::vector<Fighter> own) {
        outcomes.clear();
        start(std::move(own), {monster(kBoar)}, {.exp = 50});
        command(anna, 1, E_ATTACK, 2);
        command(anna, 1, E_ATTACK, 3);
        if (fight->has(bert.role().charid)) command(bert, 2, E_DEFENCE);
        ASSERT_TRUE(fight->battle().isOver());
    };
    strikeLast({alone()});
    anna.send(C2S_QUIT_FIGHT);
    ASSERT_THAT(outcomes, SizeIs(1));
    EXPECT_EQ(outcomes[0].winner, 1);
    EXPECT_EQ(anna.receivedScripts("S14").back()["status"], 0);

    Fighter fallen = alone("bert");
    fallen.state = battle::State::Lying;
    strikeLast({alone(), fallen});
    anna.send(C2S_QUIT_FIGHT);
    confirm(bert);
    ASSERT_THAT(outcomes, SizeIs(1));
    EXPECT_TRUE(outcomes[0].wonBy(bert.role().charid) && !outcomes[0].wonBy(anna.role().charid));
    EXPECT_EQ(anna.role().exp, 0);

    strikeLast({alone(), alone("bert")});
    confirm(anna);
    anna.send(C2S_QUIT_FIGHT);  // only the wait for the other
    EXPECT_EQ(anna.role().exp, 50);
    confirm(bert);

    strikeLast({alone()});
    anna.send(C2S_QUIT);
    EXPECT_EQ(anna.role().exp, 100) << "a lost link takes no prize";
}

TEST_F(Fights, AChainOfFightsStopsForAPlayerWhoLeaves) {
    int fought = 0;
    std::function<void(Player&, bool)> next = [&](Player& one, bool) { ++fought, fightMonsters(one, {kBoar}, next); };
    next(player(), true);
    anna.send(C2S_QUIT_FIGHT);
    EXPECT_TRUE(isFighting(player()));
    anna.send(C2S_QUIT);
    wait(60);
    EXPECT_EQ(fought, 3) << "the one that he has left counts";
}

TEST_F(Fights, OnlyLawfulCommandsForOwnFightersCount) {
    start({alone(), alone("bert")}, {sturdy()});
    const std::tuple<int, int, Value, Value> refused[] = {
        {2, E_DEFENCE, {}, {}}, {3, E_DEFENCE, {}, {}}, {-1, E_ATTACK, 3, {}},      {1, E_SPELL, 901, 3},
        {1, E_CALLUP, 5, {}},   {1, E_PROTECT, 2, {}},  {1, E_USEITEM, 3, kPotion}, {1, E_USEITEM, 3, 6148},
        {1, 64, {}, {}},        {1, -1, "x", "y"},
    };
    for (const auto& [fighter, code, p1, p2] : refused) command(anna, fighter, code, p1, p2);
    EXPECT_THAT(fight->battle().commands, IsEmpty());

    anna.send(C2S_FDRAWDONE, Value::table({{"DrawdoneID", 1}}));
    command(anna, 1, E_DEFENCE);
    EXPECT_EQ(fight->phase(), Phase::Commanding);
    command(bert, 2, E_DEFENCE);
    confirm(bert);
    EXPECT_EQ(fight->phase(), Phase::Showing) << "a round can't be confirmed before it is played";
}

TEST_F(Fights, APotionIsTakenFromTheBagWhenItIsDrunk) {
    pay(player(), Goods::item(kPotion, static_cast<int>(countOf(anna.role(), kPotion))));
    grant(player(), Goods::item(kPotion));
    Fighter wounded = alone();
    wounded.attributes[Attr::HP] = 100;
    start({wounded}, {sturdy()});
    for (int round = 0; round < 2; ++round) command(anna, 1, E_USEITEM, 1, kPotion), confirm(anna);
    EXPECT_EQ(fight->battle().find(1)->healed, 300);
    EXPECT_EQ(countOf(anna.role(), kPotion), 0);
    EXPECT_EQ(anna.received(S2C_FIGHT_RESULT).back()["1"][1]["item"]["code"], 1);
}

TEST_F(Fights, ACardDoesNotTakeTheLastPlaceFromACaughtPet) {
    constexpr int kCard = 8002;
    while (roomForPets(anna.role()) > 1) grantPet(player(), 101);
    start({alone()}, {monster(kBoar), monster(kBoar)});
    while (fight->battle().find(2)->stands()) command(anna, 1, E_CATCH, 2), confirm(anna);
    grant(player(), Goods::item(kCard));
    anna.send(C2S_ITEM_USE, Value::table({{"oid", anna.received(S2C_ITEM_INFO).back()["1"]}, {"count", 1}}));
    EXPECT_EQ(countOf(anna.role(), kCard), 1);
    repeatToTheEnd(E_ATTACK, 3);
    EXPECT_EQ(petsOf(anna.role()).back().name(), "野猪");
}

TEST_F(Fights, ACaughtPetIsKeptAndCanBeCalledInTheNextFight) {
    const size_t before = petsOf(anna.role()).size();
    start({alone()}, {monster(kBoar)});
    repeatToTheEnd(E_CATCH, 2);
    ASSERT_THAT(petsOf(anna.role()), SizeIs(before + 1));
    const Pet caught = petsOf(anna.role()).back();
    EXPECT_EQ(caught.name(), "野猪");

    start(partyOf(player()), {sturdy()});
    const Value slots = anna.received(S2C_FIGHT_SLOTS).at(0)["key"];
    const int oldPet = slots[2]["index"].toInt();
    command(anna, 1, E_CALLUP, caught.oid);
    command(anna, oldPet, E_DEFENCE);
    confirm(anna);
    const Fighter& called = *fight->battle().find(anna.received(S2C_FIGHT_SLOTS).back()["key"][2]["index"].toInt());
    EXPECT_EQ(called.oid, caught.oid);
    EXPECT_EQ(called.loc, fight->battle().find(oldPet)->loc);
    EXPECT_THAT(anna.received(S2C_FIGHT_CALLED).back()["petOids"].items(), SizeIs(2));
}

TEST_F(Fights, CatchingIsOfferedWhileAFoeStandsThatCanBeCaught) {
    constexpr int kSnowMaiden = 10017;
    const auto isOffered = [this] {
        return (anna.received(S2C_FIGHT_SLOTS).back()["key"][1]["cmdlist"].toInt() & E_FCMD_CATCH) != 0;
    };
    Fighter hero = alone(), boar = monster(kBoar), boss = monster(kSnowMaiden);
    hero.attributes[Attr::HP] = hero.attributes[Attr::MHP] = boss.attributes[Attr::HP] = boss.attributes[Attr::MHP] =
        100'000;
    boar.attributes[Attr::HP] = 1;
    start({hero}, {boar, boss});
    EXPECT_TRUE(isOffered());
    while (fight->battle().find(2)->stands()) command(anna, 1, E_ATTACK, 2), confirm(anna);
    EXPECT_FALSE(isOffered());
}

TEST_F(Fights, ABabyThatIsSetToFightCanBeCalled) {
    visitBaby(player());
    anna.role().state<Baby>().fights = true;
    start(partyOf(player()), {sturdy()});
    const Value slots = anna.received(S2C_FIGHT_SLOTS).at(0)["key"];
    command(anna, 1, E_CALLUPBABY);
    command(anna, slots[2]["index"].toInt(), E_DEFENCE);
    confirm(anna);
    const Fighter& called = *fight->battle().find(anna.received(S2C_FIGHT_SLOTS).back()["key"][2]["index"].toInt());
    EXPECT_EQ(called.kind, battle::Kind::Baby);
}

TEST_F(Fights, PeerlessSkillsAreOfferedWhenTheEnergyIsThereAndPaidOnce) {
    Fighter hero = alone();
    hero.skills.push_back({10202});
    start({hero}, {sturdy()});
    EXPECT_THAT(anna.received(S2C_WS_STATE), IsEmpty());
    EXPECT_EQ(fight->battle().energy[1], 0) << "nobody there could use it";
    command(anna, 1, E_DEFENCE);
    confirm(anna);
    ASSERT_THAT(anna.received(S2C_WS_STATE), SizeIs(1));
    anna.send(C2S_OPEN_WS);
    EXPECT_EQ(anna.received(S2C_WS_OFFER).at(0)["key"][1]["state"], "OK");
    anna.send(C2S_SELWSSKILLS, Value::table({{"id", Value::list({2, 1, 1, 99})}}));
    EXPECT_EQ(anna.received(S2C_WS_SKILLS).at(0)["index"], Value::list({1}));
    EXPECT_EQ(anna.received(S2C_WS_CHANGE).back()["delta"], -3);
    command(anna, 1, E_DEFENCE);
    EXPECT_EQ(anna.received(S2C_FIGHT_RESULT).back()["1"][1]["atk"][g_ATK_SK], 10202);
}

TEST_F(Fights, AutomaticFightingHoldsUntilItIsSwitchedOff) {
    start({alone()}, {monster(kBoar)});
    anna.send(CS2_AUTO_FIGHT);
    confirm(anna);
    ASSERT_THAT(outcomes, SizeIs(1));

    start({alone()}, {sturdy()});
    EXPECT_EQ(anna.received(S2C_FIGHT_AUTO).at(0)[g_AF_FLAG], 1);
    const int skill = anna.received(S2C_FIGHT_SLOTS).at(0)["key"][1]["value"][1]["id"].toInt();
    command(anna, 1, E_AUTO, 1, battle::AutoFight::kDefend);
    EXPECT_EQ(fight->phase(), Phase::Commanding) << "the first round leaves time to change one's mind";
    wait(Fight::kFirstAutoSeconds);
    EXPECT_EQ(fight->battle().find(2)->taken, 0);
    command(anna, 1, E_AUTO, 1, skill);
    EXPECT_EQ(anna.received(S2C_FIGHT_AUTO).back()[g_AF_SKILLID], skill);
    command(anna, 1, E_AUTO, 0, -1);
    confirm(anna);
    EXPECT_EQ(fight->phase(), Phase::Commanding);
    EXPECT_EQ(fight->battle().round, 2);
}

TEST_F(Fights, WhoComesBackSeesWhatAutomaticFightingWillUse) {
    anna.role().state<battle::AutoFight>().on = true;
    start({alone()}, {sturdy()});
    const auto shownSkill = [this] { return anna.received(S2C_FIGHT_AUTO).back()[g_AF_SKILLID].toInt(); };
    const int skill = shownSkill();
    wait(Fight::kFirstAutoSeconds + 1);
    ASSERT_EQ(fight->phase(), Phase::Showing);
    anna.disconnect();
    anna.forget();
    anna.enter();
    EXPECT_GT(skill, 0);
    EXPECT_EQ(shownSkill(), skill);
}

TEST_F(Fights, AnAutomaticActionChosenForOneLeavesTheOthersChoiceAsItWas) {
    start(partyOf(player()), {sturdy()});
    const int pet = anna.received(S2C_FIGHT_SLOTS).at(0)["key"][2]["index"].toInt();
    const auto choose = [&](int fighter, int roleSkill, int petSkill) {
        anna.send(
            C2S_FIGHTCMD,
            Value::table(
                {{"fighter_index", fighter}, {"cmd_code", E_AUTO}, {"p1", 1}, {"p2", roleSkill}, {"p3", petSkill}}));
        const auto& wishes = anna.role().state<battle::AutoFight>();
        return std::pair(wishes.skill, wishes.petSkill);
    };
    constexpr int kBest = 0, kDefend = battle::AutoFight::kDefend;
    EXPECT_EQ(choose(1, kDefend, 0), std::pair(kDefend, kBest));
    EXPECT_EQ(choose(pet, 0, kDefend), std::pair(kDefend, kDefend));
}

TEST_F(Fights, AutomaticFightingUsesTheBestAttackUntilAnotherIsChosen) {
    const auto usesSkill = [&](std::string_view saved) {
        auto& wishes = anna.role().state<battle::AutoFight>();
        if (!saved.empty()) wishes = loaded<battle::AutoFight>(parseJson(saved).value());
        start({alone()}, {sturdy()});
        wait(Fight::kFirstAutoSeconds + 1);
        const auto& steps = fight->lastRound().steps;
        const bool result = std::ranges::any_of(steps, [](const auto& step) {
            const auto* attack = std::get_if<battle::Attack>(&step.deed);
            return attack && attack->attacker == 1 && attack->skill > battle::kRangedAttack;
        });
        EXPECT_EQ(anna.received(S2C_FIGHT_AUTO).at(0)[g_AF_SKILLID].toInt() > 0, result);
        anna.send(C2S_QUIT_FIGHT);
        return result;
    };
    // As roles were saved who had chosen nothing, and one whose skill is gone.
    for (const std::string_view saved :
         {R"({"on": true, "skill": 0, "petSkill": 0})", R"({"on": true, "skill": -3, "petSkill": -3, "order": []})",
          R"({"on": true, "skill": 999, "order": [998]})"})
        EXPECT_TRUE(usesSkill(saved)) << saved;
    anna.role().state<battle::AutoFight>() = {.on = true};
    start({alone()}, {sturdy()});
    command(anna, 1, E_AUTO, 1, 0);
    anna.send(C2S_QUIT_FIGHT);
    EXPECT_FALSE(usesSkill({})) << "a plain blow was chosen";
    anna.script("c2s_auto_skill", Value::table({{"plan", 0}, {"ids", Value::list()}}));
    EXPECT_TRUE(usesSkill({}));
}

TEST_F(Fights, AutomaticFightingPausesForWhoIsShownCommandsUntilHeLetsTheTimeRunOut) {
    for (Peer* peer : {&anna, &bert}) peer->role().state<battle::AutoFight>().on = true;
    bert.forget();
    const std::vector own{alone(), alone("bert")}, foes{sturdy()};
    fight = startFight(server, {.sides = {own, foes}, .seed = 1, .learners = {anna.role().charid, bert.role().charid}});
    anna.send(CS2_AUTO_FIGHT);
    wait(Fight::kFirstAutoSeconds + 1);
    EXPECT_THAT(bert.received(S2C_FIGHT_AUTO), IsEmpty());
    EXPECT_EQ(fight->phase(), Phase::Commanding) << "his hints are his own";
    command(bert, 2, E_DEFENCE);
    confirm(anna);
    confirm(bert);
    EXPECT_THAT(bert.received(S2C_FIGHT_AUTO), IsEmpty()) << "who commands goes on by hand";
    wait(Fight::kCommandSeconds);
    EXPECT_THAT(bert.received(S2C_FIGHT_AUTO), SizeIs(1));
}

TEST_F(Fights, GoOnWithoutASilentPlayerAndBringItUpToDate) {
    start({alone()}, {sturdy()});
    wait(Fight::kCommandSeconds - 1);
    EXPECT_EQ(fight->phase(), Phase::Commanding);
    wait(1);
    EXPECT_GT(fight->battle().find(1)->dealt, 0);

    anna.send(C2S_QUERY_FIGHT_INFO);
    const auto foesLife = [&] { return anna.received(S2C_FIGHT_FIGHTERS).back()[g_ADDF_LIST][2]["HP"].toInt64(); };
    EXPECT_EQ(foesLife(), 100'000) << "the round is shown again";
    EXPECT_THAT(anna.received(S2C_FIGHT_RESULT), SizeIs(2));
    wait(15);
    EXPECT_EQ(fight->battle().round, 2);
    EXPECT_EQ(foesLife(), fight->battle().find(2)->life());
}

TEST_F(Fights, WhoGivesNoCommandsHoldsUpOthersForLongOnlyOnce) {
    start({alone(), alone("bert")}, {sturdy()});
    for (const double patience : {Fight::kCommandSeconds, Fight::kIdleSeconds}) {
        command(anna, 1, E_DEFENCE);
        wait(patience - 1);
        EXPECT_EQ(fight->phase(), Phase::Commanding);
        wait(1);
        EXPECT_EQ(fight->phase(), Phase::Showing) << patience;
        confirm(anna), confirm(bert);
    }
    EXPECT_EQ(lastNotice(anna), "bert没有下令，接下来每回合只等5秒");
    command(anna, 1, E_DEFENCE), command(bert, 2, E_DEFENCE);
    confirm(anna), confirm(bert);
    command(anna, 1, E_DEFENCE);
    wait(Fight::kIdleSeconds);
    EXPECT_EQ(fight->phase(), Phase::Commanding) << "he is back";
}

TEST_F(Fights, OrdersMarksAndGivenCommandsAreToldAgainWithTheFight) {
    start({alone(), alone("bert")}, {sturdy(), sturdy()});
    const auto order = [&](int code, int fighter, const char* text) {
        const Value request = Value::table({{"cmd_code", code}, {"p1", fighter}, {"command", text}});
        bert.send(C2S_FIGHTCMD, request);
    };
    order(FCMD_FIGHT_COMMAND, 3, "封印");
    order(FCMD_CLEAR_COMMAND, -1, "");
    order(FCMD_FIGHT_COMMAND, 3, "集火");
    order(FCMD_FIGHT_COMMAND, 1, "加血");
    for (const int marked : {3, 4, 1}) order(FCMD_HELPER_COMMAND, marked, "");  // the last is a comrade
    command(anna, 1, E_DEFENCE);
    const auto expectAll = [&](const char* when) {
        ASSERT_THAT(anna.receivedScripts("S100"), SizeIs(1)) << when;
        EXPECT_EQ(anna.receivedScripts("S100")[0], Value::table({{"1", "加血"}, {"3", "集火"}})) << when;
        EXPECT_EQ(anna.receivedScripts("S99").at(0)["index"], 4) << when;
        EXPECT_EQ(anna.received(S2C_FIGHT_READY).at(0)["index"], 1) << when;
        anna.forget();
    };
    anna.forget();
    anna.send(C2S_QUERY_FIGHT_INFO);
    EXPECT_EQ(anna.received(S2C_FIGHT_WAIT).at(0)["auto"], Value::list({1})) << "who is still waited for";
    expectAll("while the others choose");
    command(bert, 2, E_DEFENCE);
    anna.forget();
    anna.send(C2S_QUERY_FIGHT_INFO);
    expectAll("while the round is shown");
    confirm(bert);
    bert.forget();
    wait(15);
    EXPECT_EQ(fight->battle().round, 2);
    expectAll("to who hasn't confirmed the round");
    EXPECT_THAT(bert.receivedScripts("S100"), IsEmpty());
}

TEST_F(Fights, APlayerWhoComesBackFindsTheFightOrItsEnd) {
    start({alone(), alone("bert")}, {sturdy()});
    command(anna, 1, E_DEFENCE);
    anna.disconnect();
    anna.forget();
    anna.enter();
    EXPECT_THAT(anna.received(S2C_FIGHT_BEGIN), SizeIs(1));
    EXPECT_EQ(anna.received(S2C_FIGHT_SLOTS).at(0)["key"][1]["read"], 1);

    bert.send(C2S_QUIT_FIGHT);
    EXPECT_EQ(anna.received(S2C_FIGHT_DEL).at(0)["id"], 2);
    EXPECT_EQ(fight->phase(), Phase::Showing);
    anna.disconnect();
    wait(World::kGraceSeconds + 1);
    EXPECT_THAT(outcomes, SizeIs(1));
    anna.enter();
    EXPECT_THAT(anna.received(S2C_FIGHT_END), SizeIs(1));
}

TEST_F(Fights, NobodyWaitsForALostLinkButWhoHasLostIt) {
    start({alone(), alone("bert")}, {sturdy()});
    bert.disconnect();
    wait(Fight::kCommandSeconds - 1);
    EXPECT_EQ(lastNotice(anna), "bert掉线了");
    anna.forget();
    for (int round = 1; round < 3; ++round) {
        EXPECT_EQ(fight->battle().round, round);
        command(anna, 1, E_DEFENCE);
        ASSERT_EQ(fight->phase(), Phase::Showing);
        confirm(anna);
    }
    EXPECT_THAT(anna.received(S2C_SYSTEM_MSG_ME), IsEmpty()) << "told once";
    bert.forget();
    bert.enter();
    EXPECT_THAT(bert.received(S2C_FIGHT_BEGIN), SizeIs(1));
    command(anna, 1, E_DEFENCE);
    EXPECT_EQ(fight->phase(), Phase::Commanding) << "he is back";

    bert.disconnect();
    anna.disconnect();
    wait(Fight::kCommandSeconds - 5);
    EXPECT_EQ(fight->battle().round, 4) << "it isn't fought without them";
}

TEST_F(Fights, AFrozenClientHoldsUpOthersForSecondsAndOnlyOnce) {
    for (const bool whileARoundIsShown : {true, false}) {
        SCOPED_TRACE(whileARoundIsShown);
        frozen = nullptr;
        start({alone(), alone("bert")}, {sturdy()});
        wait(1);
        frozen = &bert;
        command(anna, 1, E_DEFENCE);
        if (whileARoundIsShown) command(bert, 2, E_DEFENCE), confirm(anna);
        const Phase phase = fight->phase();
        wait(whileARoundIsShown ? 4 : 19);
        EXPECT_EQ(fight->phase(), phase);
        wait(1);
        EXPECT_NE(fight->phase(), phase);
        EXPECT_EQ(lastNotice(anna), "bert掉线了");
        if (!whileARoundIsShown) confirm(anna);
        for (int round = 2; round < 5; ++round) {
            EXPECT_EQ(fight->battle().round, round);
            command(anna, 1, E_DEFENCE), confirm(anna);
        }
        wait(3);
        bert.send(C2S_HEARBEAT);
        server.settle();
        EXPECT_EQ(bert.received(S2C_FIGHT_WAIT).back()["t"], Fight::kCommandSeconds - 3) << "not what it read first";
        command(anna, 1, E_DEFENCE);
        EXPECT_EQ(fight->phase(), Phase::Commanding) << "he is back";
        wait(20);
        ASSERT_EQ(fight->phase(), Phase::Showing);
        bert.send(C2S_HEARBEAT);
        confirm(anna);
        wait(5);
        command(anna, 1, E_DEFENCE);
        EXPECT_EQ(fight->phase(), Phase::Commanding) << "he is back, though too late to see the round's end";
        for (Peer* peer : {&anna, &bert}) peer->send(C2S_QUIT_FIGHT);
    }
}

TEST_F(Fights, WhoHasSpeededUpARoundWaitsForWhoWatchesItAtItsOwnPace) {
    const std::vector own{alone(), alone("bert")}, foes{sturdy(), sturdy(), sturdy()};
    fight = startFight(server, {.sides = {own, foes}, .seed = 1, .speedUp = 1});
    command(anna, 1, E_ATTACK, 3), command(bert, 2, E_ATTACK, 3);
    confirm(anna);
    wait(2 * static_cast<double>(fight->lastRound().steps.size()) + 2);
    EXPECT_EQ(fight->phase(), Phase::Showing);
    confirm(bert);
    EXPECT_EQ(fight->phase(), Phase::Commanding);
}

TEST_F(Fights, ADuelNeedsAnInvitationAndEachSeesItselfOnTheOwnSide) {
    bert.send(C2S_FIGHTPK_REPLY, about(anna).set("reply", 1));
    EXPECT_EQ(lastNotice(bert), "邀请已失效");
    anna.script("c2s_fight_pk", about(anna));
    EXPECT_EQ(lastNotice(anna), "对方不在附近");

    anna.script("c2s_fight_pk", about(bert));
    bert.send(C2S_FIGHTPK_REPLY, about(anna).set("reply", 0));
    anna.script("c2s_fight_pk", about(bert));
    EXPECT_EQ(anna.received(S2C_FIGHTPK_REJECT).at(0)["t"], 0);
    EXPECT_GT(anna.received(S2C_FIGHTPK_REJECT).at(1)["t"].toNumber(), Clock::wall());
    EXPECT_THAT(bert.received(S2C_FIGHTPK_NOTICE), SizeIs(1));

    wait(31);
    anna.script("c2s_fight_pk", about(bert));
    bert.send(C2S_FIGHTPK_REPLY, about(anna).set("reply", 1));
    Peer carl(server, "carl");
    carl.enter();
    carl.script("c2s_fight_view", about(bert));
    const auto sideOfAnna = [](Peer& peer) {
        return peer.received(S2C_FIGHT_FIGHTERS).at(0)[g_ADDF_LIST][1][g_FI_SIDE];
    };
    EXPECT_EQ(sideOfAnna(anna), MY_SIDE);
    EXPECT_EQ(sideOfAnna(bert), OTHER_SIDE);
    EXPECT_EQ(sideOfAnna(carl), OTHER_SIDE);
    EXPECT_THAT(carl.received(S2C_FIGHT_SLOTS), IsEmpty());

    wait(31);  // a round that nobody commands
    bert.send(C2S_QUIT_FIGHT);
    EXPECT_EQ(anna.receivedScripts("S14").at(0)["status"], 1);
    EXPECT_EQ(bert.receivedScripts("S14").at(0)["status"], 0);
    EXPECT_THAT(carl.received(S2C_FIGHT_END), SizeIs(1));
    EXPECT_THAT(carl.receivedScripts("S14"), IsEmpty());
    for (Peer* peer : {&anna, &bert}) {
        playLastFight(*server.world.find(peer->role().charid));
        for (const auto& [position, call] : peer->received(S2C_FIGHT_VIDEO).at(0)["video"].entries()) {
            if (call["fn"] != "S107") continue;
            for (const Value& fighter : call["data"][g_ADDF_LIST].items()) {
                const bool isOwn = fighter[g_FI_CHARID] == peer->role().charid;
                if (fighter.has(g_FI_CHARID)) EXPECT_EQ(fighter[g_FI_SIDE], isOwn ? MY_SIDE : OTHER_SIDE);
            }
        }
    }
}

TEST_F(Fights, FoesStandWhereTheirTalkLinesNameThemAndNeverBehindTheirLeader) {
    const std::pair<int, std::vector<int>> cases[] = {{10006, {1, 3, 5}}, {10017, {1, 3, 5}}};
    for (const auto& [leader, expected] : cases) {
        start({alone()}, {monster(leader), monster(kBoar), monster(kBoar)});
        std::vector<int> places;
        for (const int foe : {2, 3, 4}) places.push_back(fight->battle().find(foe)->loc);
        EXPECT_EQ(places, expected);
        anna.send(C2S_QUIT_FIGHT);
    }
}

TEST_F(Fights, WatchersOfAQuickFightKeepUpWithIt) {
    ASSERT_TRUE(fightMonsters(player(), {kBoar}));
    bert.script("c2s_fight_view", about(anna));
    EXPECT_EQ(anna.received(S2C_FIGHT_BEGIN).back()[g_BF_FIGHTSPEEDUP], 1);
    EXPECT_EQ(bert.received(S2C_FIGHT_BEGIN).back()[g_BF_FIGHTSPEEDUP], 3);
}

}  // namespace
}  // namespace vuro::server
