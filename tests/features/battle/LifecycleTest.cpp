/*
 * Drives whole fights through the messages of a scripted server and checks what is open, shown and
 * reported back at each stage. A fight begins, receives its fighters, plays numbered rounds that
 * are confirmed one by one, and ends; the tests disturb this order with gaps, delays, resyncs and
 * a new fight on top of an old one. The round shown and the number of a result are separate
 * counts. The later tests feed recorded calls through the same handlers as a replay, which must
 * stay silent towards the server.
 */
#include "base/Clock.h"
#include "core/state/FightState.h"
#include "core/state/RoleFlags.h"
#include "engine/world/SceneManager.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/scene/TCombat.h"
#include "features/home/HomeState.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/scene/GameScene.h"
#include "world/click/DelayedTask.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using namespace wire;
using testing::ElementsAre;
using testing::IsEmpty;

using FightLifecycle = ScriptedFight;

// Places 9 and 13 bring the names closest to the gauge, so the rest need no check.
TEST_F(FightLifecycle, TheGaugeHidesNoName) {
    send(S2C_FIGHT_BEGIN);
    const Value lowest = Value::list({wire::fighter(kMe, 9, "程远山"), wire::fighter(kPet, 13, "小妖")});
    send(S2C_FIGHT_FIGHTERS, Value::table({{g_ADDF_TEAMID, kOwnTeam}, {g_ADDF_LIST, lowest}}));
    const Rect gauge = combatUI().mews->worldBox();
    for (const int index : {kMe, kPet})
        EXPECT_FALSE(TFighter::Get(index)->bars.nameSprite->worldBox().intersects(gauge));
}

TEST_F(FightLifecycle, AFightTakesTheScreenAndGivesItBack) {
    const size_t nodesBefore = sceneLayer(Layer::FightLayer).childCount();
    int began = 0, ended = 0, tasksRun = 0;
    const auto onBegin = Fights::events().began.subscribe([&] { ++began; });
    const auto onEnd = Fights::events().ended.subscribe([&] { ++ended; });
    // Due after half a second, the task is held back while the fight is shown and runs once after
    // it, which the counts below confirm.
    DelayCallTask([&] { ++tasksRun; }, 0.5);
    open();
    game.wait(1);
    EXPECT_TRUE(Fights::isShown() && SceneManager::IsInFight() && homeState().inFight);
    EXPECT_EQ(combat().MeIndex, kMe);
    EXPECT_EQ(combat().PetIndex, kPet);
    // Slots are laid out from the point (640, 360), so this one comes to (357, 374).
    EXPECT_EQ(fighter(kFoe).GetXY(), Vec2(640 - 283, 360 + 14));
    // These numbers lie just outside the two runs of slots, and they give the zero vector instead
    // of a neighbour's place.
    for (const int noSlot : {0, 17, 30, 47}) EXPECT_EQ(TCombat::GetXYByPos(noSlot), Vec2());

    // With ctn set, this message does not end the fight; the plain one after it does.
    send(S2C_FIGHT_END, Value::table({{"ctn", 1}}));
    EXPECT_TRUE(Fights::isShown());
    EXPECT_EQ(tasksRun, 0);
    send(S2C_FIGHT_END);
    game.wait(1);
    EXPECT_FALSE(Fights::isShown() || SceneManager::IsInFight() || homeState().inFight);
    EXPECT_EQ(sceneLayer(Layer::FightLayer).childCount(), nodesBefore);
    EXPECT_THAT(Actor::actorList(), IsEmpty());
    EXPECT_EQ(std::tuple(began, ended, tasksRun), std::tuple(1, 1, 1));
    // A fighter leaves without sending this script, unlike a watcher, who sends it with a code.
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_40"), IsEmpty());
}

