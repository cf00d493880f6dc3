#include "world/team/Team.h"

#include <algorithm>
#include <utility>

#include "engine/world/SceneManager.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"

namespace vuro {

namespace {

using ObjectMng::m_selfOid;

void addOrChange(std::vector<TeamMember>& members, const Value& record) {
    TeamMember member = TeamMember::read(record);
    if (member.oid <= 0) return;
    if (member.leader) {
        for (TeamMember& other : members) other.leader = false;
    }
    const auto known = std::ranges::find(members, member.oid, &TeamMember::oid);
    if (known == members.end()) return members.push_back(std::move(member));
    *known = std::move(member);
}

}  // namespace

TeamMember TeamMember::read(const Value& record) {
    const bool leads = record["leader"].toInt() == 1;
    return {.oid = record["oid"].toInt64(),
            .char_id = record["char_id"].toInt64(),
            .name = record["name"].toText(),
            .level = record["level"].toInt(),
            .job = record["job"].toInt(),
            .hd = record["hd"].toInt(),
            .leader = leads,
            .leave = !leads && record["leave"].toInt() == 1};
}

Team& Team::getInstance() {
    static Team* const team = new Team;
    return *team;
}

void Team::setTeamInfo(const Value& record) {
    if (!record.isTable()) return;
    teamInfo_ = record;
    record["members"].length() > 0 ? setTeamMember(record["members"]) : changed();
}

void Team::setTeamMember(const Value& records) {
    std::vector<TeamMember> members;
    for (const Value& record : records.items()) addOrChange(members, record);
    replaceMembers(std::move(members));
}

void Team::addTeamMember(const Value& record) {
    std::vector<TeamMember> members = members_;
    addOrChange(members, record);
    replaceMembers(std::move(members));
}

void Team::deleteTeamMember(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (ObjectMng::isSelfOid(oid)) return deleteTeam();
    std::vector<TeamMember> members = members_;
    std::erase_if(members, [oid](const TeamMember& member) { return member.oid == oid; });
    replaceMembers(std::move(members));
}

void Team::addTeamAssisters(const Value& records) {
    assisters_ = records;
    changed();
}

void Team::deleteTeam() {
    teamInfo_ = assisters_ = {};
    autoJoin_ = 0;
    replaceMembers({});
}

void Team::setAutoJoin(int autoJoin) {
    autoJoin_ = autoJoin;
    changed();
}

bool Team::checkIsCaptain() const {
    const TeamMember* me = findMember(m_selfOid);
    return me && me->leader;
}

bool Team::isTmpleaveTeamMemberOid(int64_t oid) const {
    const TeamMember* member = findMember(oid);
    return member && member->leave;
}

bool Team::isTmpTeamLeaderOid(int64_t oid) const {
    const TeamMember* leader = actingLeader();
    return leader && leader->oid == oid;
}

bool Team::isFollowerTeamMemberOid(int64_t oid) const { return isTmpTeamLeaderOid(m_selfOid) && follows(oid); }

const TeamMember* Team::findMember(int64_t oid) const {
    const auto found = std::ranges::find(members_, oid, &TeamMember::oid);
    return found == members_.end() ? nullptr : &*found;
}

const TeamMember* Team::getTeamInfoByCharId(int64_t charId) const {
    const auto found = std::ranges::find(members_, charId, &TeamMember::char_id);
    return found == members_.end() ? nullptr : &*found;
}

int Team::getMyLeaveStatus() const { return follows(m_selfOid) ? 1 : 0; }

int Team::GetFightCtrlFlag() const { return teamInfo_["op"].toInt() == 1 ? 1 : 0; }

void Team::checkFollowObject(int64_t oid) {
    if (checkIsTeamMember(oid)) lineUp();
}

void Team::regroup(BaseObject& leader) {
    int place = 0;
    for (const TeamMember& member : std::vector(members_)) {
        const int offset = ObjectMng::offsetOfPlace(place++);
        BaseObject* const object = ObjectMng::getObject(member.oid);
        if (!object || !follows(member.oid) || object->leader() == &leader) continue;
        linedUp_.push_back(member.oid);
        leader.AddFollower(object, offset);
        ObjectMng::resetTeamMemberPos(&leader, member.oid, offset);
    }
}

const TeamMember* Team::actingLeader() const {
    auto found = std::ranges::find(members_, true, &TeamMember::leader);
    if (found == members_.end()) found = std::ranges::find(members_, false, &TeamMember::leave);
    return found == members_.end() ? nullptr : &*found;
}

bool Team::follows(int64_t oid) const {
    const TeamMember* member = findMember(oid);
    return member && !member->leave && member != actingLeader();
}

void Team::replaceMembers(std::vector<TeamMember> members) {
    members_ = std::move(members);
    lineUp();
    changed();
}

void Team::lineUp() {
    if (getMyLeaveStatus() && !ObjectMng::meIsMember()) {  // his way is the leader's now
        StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
        for (const char* talk : {"NpcTalkUI", "StoryTaskNpcUI", "StoryTaskMeUI", "NpcFightConfirm"})
            UIManager::closeUI(talk);
    }
    SceneManager::getInstance().m_ulNotControlMove = getMyLeaveStatus();
    BaseObject* const leader = actingLeader() ? ObjectMng::getObject(actingLeader()->oid) : nullptr;

    for (const int64_t oid : std::exchange(linedUp_, {})) {
        BaseObject* const object = ObjectMng::getObject(oid);
        if (!object || (follows(oid) && object->leader() == leader)) continue;
        if (KMBaseObject* former = object->leader()) former->DelFollower(object);
    }

    int place = 0;
    for (const TeamMember& member : std::vector(members_)) {
        if (!leader || !follows(member.oid)) continue;
        const int offset = ObjectMng::offsetOfPlace(place++);
        BaseObject* const object = ObjectMng::getObject(member.oid);
        if (!object) continue;
        linedUp_.push_back(member.oid);
        if (object->leader() == leader && object->GetFollowOffset() == offset) continue;
        leader->AddFollower(object, offset);
        ObjectMng::resetTeamMemberPos(leader, member.oid, offset);
    }
}

}  // namespace vuro
