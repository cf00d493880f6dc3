// Whole fights between the client and the local server, which must agree on every fighter after every round.
#include <numeric>

#include "base/Clock.h"
#include "core/constants/BattleKeys.h"
#include "features/battle/Fights.h"
#include "features/battle/RandomFights.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "network/Protocol.h"
#include "server/features/battle/Fight.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using server::battle::Battle;
using server::battle::Fight;
using server::battle::Fighter;
using server::battle::State;
using Field = std::map<int, std::string>;  // a line about each fighter who is alive and on the field

// Client and server state are compared as these texts, so both sides must go through this
// function. The multiset sorts the statuses, so their order does not matter, while repeated ones
// still count.
std::string lineAbout(int64_t life, int64_t mostLife, int64_t mana, int slot,
                      const std::multiset<std::string>& statuses) {
    std::string line = valueToString("life ", life, "/", mostLife, ", mana ", mana, ", slot ", slot, ", statuses");
    for (const std::string& status : statuses) line += " " + status;
    return line;
}

// Takes the server's view. Fighters who do not stand are left out, just as clientsField leaves out
// those who are not alive.
Field fieldOf(const Battle& battle) {
    Field field;
    for (const Fighter& one : battle.fighters) {
        if (!one.stands()) continue;
        std::multiset<std::string> statuses;
        for (const auto& status : one.statuses) {
            // The client holds one record per stack, so a status 7 with three stacks from round 2
            // becomes "7@2 7@2 7@2" here.
            for (int stack = 0; stack < status.stacks; ++stack)
                statuses.insert(valueToString(status.id, "@", status.addedIn));
        }
        // The server counts places from 0 and the client from 1.
        const int slot = slotOf(one.side == 0 ? MY_SIDE : OTHER_SIDE, one.loc + 1);
        field[one.index] = lineAbout(one.life(), one.maxLife(), one.mana(), slot, statuses);
    }
    return field;
}

// Takes the client's view, keyed by sevindex, which is the server's index; the client's own
// `index` is the slot and goes into the line.
Field clientsField() {
    Field field;
    for (const TFighter* one : TFighter::all()) {
        std::multiset<std::string> statuses;
        for (const DamageRecord& status : one->statuses.status)
            statuses.insert(valueToString(status.status, "@", status.addedRound));
        if (one->life.isAlive())
            field[one->sevindex] = lineAbout(one->curhp, one->maxhp, one->cursp, one->index, statuses);
    }
    return field;
}

// Lists each fighter whose lines differ, or nothing when the views agree. Both maps are copies
// because missing fighters are filled in as "absent".
std::string differences(Field client, Field server) {
    std::string text;
    // The first loop gives the client every fighter of the server; the second then walks the
    // client's map and fills gaps on the server's side. A fighter known to one side only is thus
    // reported too.
    for (const auto& [index, line] : server) client.try_emplace(index, "absent");
    for (const auto& [index, line] : client) {
        const std::string& expected = server.try_emplace(index, "absent").first->second;
        if (line != expected)
            text += valueToString("\nfighter ", index, "\n  client: ", line, "\n  server: ", expected);
    }
    return text;
}

// Nothing, when all stand or lie on their slots in their own size and the rest are out of sight.
std::string whatIsOutOfPlace(const Battle& battle) {
    for (const TFighter* shown : TFighter::all()) {
        // Every fighter the client shows must exist in the battle, since the result of find is
        // used unchecked.
        const Fighter& one = *battle.find(shown->sevindex);
        const bool inSight = (one.stands() && !one.lurks) || one.state == State::Lying;
        // The first fault found is the one named. A fighter rightly out of sight passes at once,
        // because its pose, place and size do not matter. Otherwise lying down must be the
        // opposite of standing, the place may be off by 1 and the scale by 0.01.
        const char* fault = shown->Sprite->isVisible() != inSight                               ? "visibility"
                            : !inSight                                                          ? nullptr
                            : shown->body.isLyingDown() == one.stands()                         ? "body"
                            : (shown->GetXY() - TCombat::GetXYByPos(shown->index)).length() > 1 ? "position"
                            : std::abs(shown->Sprite->scale().x - 1) > 0.01                     ? "size"
                                                                                                : nullptr;
        if (fault) return valueToString("the ", fault, " of fighter ", one.index);
    }
    return "";
}