TEST_F(FightLifecycle, FightersArriveInTheirState) {
    open();
    // The place follows from the index, so 21 stands at 7 and no two of these share a slot.
    const auto with = [](int index, const char* key, int value) {
        return wire::fighter(index, index - 14, "乙").set(key, value);
    };
    const auto join = [&](int delay, std::initializer_list<Value> records) {
        send(S2C_FIGHT_JOIN, Value::table({{g_ADDF_DELAY, delay}, {g_ADDF_LIST, Value::list(records)}}));
    };
    join(0, {with(21, g_FI_STAT, 1), with(22, g_FI_STAT, 4), with(23, g_FI_STAT, 12), with(24, "addhide", 1)});
    // The delay is a mark to hold the fighter back, not a time in seconds: after two of them it is
    // still not there.
    join(1, {with(25, g_FI_STAT, 0)});
    game.wait(2);
    for (const int hidden : {21, 22, 24}) EXPECT_FALSE(fighter(hidden).Sprite->isVisible()) << hidden;
    // State 4 alone hides a fighter, but 12 shows it lying dead.
    EXPECT_TRUE(fighter(23).Sprite->isVisible() && fighter(23).life.dead);
    EXPECT_FALSE(TFighter::Get(25));

    // A pet that joins in state 4 must not take over as the player's current pet.
    join(0, {wire::fighter(5, 7, "先前的", g_OBJECT_PET).set(g_FI_STAT, 4)});
    EXPECT_EQ(combat().PetIndex, kPet);

    send(S2C_FIGHT_DEL, Value::table({{"id", kFoe}, {"delay", 1}}));
    send(S2C_FIGHT_DEL, Value::table({{"id", kPet}}));
    // A removal with delay is held back, while the one without is done at once and also clears the
    // pet's index.
    EXPECT_FALSE(fighter(kFoe).life.deaddelete);
    EXPECT_TRUE(fighter(kPet).life.deaddelete);
    EXPECT_FALSE(combat().PetIndex);
}

TEST_F(FightLifecycle, TheCommandPhaseWaitsForTheRoundBeforeIt) {
    open();
    std::vector<int> countdowns;
    const auto listener = combatEvents().ShowCenterTimes.subscribe([&](int seconds) { countdowns.push_back(seconds); });
    // The round is left unplayed, so the three messages that follow have to be kept until it is
    // over.
    startRound({hit(kMe, kFoe, 900), hit(kFoe, kMe, 900)});
    send(S2C_FIGHT_BOUT, Value::table({{"bout", 2}}));
    send(S2C_FIGHT_WAIT, Value::table({{"t", 0}}));
    send(S2C_FIGHT_WAIT, Value::table({{"t", 30}, {"auto", Value::list({kFriend})}}));
    EXPECT_EQ(Fights::round(), 1);
    // The 30 seconds run from the arrival of the message, so after 40 they are used up. The
    // countdown then shows 1, its lowest value, and the earlier wait with t of 0 shows none.
    Clock::setWall(Clock::wall() + 40);
    finishRound();
    game.wait(0.5);
    EXPECT_EQ(Fights::round(), 2);
    EXPECT_THAT(countdowns, ElementsAre(1));

    const auto waits = [](int index) { return fighter(index).Sprite->find("timer")->isVisible(); };
    EXPECT_TRUE(waits(kMe));
    // The friend is listed as automatic and so has no timer. The next wait has an empty list, and
    // then the friend gets one.
    EXPECT_FALSE(waits(kFriend) || waits(kPet) || waits(kFoe));
    send(S2C_FIGHT_READY, Value::table({{"index", kMe}}));
    EXPECT_TRUE(combat().MeReadyOK && !waits(kMe));

    send(S2C_FIGHT_WAIT, Value::table({{"t", 30}, {"auto", Value::list()}}));
    EXPECT_TRUE(waits(kFriend));
    playRound({});
    EXPECT_FALSE(waits(kFriend));
}

TEST_F(FightLifecycle, AGapAsksForTheFightAndAWatcherStaysOne) {
    open(Value::table({{g_BF_VIEW, 2}, {g_BF_MR, 30}}));
    playRound({});
    // Result 3 arrives after 1, so one is lost. The fight is asked for again and the result is not
    // played, which leaves the foe at full health.
    send(S2C_FIGHT_RESULT, roundOf(3, {hit(kMe, kFoe, 900)}));
    game.wait(3);
    EXPECT_EQ(timesAskedForTheFight(), 1u);
    EXPECT_EQ(fighter(kFoe).curhp, kFullHp);

    // The old fighters go at once, before the new line-up arrives.
    send(S2C_FIGHT_RF_BEGIN, Value::table({{"bout", 3}}));
    EXPECT_THAT(Actor::actorList(), IsEmpty());
    send(S2C_FIGHT_FIGHTERS, lineUp());
    send(S2C_FIGHT_RF_END);
    // The next result is number 9. After a resync the numbering may start anywhere, while the
    // round shown stays 3 as the resync gave it.
    rounds = 8;
    playRound({hit(kMe, kFoe, 800)});
    EXPECT_THAT(confirmed(), ElementsAre(1, 9));
    // The resync message repeats neither value, so both must have been kept from the opening.
    EXPECT_TRUE(combat().begin.View() && combat().begin.maxRound == 30 && Fights::round() == 3);

    send(S2C_FIGHT_END);
    EXPECT_EQ(game.server.receivedScripts("L_C2S_M_40").at(0)["code"], 13);
}

