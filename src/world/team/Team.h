#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

class BaseObject;

struct TeamMember {
    int64_t oid = 0, char_id = 0;
    std::string name;
    int level = 0, job = 0, hd = 0;
    bool leader = false;
    bool leave = false;  // away for a while; the leader never is

    static TeamMember read(const Value& record);
};

// The player's team. Members who aren't away follow the leader on the map.
class Team {
public:
    static Team& getInstance();

    const Value& teamInfo() const { return teamInfo_; }                     // nothing without a team
    const std::vector<TeamMember>& teamMember() const { return members_; }  // in the server's order
    const Value& assisters() const { return assisters_; }
    int autoJoin() const { return autoJoin_; }

    // The record's `members`, if it has any, replace the list; its `op` is what the leader last set with
    // "c2s_team_command".
    void setTeamInfo(const Value& record);
    void setTeamMember(const Value& records);
    void addTeamMember(const Value& record);  // or changes one
    void deleteTeamMember(const Value& record);
    void addTeamAssisters(const Value& records);
    void deleteTeam();
    void setAutoJoin(int autoJoin);

    bool isInTeam() const { return !members_.empty(); }
    bool checkIsCaptain() const;
    bool checkIsTeamMember(int64_t oid) const { return findMember(oid) != nullptr; }
    bool isMemberByOid(int64_t oid) const { return checkIsTeamMember(oid); }
    bool isTmpleaveTeamMemberOid(int64_t oid) const;
    bool isTmpTeamLeaderOid(int64_t oid) const;       // leads those who aren't away
    bool isFollowerTeamMemberOid(int64_t oid) const;  // follows the player
    const TeamMember* findMember(int64_t oid) const;
    const TeamMember* getTeamInfoByCharId(int64_t charId) const;
    int getMyLeaveStatus() const;  // 1 while the player follows a leader
    int GetFightCtrlFlag() const;  // 1: only the leader gives orders

    // Lets the object follow its leader, or stop following; for the leader, all the others.
    void checkFollowObject(int64_t oid);
    // Takes along the members that have lost their leader, each as far behind as its place in the list.
    void regroup(BaseObject& leader);

    Signal<> changed;

private:
    const TeamMember* actingLeader() const;
    bool follows(int64_t oid) const;
    void replaceMembers(std::vector<TeamMember> members);
    void lineUp();

    Value teamInfo_, assisters_;
    std::vector<TeamMember> members_;
    std::vector<int64_t> linedUp_;  // whom lineUp() has made followers
    int autoJoin_ = 0;
};

}  // namespace vuro