// A way to play a fight: `rate` is handed to TCombat, and `batched` makes start() set up a quick
// fight with a speedUp of 2.
struct Pace {
    const char* name;
    double rate;
    bool batched;
};

// Runs a fight on the local server and follows it on the client. When the server has worked out a
// round, its field is stored in afterRound; when the client has played that round, comparison_
// holds the client's field against it. A test alternates command() and watchRound(), or calls
// playToTheEnd().
class ServedFight : public testing::Test {
protected:
    ServedFight() { game.enterWorld(); }

    // With a charid the fight belongs to that role instead of the client's own. The client then
    // does not see it, so the function returns before waiting for the fight to show.
    void start(int givenSeed, const Pace& pace = {"", 1, false}, int64_t charid = 0) {
        seed = givenSeed;
        // Several fights may run in one test, so the rounds and requests of the previous one are
        // dropped before they can be counted again.
        shown.clear();
        game.server.requests.clear();
        server::FightSetup setup = randomFights::setupOf(seed, charid ? charid : game.server.player().role.charid);
        if (pace.batched) setup.type = g_FIGHT_SUBTYPE_QUICK_FIGHT, setup.speedUp = 2;
        setup.ended = [this](const server::FightOutcome& outcome) { video = outcome.videos[0]; };
        fight = startFight(game.server, std::move(setup));
        randomFights::noteOpening(occurred, fight->battle());
        // The snapshot is taken as soon as the server has computed the round, since by the time
        // the client has shown it the battle may have moved on.
        fight->roundPlayed.connect([this] {
            randomFights::note(occurred, fight->lastRound());
            afterRound[fight->battle().round] = fieldOf(fight->battle());
        });
        if (charid) return;
        ASSERT_TRUE(game.waitUntil(Fights::isShown));
        TCombat::setRate(pace.rate);
    }

    bool isOver() const { return fight->phase() == Fight::Phase::Over; }
    // The fight hands out its battle as const, but giving commands changes it.
    void direct() { randomFights::direct(const_cast<Battle&>(fight->battle()), seed); }

    // Waits until the client has caught up with the server's round and plays nothing, compares
    // both sides, then gives the commands and waits for the server to enter the showing phase.
    void command() {
        const Battle& battle = fight->battle();
        ASSERT_TRUE(game.waitUntil([&] { return Fights::round() == battle.round && !fightResults().isPlaying(); }, 20));
        // Fighters may still be walking back or fading in, so they get up to 3 seconds to reach
        // their places.
        EXPECT_TRUE(game.waitUntil([&] { return whatIsOutOfPlace(battle).empty(); }, 3))
            << whatIsOutOfPlace(battle) << " before round " << battle.round;
        EXPECT_EQ(differences(clientsField(), fieldOf(battle)), "") << "before round " << battle.round;
        direct();
        ASSERT_TRUE(game.waitUntil([&] { return fight->phase() == Fight::Phase::Showing; }, 1));
    }
    void watchRound() {
        // The phase leaves Showing when the round is done with, so this covers the whole display
        // on the client.
        ASSERT_TRUE(game.waitUntil([&] { return fight->phase() != Fight::Phase::Showing; }, 300));
    }
    void playToTheEnd() {
        while (!isOver() && !HasFailure()) command(), watchRound();
        EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 1));
    }

    // The numbers from 1 to the last round, which is what a client that missed nothing has
    // confirmed, in order and without repeats.
    std::vector<int> allRounds() const {
        std::vector<int> rounds(fight->battle().round);
        std::iota(rounds.begin(), rounds.end(), 1);
        return rounds;
    }
    std::vector<int> confirmed() const {
        std::vector<int> rounds;
        for (const Value& payload : game.server.received(C2S_FDRAWDONE))
            rounds.push_back(payload["DrawdoneID"].toInt());
        return rounds;
    }

    OnlineGame game;
    std::shared_ptr<Fight> fight;
    int seed = 0;
    randomFights::Occurrences occurred;
    std::map<int, Field> afterRound;
    std::vector<int> shown;  // the rounds that the client has played to their end
    Value video;