TEST_F(FightLifecycle, AThirdUnplayedRoundIsKeptForAfterTheResync) {
    open();
    // None of these is finished, so the third finds two still waiting, which is enough to ask for
    // the whole fight.
    for (const int hp : {900, 800, 700}) startRound({hit(kMe, kFoe, hp)});
    EXPECT_EQ(timesAskedForTheFight(), 1u);
    send(S2C_FIGHT_RF_BEGIN);
    send(S2C_FIGHT_FIGHTERS, lineUp());
    send(S2C_FIGHT_RF_END);
    finishRound();
    // The first two are already contained in the new line-up and are dropped; the third is played
    // and confirmed.
    EXPECT_THAT(confirmed(), ElementsAre(3));
    EXPECT_EQ(fighter(kFoe).curhp, 700);
}

TEST_F(FightLifecycle, ADelayedEndComesAfterThePlaybackOrAfterThreeSeconds) {
    const Value delayed = Value::table({{"delay", 2}});
    open();
    startRound({hit(kMe, kFoe, 900)});
    send(S2C_FIGHT_END, delayed);
    finishRound();
    game.frames(3);
    EXPECT_FALSE(Fights::isShown());

    open();
    // Nine hits play for longer than three seconds, so here it is the time limit that ends the
    // fight. The delay of 2 is not that limit.
    startRound(std::vector(9, hit(kMe, kFoe, 900)));
    send(S2C_FIGHT_END, delayed);
    game.wait(2.8);
    EXPECT_TRUE(Fights::isShown());
    game.wait(0.3);
    EXPECT_FALSE(Fights::isShown());
}

TEST_F(FightLifecycle, NothingOfOneFightReachesTheNext) {
    open();
    // The old fight is left with a fighter still to join, three unplayed rounds and a delayed end,
    // each of which could spill over.
    send(S2C_FIGHT_JOIN, Value::table({{g_ADDF_DELAY, 1}, {g_ADDF_LIST, Value::list({wire::fighter(21, 7, "乙")})}}));
    for (const int hp : {900, 800, 700}) startRound({hit(kMe, kFoe, hp, Value::table({{g_ATK_CMD, 3}}))});
    send(S2C_FIGHT_END, Value::table({{"delay", 1}}));
    // A weak reference shows whether the old layer was really destroyed and not just replaced.
    const Weak<Node> field = combat().Layer;

    send(S2C_FIGHT_BEGIN, Value::table());
    // A bare list has no team, so nobody in it is taken for the player or the pet, even where an
    // index matches.
    send(S2C_FIGHT_FIGHTERS, Value::list({wire::fighter(kFoe, 1, "甲"), wire::fighter(kPet, 1, "别人的")}));
    send(S2C_FIGHT_RF_END);
    rounds = 20;
    // Calling up 21 would bring in the fighter held back in the old fight, had it been kept.
    playRound({item("callup", {{"newpetid", 21}})});
    // Four seconds are longer than the limit of a delayed end, so the old one would have closed
    // this fight by now.
    game.wait(4);
    EXPECT_TRUE(Fights::isShown());
    EXPECT_FALSE(field || combat().MeIndex || combat().PetIndex || combat().FightMaskLayer || TFighter::Get(21));
    EXPECT_EQ(fighter(kFoe).curhp, kFullHp);
    EXPECT_THAT(confirmed(), ElementsAre(21));

    script("S61", Value::table({{"41", 1}}));
    EXPECT_TRUE(combat().bMarry && combat().m_iSpecialCombatType == 1);
    // A new login must clear the fight together with the flags the script has just set.
    GameScene::Instance().clearToReLogin();
    EXPECT_FALSE(Fights::isShown() || combat().bMarry || fightState().inFight);
}

