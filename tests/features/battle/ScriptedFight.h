/*
 * Builds battle messages as plain values and offers a fixture that sends them to a real client
 * while the server's own battle handlers stay mute. The builders nest: records go into hurts,
 * hurts into attacks, and attacks or other items into a round. A test opens a fight, plays rounds
 * through the fixture and waits for the client to confirm them. The fixture's round counter links
 * the two halves, since the number sent is the number the client must confirm.
 */
#pragma once

#include "base/Clock.h"
#include "core/constants/BattleKeys.h"
#include "core/constants/Objects.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fighter/TFighter.h"
#include "network/Protocol.h"
#include "support/OnlineGame.h"

// Battle messages as they travel.
namespace vuro::wire {

// An index below kFoe puts a fighter on the player's side, so a new ally needs a number under 11
// and a new foe one from 11 up.
inline constexpr int kMe = 1, kPet = 2, kFriend = 3, kFoe = 11, kSecondFoe = 12, kThirdFoe = 13;
inline constexpr int kFullHp = 1000, kOwnTeam = 77;

inline Value fighter(int index, int place, std::string_view name, int type = g_OBJECT_MONSTER, int body = 101) {
    const bool own = index < kFoe;
    // The friend fights on the player's side but belongs to another team: kPet gets team 77,
    // kFriend gets 3 and kFoe gets 11.
    return Value::table({{g_FI_INDEX, index},
                         {g_FI_TEAMID, own && index != kFriend ? kOwnTeam : index},
                         {g_FI_SIDE, own ? MY_SIDE : OTHER_SIDE},
                         {g_FI_LOC, place},
                         {g_FI_NAME, name},
                         {g_FI_TYPE, type},
                         {g_FI_BODY, body},
                         {g_FI_CHARID, type == g_OBJECT_HUMAN ? 500 + index : 0},
                         {"HP", kFullHp},
                         {"MHP", kFullHp},
                         {"JN", 100},
                         {"MJN", 100}});
}

inline Value lineUp() {
    return Value::table(
        {{g_ADDF_TEAMID, kOwnTeam},
         {g_ADDF_LIST,
          Value::list({fighter(kMe, 1, "程远山", g_OBJECT_HUMAN, 1), fighter(kPet, 6, "小妖", g_OBJECT_PET, 102),
                       fighter(kFriend, 3, "叶小满", g_OBJECT_HUMAN, 4), fighter(kFoe, 1, "山贼"),
                       fighter(kSecondFoe, 3, "狼妖", g_OBJECT_MONSTER, 103),
                       fighter(kThirdFoe, 5, "树精", g_OBJECT_MONSTER, 104)})}});
}

// The change and the remaining health are sent as given; nothing checks that one follows from the
// other.
inline Value hpChange(int change, int now) {
    return Value::table({{g_DMG_POWER, change}, {g_DMG_CURHP, now}, {g_DMG_MAXHP, kFullHp}});
}

inline Value hurtOf(int index, std::initializer_list<Value> records) {
    return Value::table({{"id", index}, {"dmg", Value::list(records)}});
}

inline Value attack(int attacker, int target, std::initializer_list<Value> hurts, const Value& more = {}) {
    Value record = Value::table({{g_ATK_ID, attacker}, {g_ATK_TID, target}, {g_ATK_SK, 100}});
    // The extra fields go into the inner "atk" record, not beside "hurt".
    for (const auto& [key, value] : more.entries()) record.set(key, value);
    return Value::table({{"atk", record}, {"hurt", Value::list(hurts)}});
}

// The loss is always 100, so a caller who wants a consistent fight passes 900 after the first hit
// on a fresh fighter, then 800.
inline Value hit(int attacker, int target, int hpLeft, const Value& more = {}) {
    return attack(attacker, target, {hurtOf(target, {hpChange(-100, hpLeft)})}, more);
}

inline Value item(std::string_view kind, std::initializer_list<Value::Entry> fields) {
    return Value::table({{kind, Value::table(fields)}});
}

// Each item is a step of its own; the number serves as sequence number and as the id to confirm.
inline Value roundOf(int number, const std::vector<Value>& items) {
    Value round = Value::table({{g_RR_DID, number}, {g_RR_ROUND, number}, {g_RR_PINDEX, number}});
    // Steps are numbered from 1: roundOf(3, {a, b}) carries 3 in its three header fields, a list
    // with a under "1" and one with b under "2".
    for (int position = 0; const Value& one : items) round.set(valueToString(++position), Value::list({one}));
    return round;
}

}  // namespace vuro::wire

namespace vuro {

// A client in the world, to which the test says what a server would.
class ScriptedFight : public testing::Test {
protected:
    explicit ScriptedFight(Game::Options options = {}) : game(std::move(options)) {
        // These messages get handlers that do nothing, so the server does not answer them by
        // itself and disturb the script. They are set before the client enters the world.
        for (const MessageCode code : {C2S_FDRAWDONE, C2S_QUERY_FIGHT_INFO, C2S_FIGHTCMD, C2S_OPEN_WS})
            game.server.replaceFrame(code, [](server::Player&, const Value&) {});
        game.enterWorld();
    }

    // The client reads its socket ten times a second.
    void deliver() {
        game.frames(4);
        // After the client's frames the server takes in what the client has sent back, so a test
        // can look at received messages right away.
        game.server.settle();
    }
    void send(MessageCode code, const Value& payload = {}) {
        game.server.player().send(code, payload);
        deliver();
    }
    void script(std::string_view fn, const Value& data = Value::table()) {
        game.server.player().script(fn, data);
        deliver();
    }
    // The line-up needs a fight that has begun, and the bout needs its fighters, so the three
    // messages go in this order.
    void open(const Value& begin = Value::table()) {
        send(S2C_FIGHT_BEGIN, begin);
        send(S2C_FIGHT_FIGHTERS, wire::lineUp());
        send(S2C_FIGHT_BOUT, Value::table({{"bout", 1}}));
    }

    std::vector<int> confirmed() {
        game.server.settle();
        std::vector<int> ids;
        for (const Value& payload : game.server.received(C2S_FDRAWDONE)) ids.push_back(payload["DrawdoneID"].toInt());
        return ids;
    }
    size_t timesAskedForTheFight() { return game.server.received(C2S_QUERY_FIGHT_INFO).size(); }

    // The counter rises before sending, so the first round is 1 and finishRound waits for the
    // round sent last.
    void startRound(const std::vector<Value>& items) { send(S2C_FIGHT_RESULT, wire::roundOf(++rounds, items)); }
    // Answers the seconds that it played.
    double playRound(const std::vector<Value>& items) {
        double began = 0, ended = 0;
        // Both subscriptions write to the locals above them. They are destroyed before those
        // locals on return, so no later round can write to dead variables.
        const auto onBegin = combatEvents().ClearTimes.subscribe([&] { began = Clock::monotonic(); });
        const auto onEnd = fightResults().roundPlayed.subscribe([&] { ended = Clock::monotonic(); });
        startRound(items);
        finishRound();
        return ended - began;
    }
    void finishRound() {
        // Looks for this round's number among all confirmations, so those of earlier rounds cannot
        // end the wait.
        EXPECT_TRUE(game.waitUntil([&] { return std::ranges::count(confirmed(), rounds) > 0; }, 60)) << "stalled";
    }

    static TFighter& fighter(int index) {
        if (TFighter* found = TFighter::Get(index)) return *found;
        // Throwing makes the test fail with the missing index, where a null pointer would crash
        // it.
        throw std::runtime_error(valueToString("no fighter ", index));
    }

    OnlineGame game;
    int rounds = 0;
};

}  // namespace vuro
