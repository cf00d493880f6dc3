#pragma once

#include <functional>
#include <string>

#include "server/Player.h"

// One sample of every timed event of the reward hub, but for those that count gold.
namespace vuro::server {

// A service of the server: `server.service<TimedEvents>()`.
struct TimedEvents {
    static constexpr int kFromLevel = 20;

    bool running = true;
};

namespace events {

bool takesPart(const Player& player);

// Both for those who take part only. Records go out as `publish` sends them.
void announce(Server& server, std::function<void(Player&)> sendRecord);
void onRequest(Server& server, std::string name, std::function<void(Player&, const Value&)> handler);

// Scores and rankings start anew on Mondays.
int64_t endOfWeek();
inline std::string thisWeek() { return std::to_string(endOfWeek()); }

int daysSinceReturn(Role& role);  // on which he has played; 0 for who was never away for a week

void noteExchange(Player& player);  // the week's first one counts for a ranking

void registerScores(Server& server);
void registerLogins(Server& server);
void registerEventTasks(Server& server);
void registerRanking(Server& server);

}  // namespace events

}  // namespace vuro::server
