#pragma once

#include <map>

#include "server/Goods.h"
#include "server/Player.h"
#include "server/features/tasks/Plans.h"

// The tasks that a role holds, and their way from accepting to the reward. All of these tell the client.
namespace vuro::server::tasks {

struct Held {
    bool reached = false;
    int cur = 0;
    bool untold = false;  // no client of his is known to have heard of it: its cut-scene is still to be played
    SAVED_FIELDS(reached, cur, untold)

    double toldAt = 0;       // on this link, until he is heard again
    double nextCountAt = 0;  // while the player patrols for it
    bool isTaught = false;   // his client has been sent into its teaching fight
    int64_t toldExp = 0;     // what it pays, as he was told
};

struct Ledger {
    std::map<int, Held> held;
    std::optional<int> storyTask;  // 0 after the last one; nothing before the first login
    bool armyDutyDone = false;
    int armyErrandsDone = 0;  // when the duty was given up; it goes on from there
    std::string day;
    int errandsToday = 0;
    SAVED_AS("tasks", held, storyTask, armyDutyDone, armyErrandsDone, day, errandsToday)

    std::pair<int, int64_t> progress;  // the role's level and experience at the last look
    std::optional<int> helpedDuring;   // his own story task when he was last told that a fight wasn't his
};

inline Ledger& ledgerOf(const Player& player) { return player.role.state<Ledger>(); }
const Plan* heldPlan(const Player& player, int taskId);
std::vector<const Plan*> heldPlans(const Player& player);
bool isReached(const Player& player, const Plan& plan);

enum class Arrival { New, Resumed };  // a new one plays its cut-scene
void accept(Player& player, const Plan& plan, Arrival arrival = Arrival::New);
void reachGoal(Player& player, const Plan& plan);  // a task that nobody takes back is handed in at once
void repeatEnds(Player& player);                   // to who may not have read how a task ended
void forgetTold(Player& player);                   // on an earlier link
void tellMissed(Player& player);                   // of tasks that came while he was away
void lookAtState(Player& player);                  // which goals may ask for, and the rewards follow
// Of a task whose goal is reached, for a price or one piece of the bag. False, and a notice, when the price is lacking
// or the reward has no room.
bool handIn(Player& player, const Plan& plan, const Goods& price = {}, int64_t pieceOid = 0);
void abandon(Player& player, const Plan& plan);
void drop(Player& player, int taskId);

std::vector<int> offersFor(const Player& player);
void acceptOffer(Player& player, int taskId);
void acceptMountainErrand(Player& player);

}  // namespace vuro::server::tasks
