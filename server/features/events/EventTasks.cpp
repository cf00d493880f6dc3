// The two events that reward tasks. They stand in the task list too, so a role holds only the next few of each.

#include <algorithm>

#include "config/tasks/StoryTaskConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/activities/Calendar.h"
#include "server/features/events/Events.h"
#include "server/features/guild/Guilds.h"
#include "server/features/rewards/Claims.h"
#include "server/features/tasks/Tasks.h"

namespace vuro::server::events {

namespace {

constexpr size_t kHeldAtOnce = 2;

enum class Measure { Level, InGuild, TasksDone, Liveness };

struct Goal {
    int taskId;
    Measure measure;
    int target;
};

struct Event {
    const char *claimedMessage, *openMessage;
    std::vector<Goal> goals;
};

using enum Measure;

const Event kEvents[] = {
    {"S63", "S64", {{46001, Level, 30}, {46002, InGuild, 1}, {46003, Level, 50}, {46004, Level, 70}}},
    {"S65", "S66", {{46101, TasksDone, 3}, {46102, Liveness, 20}, {46103, TasksDone, 20}, {46104, TasksDone, 50}}},
};

struct Progress {
    std::map<int, int> best;  // by task; what was reached once stays reached
    int tasksDone = 0;
    SAVED_AS("eventTasks", best, tasksDone)
};

int measured(Player& player, Measure measure) {
    switch (measure) {
        case Level: return player.role.level;
        case InGuild: return guildOf(player.server, player.role) ? 1 : 0;
        case TasksDone: return player.role.state<Progress>().tasksDone;
        case Liveness: return livenessOf(player.role);
    }
    return 0;
}

int progressOf(Player& player, const Goal& goal) {
    int& best = player.role.state<Progress>().best[goal.taskId];
    return best = std::min(std::max(best, measured(player, goal.measure)), goal.target);
}

Claim claimOf(const Goal& goal) { return {valueToString("eventTask", goal.taskId)}; }

std::vector<Goal> heldGoals(const Role& role, const Event& event) {
    std::vector<Goal> held;
    for (const Goal& goal : event.goals) {
        if (held.size() < kHeldAtOnce && !isClaimed(role, claimOf(goal))) held.push_back(goal);
    }
    return held;
}

void sendTask(Player& player, const Goal& goal) {
    const int progress = progressOf(player, goal);
    player.script("S7", Value::table({{"1", goal.taskId},
                                      {"2", StoryTaskConf::getDataById(goal.taskId)->taskClass},
                                      {"3", progress >= goal.target ? 1 : 0},
                                      {"4", progress},
                                      {"5", goal.target}}));
}

void sendEvent(Player& player, const Event& event) {
    const Value claimed = listOf(event.goals, [&](const Goal& goal) {
        return isClaimed(player.role, claimOf(goal)) ? Value(goal.taskId) : Value();
    });
    player.script(event.claimedMessage, claimed);
    for (const Goal& goal : heldGoals(player.role, event)) sendTask(player, goal);
    player.script(event.openMessage, 1);
}

Goods rewardOf(const Role& role, const StoryTaskRow& row) {
    return Goods::coin(g_COINS_MONEY, row.money) + Goods::listed(row.itemsFor((role.job + 1) / 2));
}

bool commit(Player& player, int taskId) {
    if (!takesPart(player)) return false;
    for (const Event& event : kEvents) {
        for (const Goal& goal : heldGoals(player.role, event)) {
            if (goal.taskId != taskId || progressOf(player, goal) < goal.target) continue;
            if (payClaim(player, claimOf(goal), rewardOf(player.role, *StoryTaskConf::getDataById(taskId))))
                player.script("S7", Value::table({{"1", taskId}, {"del", 1}}));
            return true;
        }
    }
    return false;
}

}  // namespace

void registerEventTasks(Server& server) {
    for (const Event& event : kEvents) announce(server, [&event](Player& player) { sendEvent(player, event); });

    Story& story = server.service<Story>();
    story.commitEventTask = commit;
    story.handedIn.connect([](Player& player, int) {
        ++player.role.state<Progress>().tasksDone;  // also before the event is open to him
    });
}

}  // namespace vuro::server::events
