#pragma once

#include <set>
#include <utility>
#include <vector>

#include "config/activities/TeamConf.h"
#include "server/Player.h"

// Teams last while their members are in the world; nothing of them is saved.
namespace vuro::server {

struct TeamTarget {
    int type = TeamConf::kNoTarget, subType = TeamConf::kNoTarget;

    const TeamConf::Row* row() const { return TeamConf::getTeamInfo(type, subType); }
    bool operator==(const TeamTarget&) const = default;
};

struct Team {
    static constexpr size_t kSeats = TeamConf::kSeats;

    struct Member {
        Player* player;
        bool away = false;
        int leftOn = 0;     // the map on which he waits, away, until he can follow again; 0: he doesn't
        int broughtTo = 0;  // the map that he is loading because the leader went there
    };

    int64_t id = 0;
    TeamTarget target;
    std::vector<Member> members;    // the leader first
    std::vector<int64_t> appliers;  // character ids
    bool onlyLeaderOrders = false, autoJoin = false;
    std::set<std::pair<int, int64_t>> toldUnpaid;  // by activity and character id: see tellWhoIsUnpaid

    Player& leader() const { return *members.front().player; }
    bool isFull() const { return members.size() >= kSeats; }
    Member* memberOf(const Player& player);
    std::vector<Player*> players() const;
};

Team* teamOf(const Player& player);
bool followsLeader(const Player& player);
bool refuseWhileFollowing(const Player& player);  // true, with a notice, when he does: his leader begins the fights
// Those who walk behind the player now, and so would fight at his side. None unless he leads.
std::vector<Player*> followersOf(const Player& player);
bool mayGiveOrders(const Player& player);  // in a fight

// Opens the team window or the search for teams on that target, as an activity's NPC does.
void offerQuickTeam(const Player& player, TeamTarget target);

}  // namespace vuro::server
