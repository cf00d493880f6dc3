#pragma once

#include <map>

#include "base/Signal.h"
#include "server/features/team/Teams.h"

// What the files of this feature share.
namespace vuro::server {

struct Teams {
    std::map<int64_t, Team> byId;
    int64_t lastId = 0;
    std::map<int64_t, TeamTarget> seekers;  // who waits alone to be matched
    std::map<int64_t, double> nextCallAt;   // by leader

    Signal<> changed;  // someone has joined, left, stepped away or taken the lead
};
Teams& teamsOf(Server& server);

Value memberRecord(const Role& role);
void sendTeam(const Team& team);
void tellTeam(const Team& team, std::string_view fn, const Value& data);
void announce(const Team& team, const Player& subject, std::string_view deed);
void resendTeam(Player& player);  // to a client that has just connected

// The team that the player leads; else none, and he is told why.
Team* ledTeam(Player& player);
// What the request names; nothing, with a notice, when it is beyond the player's level. What isn't listed, as 0 or the
// guild war's, stands for no target.
std::optional<TeamTarget> readTarget(const Player& player, const Value& type, const Value& subType);

Team& foundTeam(Player& leader, TeamTarget target);
void joinTeam(Team& team, Player& player);
void leaveTeam(Player& player);  // the team ends with its last member
void makeLeader(Team& team, Player& player);
void setAway(Team& team, Player& player, bool away);
void setAutoJoin(Team& team, bool on);  // takes in who looks for such a team
void dropApplier(Team& team, int64_t charid);
void clearAppliers(Team& team);
void stopSeeking(Player& player);
void matchSeekers(Server& server);

void follow(Team& team, Player& player);  // he reads why he can't yet, and does so as soon as he can
void takeAlong(Team& team);               // those who follow, or wait to do so
void bringToLeader(Team& team, Player& player);

}  // namespace vuro::server