private:
    // Declared last, so it is dropped before `shown` and `afterRound`, which it uses. If the
    // server has no snapshot of the round, operator[] gives an empty field and the client's
    // fighters are reported as absent on the server.
    const Subscription comparison_ = fightResults().roundPlayed.subscribe([this] {
        shown.push_back(Fights::round());
        EXPECT_EQ(differences(clientsField(), afterRound[Fights::round()]), "") << "after round " << Fights::round();
    });
};

constexpr Pace kPaces[] = {
    {"Normal", 1, false}, {"Double", 0.5, false}, {"Batched", 1, true}, {"BatchedDouble", 0.5, true}};
// Share 0 plays the seeds at 0, 2, 4 and share 1 those at 1, 3, 5, so the two together cover the
// programme.
constexpr int kShares = 2;  // of the programme, so that no test takes long

class SeededFights : public ServedFight, public testing::WithParamInterface<std::tuple<Pace, int>> {};

// Plays the seeds that together bring everything the programme asks for. Each fight must be
// confirmed round by round, never make the client ask for the state anew, and bring exactly what
// its rehearsal by the rules alone brought.
TEST_P(SeededFights, ShowEverySkillStatusAndRecordAsTheServerMeantIt) {
    const auto& [pace, share] = GetParam();
    const randomFights::Programme programme = randomFights::findProgramme();
    ASSERT_THAT(programme.missing, testing::IsEmpty()) << "no seed brings these";
    for (size_t i = share; i < programme.seeds.size() && !HasFailure(); i += kShares) {
        SCOPED_TRACE(valueToString("seed ", programme.seeds[i]));
        // Must come before start(), which already notes the opening.
        occurred.clear();
        start(programme.seeds[i], pace);
        playToTheEnd();
        EXPECT_EQ(confirmed(), allRounds());
        EXPECT_THAT(game.server.received(C2S_QUERY_FIGHT_INFO), testing::IsEmpty());
        EXPECT_EQ(occurred, randomFights::rehearse(seed)) << "the fight went otherwise than its rehearsal";
    }
}

// Four paces times two shares make eight tests, named from Normal0 to BatchedDouble1.
INSTANTIATE_TEST_SUITE_P(, SeededFights, testing::Combine(testing::ValuesIn(kPaces), testing::Range(0, kShares)),
                         [](const auto& info) {
                             return valueToString(std::get<0>(info.param).name, std::get<1>(info.param));
                         });

// Picks the last entry by its position, so it changes if the table above is reordered.
constexpr Pace kFastest = kPaces[3];
constexpr int kLongFight = 2;  // a seed

TEST_F(ServedFight, WildMonstersSpeakTheirLinesAndTheFightCanBeSpeededUp) {
    ASSERT_TRUE(server::fightMonsters(game.server.player(), {10004, 10005, 10005}));
    ASSERT_TRUE(game.waitFor("btnSpeedUp"));
    EXPECT_EQ(game.textOf("txtSpeedUp"), "加速表演");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("现在是常速，点这里就能加速"); }, 3)) << "told once";
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("此山是我开"); }, 3));
}

