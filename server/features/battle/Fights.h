#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "server/Goods.h"
#include "server/features/battle/rules/Battle.h"

// How a feature has a player fight:
//
//     fightMonsters(player, {10001, 10001}, [](Player& player, bool won) { … });
//
// or, with any line-up (Parties.h makes the fighters):
//
//     startFight(server, {.sides = {partyOf(player), {monster(10006)}}, .seed = 7, .ended = …});
namespace vuro::server {

class Server;
class World;

struct FightOutcome {
    int winner = 0;  // a side
    int rounds = 0;
    std::deque<battle::Fighter> fighters;  // as they ended
    std::array<Value, 2> videos;           // for playVideo, as each side saw it; a feature may save one
    std::map<int64_t, Goods> gains;        // all that has been given for the fight

    bool wonBy(int64_t charid) const;                  // not by one who has fled
    std::vector<Player*> winners(World& world) const;  // of those who are in it; a team's leader first
    Goods gainsOf(int64_t charid) const { return gains.contains(charid) ? gains.at(charid) : Goods(); }
};

struct FightSetup {
    // A role among them is commanded by its player, and so is its pet.
    battle::Battle::Sides sides;
    std::optional<uint64_t> seed;
    std::vector<int64_t> absent;  // the character ids of roles that fight without their players, as in an arena
    int mostRounds = 30;
    int type = 0;                     // g_FIGHT_SUBTYPE_…
    int speedUp = 0;                  // of a quick fight, as g_BF_FIGHTSPEEDUP
    int talkGroup = 0;                // of the battle talk lines; the first foe's own unless it is given
    std::array<int, 2> formations{};  // of the sides; 0 for none. The fighters' places and gains are the caller's
    bool canEscape = true;
    // The character ids of those to whom the tutorial shows commands: their automatic fighting pauses until they let
    // the time run out.
    std::vector<int64_t> learners = {};
    // By the character id of who gets them when he wins; his pets that fought get the experience too.
    std::map<int64_t, Goods> rewards;
    // With the reward, also to one who is leaving the world: for what it costs him. Answers what it has brought on top.
    std::function<Goods(Player&)> paid;
    bool namesReward = true;  // by notices; false: the feature tells in the end what was won
    bool othersWait = false;  // outside, for its end; see Fight::kIdleSeconds
    bool sendsResult = true;  // false: the feature sends a result message of its own, which names the reward
    // Once, when the players are back on the map. They may have left the world.
    std::function<void(const FightOutcome&)> ended;
};

namespace battle {
class Fight;
}

// Nothing, and a notice, when one of the players is in a fight already. The answer (Fight.h) is for tests.
std::shared_ptr<battle::Fight> startFight(Server& server, FightSetup setup);

// For `ended`: calls `then` unless the player has left the world before. One who is leaving it now hears no more, but
// what he has won, lost or used up counts.
std::function<void(const FightOutcome&)> afterFight(Player& player,
                                                    std::function<void(Player&, const FightOutcome&)> then);

// With the player's party, for the monsters' spoils: what each one's level allows, and a tenth of it once he has had
// many such fights in a day.
bool fightMonsters(Player& player, const std::vector<int>& monsterIds,
                   std::function<void(Player&, bool won)> ended = {});

// For messages that open the client's result window. What was lost can have brought something, too.
Value describe(const Goods& gains);
enum class Verdict { Won, Lost, Drawn, Counted };  // the last: it was about how much, not who wins
void showVerdict(const Player& player, std::string_view text, const Goods& gains, Verdict verdict = Verdict::Won);
// To a follower whom his leader takes on before he can have read his verdict.
void nameUnreadGains(const Player& player);
void showSuccess(const Player& player, std::string_view text, const Goods& gains);  // the same where nobody fought

std::shared_ptr<battle::Fight> fightOf(const Player& player);  // fought or watched
inline bool isFighting(const Player& player) { return fightOf(player) != nullptr; }
bool refuseWhileFighting(const Player& player);  // true, with a notice, when he is
bool isFree(const Player& player);               // his client shows the map, and no fight
// Serves a request that is dropped unless he is. What comes while a map loads was meant for the map before.
using Request = std::function<void(Player&, const Value&)>;
Request ifFree(Request serve);
// At once, or as soon as he is free: for what comes upon him unasked. Nothing comes of it when he leaves before.
void whenFree(Player& player, std::function<void(Player&)> act);

void watchFight(Player& watcher, const Player& fighter);
void playVideo(Player& player, const Value& video);
void playLastFight(Player& player);

}  // namespace vuro::server
