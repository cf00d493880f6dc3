#pragma once

#include "model/team/TeamRequests.h"
#include "world/team/Team.h"

namespace vuro {

struct ListedTeam {
    int64_t id = 0;
    TeamTarget target;
    int cnt = 0;
    std::string name;  // this, job and level are the leader's
    int job = 0, level = 0;
    bool apply = false;  // the player has applied
    std::string msg;
};

// Who looks for whom: the teams that the player may join, and those who ask to join his.
class TeamBoard {
public:
    static constexpr int kSeats = TeamConf::kSeats;

    static TeamBoard& getInstance();

    void setTeamList(const Value& rows);
    void UpdateApply(int64_t teamId);
    void setAutoMatch(bool on);

    void addApplier(const Value& record);
    void deleteApplier(int64_t oid);
    void clearAllApplier();

    void Reset();

    std::vector<ListedTeam> teams;
    bool teamsAreKnown = false;  // the server has answered
    std::vector<TeamMember> appliers;
    bool autoMatch = false;  // the player waits alone to be matched

    Signal<> changed;
};

TeamTarget ownTeamTarget();

}  // namespace vuro
