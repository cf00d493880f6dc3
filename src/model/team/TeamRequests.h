#pragma once

#include <cstdint>

#include "config/activities/TeamConf.h"

namespace vuro {

// What a team is formed for: a row of TeamConf.
struct TeamTarget {
    int type = TeamConf::kNoTarget, subType = TeamConf::kNoTarget;

    std::string_view name() const;
    bool operator==(const TeamTarget&) const = default;
};

namespace TeamRequests {

void create(TeamTarget target);
void list(TeamTarget target);
void match(bool on, TeamTarget target = {});  // a team is matched for its own target
void apply(int64_t teamId);
void sendInvateTeam(int type, int64_t charId);  // type 0: for the own team's target, or for none
void answerInvitation(int64_t charId, bool yes);
void quit();
void stepAway(bool away);
void ride(int action, int64_t oid);

// The leader's.
void answerApplier(int64_t oid, bool yes);
void refuseAllAppliers();
void kick(int64_t oid);
void makeLeader(int64_t oid);
void setTarget(TeamTarget target);
void recruit();

}  // namespace TeamRequests

}  // namespace vuro
