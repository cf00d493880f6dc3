/*
 * Holds the guild's data in one shared state and signals its changes. The setters store first and
 * signal afterwards, so listeners can read the new values through the getters. Both lists are put
 * in order whenever entries are set or added, which lets the getters return them as they are. The
 * player's own contribution is stored apart and is refreshed whenever his own member entry comes
 * in.
 */
#include "model/guild/Guild.h"

#include <algorithm>
#include <tuple>

#include "model/player/OwnPlayer.h"

namespace vuro::Guild {

namespace {

using Member = FactionMemberRecord;

struct State {
    FactionRecord record;
    std::string notice;
    MemberList members, applicants;
    int64_t contribution = 0;
};

State& state() {
    static State instance;
    return instance;
}

int64_t ownId() { return OwnPlayer::getInstance().charId(); }

// Replaces the entry with the same id or appends a new one. The position does not matter, since
// the callers sort afterwards.
void put(MemberList& list, const Member& member) {
    const auto listed = std::ranges::find(list, member.id, &Member::id);
    if (listed == list.end()) return list.push_back(member);
    *listed = member;
}

void drop(MemberList& list, int64_t charId) {
    std::erase_if(list, [charId](const Member& member) { return member.id == charId; });
}

// False sorts before true, hence the negated `online`. Level and contribution are swapped between
// the two sides to make them descend while the post number ascends: of two online members with the
// same post, level 60 comes before level 50. Ties keep their order.
void arrangeMembers() {
    std::ranges::stable_sort(state().members, [own = ownId()](const Member& a, const Member& b) {
        return std::tuple(a.id != own, !a.online, a.post, b.level, b.ttcontri) <
               std::tuple(b.id != own, !b.online, b.post, a.level, a.ttcontri);
    });
    events().membersChanged();
}

void arrangeApplicants() {
    std::ranges::stable_sort(state().applicants, std::greater(), &Member::time);
    events().applicantsChanged();
}

}  // namespace

Events& events() {
    static Events instance;
    return instance;
}

const FactionRecord& record() { return state().record; }
const std::string& notice() { return state().notice; }
const MemberList& GetMemberList() { return state().members; }
const MemberList& applicants() { return state().applicants; }
int64_t GetMyContri() { return state().contribution; }

MemberList GetOnLineMember() {
    MemberList online;
    std::ranges::copy_if(state().members, std::back_inserter(online), &Member::online);
    return online;
}

// The pointer leads into the member list itself. Sorting can put another member in the same place,
// and adding or removing can invalidate it, so it must not be stored.
const Member* GetInfoById(int64_t charId) {
    const auto found = std::ranges::find(state().members, charId, &Member::id);
    return found == state().members.end() ? nullptr : &*found;
}

int GetMyPost() {
    const Member* own = GetInfoById(ownId());
    return own ? own->post : GuildPosts::kNone;
}

void setRecord(FactionRecord record) {
    state().record = std::move(record);
    events().recordChanged();
}

void setNotice(std::string notice) {
    state().notice = std::move(notice);
    events().noticeChanged();
}

void setMembers(MemberList members) {
    state().members = std::move(members);
    // A list without the player leaves his contribution as it was. Listeners to
    // contributionChanged run before the new list has been sorted.
    if (const Member* own = GetInfoById(ownId())) SetContriData(own->contri);
    arrangeMembers();
}

void AddMember(const Member& member) {
    put(state().members, member);
    if (member.id == ownId()) SetContriData(member.contri);
    arrangeMembers();
}

void UpdateMember(const Member& member) {
    // A late update thus cannot bring back a member who has been removed.
    if (GetInfoById(member.id)) AddMember(member);
}

void RemoveMember(int64_t charId) {
    // Removal keeps the order of the rest, so no sorting is needed. The signal follows even if
    // nobody had this id.
    drop(state().members, charId);
    events().membersChanged();
}

void SetContriData(int64_t contribution) {
    state().contribution = contribution;
    events().contributionChanged();
}

void setApplicants(MemberList applicants) {
    state().applicants = std::move(applicants);
    arrangeApplicants();
}

void addApplicant(const Member& applicant) {
    put(state().applicants, applicant);
    arrangeApplicants();
}

void removeApplicant(int64_t charId) {
    drop(state().applicants, charId);
    events().applicantsChanged();
}

void Reset() {
    // Everything is emptied before the first signal, so each listener already sees a state without
    // a guild.
    state() = {};
    g_sendBPTZ_Time.reset();
    const Events& all = events();
    for (const Signal<>* signal : {&all.cleared, &all.recordChanged, &all.noticeChanged, &all.membersChanged,
                                   &all.applicantsChanged, &all.contributionChanged})
        (*signal)();
}

}  // namespace vuro::Guild