TEST_F(FightLifecycle, ATeachingFightOpensOnceAndNotAsAServersFight) {
    ObjectManager::cashTalkToNpcOid = ObjectManager::getSelfObject()->GetOid();
    const auto listener = combatEvents().ShowUI.subscribe([](bool) { ADD_FAILURE() << "the panel opened"; });
    showTeachingFight(3);
    EXPECT_FALSE(Fights::isShown());
    showTeachingFight(4);
    EXPECT_TRUE(Fights::isShown() && !combat().isLive());
    roleFlags().g_mTeachFight = true;
    showTeachingFight(4);
    game.frames(3);
    // Three calls leave two scripts with the server; the last was made with the flag already set.
    EXPECT_EQ(game.server.receivedScripts("c2s_teach_fight").size(), 2u);
}

class FightReplay : public ScriptedFight {
protected:
    void record(std::string_view fn, const Value& data = Value::table()) {
        // Keys count up from 1 as text and give the calls their order. The table is kept between
        // replays, so a later recording in the same test adds to the earlier one.
        video.set(valueToString(++calls), Value::table({{"fn", fn}, {"data", data}}));
    }
    void recordThreeRounds() {
        record("S103");
        record("S107", lineUp());
        for (int round = 1; round <= 3; ++round) {
            record("S10", Value::table({{"bout", round}}));
            record("WSState", Value::table({{"state", 1}}));
            // Results are numbered 5, 10 and 15. In a live fight such gaps would ask for the fight
            // again, and a replay must let them pass.
            record("S105", roundOf(round * 5, {hit(kMe, kFoe, kFullHp - 100 * round), hit(kFoe, kPet, 500)}));
        }
        record("endFight", Value::table({{"delay", 1}}));
    }
    void replay() { send(S2C_FIGHT_VIDEO, Value::table({{"video", video}})); }
    // Measures in game time and gives up after 60 seconds, so a replay that hangs fails the test.
    double secondsToTheEnd() {
        const double start = Clock::monotonic();
        EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 60));
        return Clock::monotonic() - start;
    }

    Value video;
    int calls = 0;
};

TEST_F(FightReplay, PlaysRoundByRoundAtBothRatesAndTellsTheServerNothing) {
    recordThreeRounds();
    std::vector<int64_t> healthAtRoundStart;
    const auto listener =
        combatEvents().SetBoutValue.subscribe([&](int, bool) { healthAtRoundStart.push_back(fighter(kFoe).curhp); });
    replay();
    EXPECT_TRUE(combat().videoPlay && combat().begin.mFightSpeedUpFlag == 1);
    const double slow = secondsToTheEnd();
    // Each round starts with the health the one before left, so the next call waited until the
    // playback was over.
    EXPECT_THAT(healthAtRoundStart, ElementsAre(1000, 900, 800));

    replay();
    TCombat::setRate(0.5);
    // The rate scales durations, so 0.5 halves the time. Once the replay has ended the rate is
    // back at 1.
    EXPECT_NEAR(secondsToTheEnd(), slow / 2, 0.5);
    EXPECT_THAT(confirmed(), IsEmpty());
    EXPECT_THAT(game.server.received(C2S_OPEN_WS), IsEmpty());
    EXPECT_EQ(timesAskedForTheFight(), 0u);
    EXPECT_EQ(combat().Rate, 1);
}

TEST_F(FightReplay, ReachesOnlyTheHandlersOfItsOwnFight) {
    open();
    // Recorded before any S103, these two calls have no fight of their own, and they must not
    // reach the live one.
    record("delFighter", Value::table({{"id", kFoe}}));
    record("endFight");
    replay();
    EXPECT_FALSE(fighter(kFoe).life.deaddelete);

    record("S103");
    record("S14", Value::table({{"status", 0}}));
    record("showTeachingFight");
    record("videoPlay", Value::table({{"video", video}}));
    // The line-up comes last, so finding the player's fighter shows that playback went on past the
    // calls that were refused.
    record("S107", lineUp());
    replay();
    EXPECT_TRUE(combat().videoPlay && TFighter::Get(kMe));
    EXPECT_FALSE(game.sees("txtVerdict"));
}

TEST_F(FightReplay, ALiveFightEndsIt) {
    recordThreeRounds();
    replay();
    // The replay's rate must not carry over to the live fight that replaces it.
    TCombat::setRate(0.5);
    open();
    playRound({});
    // Long enough for the recorded hits on the foe to land, had the replay gone on in the
    // background.
    game.wait(5);
    EXPECT_TRUE(combat().isLive() && combat().Rate == 1 && Fights::round() == 1);
    EXPECT_EQ(fighter(kFoe).curhp, kFullHp);
}

}  // namespace
}  // namespace vuro