TEST_F(ServedFight, AfterALostResultTheFightGoesOnFromTheServersState) {
    start(kLongFight, kFastest);
    bool& unheard = game.server.player().connection->silent;
    {
        // The line goes silent when the server has played the round, so its result is lost. The
        // subscription ends with the block and later rounds are not muted.
        const Subscription loss = fight->roundPlayed.subscribe([&] { unheard = true; });
        command();
    }
    // The line must be open again before the wait, or the client could not get the state it goes
    // on from.
    unheard = false;
    watchRound();
    playToTheEnd();
    std::vector<int> rounds = allRounds();
    // Round 1 was never shown and so is never confirmed. The check below makes sure that the fight
    // had further rounds to prove the recovery.
    std::erase(rounds, 1);
    EXPECT_THAT(rounds, testing::Not(testing::IsEmpty()));
    EXPECT_EQ(confirmed(), rounds);
}

TEST_F(ServedFight, AGapInMidRoundHasTheRoundShownAgain) {
    start(kLongFight, kFastest);
    command();
    game.wait(1.5);
    // A number far ahead of the client's makes it believe that messages were lost, and it must ask
    // for the fight exactly once. The round shown again is still confirmed a single time.
    game.server.player().send(S2C_FIGHT_STATUS, Value::table({{g_BS_PINDEX, 50}}));
    game.wait(0.5);
    EXPECT_EQ(game.server.received(C2S_QUERY_FIGHT_INFO).size(), 1u);
    watchRound();
    playToTheEnd();
    EXPECT_EQ(confirmed(), allRounds());
}

TEST_F(ServedFight, ALinkThatIsCutInMidRoundComesBackToTheFight) {
    start(kLongFight, kFastest);
    // One round is played in full first, so the cut falls into round 2.
    command(), watchRound(), command();
    ASSERT_TRUE(game.waitUntil([] { return fightResults().isPlaying(); }));
    game.wait(0.5);
    // The round must still be running after the pause, or the cut would not fall into its middle.
    ASSERT_TRUE(fightResults().isPlaying());
    game.server.cut();
    watchRound();
    playToTheEnd();
    EXPECT_EQ(confirmed(), allRounds());
}

TEST_F(ServedFight, AWatcherSeesTheRestOfAnothersFight) {
    // The peer is a second player without a game client, so the test itself has to send its
    // confirmations.
    Peer fighter(game.server, "叶小满");
    fighter.enter();
    start(kLongFight, kFastest, fighter.role().charid);
    const auto playRound = [&](bool watched) {
        // Kept before the commands, because the battle's round may have moved on by the time it is
        // confirmed.
        const int round = fight->battle().round;
        direct();
        ASSERT_TRUE(game.waitUntil(
            [&] { return watched ? std::ranges::count(shown, round) > 0 : afterRound.contains(round); }, 120));
        fighter.send(C2S_FDRAWDONE, Value::table({{"DrawdoneID", round}}));
        game.frames(2);
    };
    // This round passes before the client joins, so the watcher ends up with one round fewer than
    // the fight had.
    playRound(false);
    watchFight(game.server.player(), game.server.player("叶小满"));
    ASSERT_TRUE(game.waitUntil([] { return combat().begin.View(); }));
    // A watcher has no fighter of its own in the fight.
    EXPECT_FALSE(combat().MeIndex);
    while (!isOver() && !HasFailure()) playRound(true);
    EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 4));
    EXPECT_EQ(shown.size() + 1, allRounds().size());
}

// Plays the video kept by start() twice. comparison_ is still active, so each replayed round is
// measured against the snapshots of the live fight.
TEST_F(ServedFight, ItsReplayGoesThroughTheSameStatesAtBothRates) {
    start(kLongFight, kFastest);
    playToTheEnd();
    for (const double rate : {1.0, 0.5}) {
        shown.clear();
        playVideo(game.server.player(), video);
        // The rate is set once the replay has begun, so that it applies to this showing.
        ASSERT_TRUE(game.waitUntil([] { return combat().videoPlay; }));
        TCombat::setRate(rate);
        EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 400));
        EXPECT_EQ(shown, allRounds());
    }
    // Still the confirmations of the live fight alone: the replays must not send more.
    EXPECT_EQ(confirmed(), allRounds());
}

}  // namespace
}  // namespace vuro
