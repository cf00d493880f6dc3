#pragma once

#include "base/Signal.h"
#include "model/guild/GuildRecords.h"

// The player's guild: its record, notice, members and join requests, and his own post and contribution.
// A pointer holds until the next message is handled.
namespace vuro::Guild {

struct Events {
    Signal<> recordChanged, noticeChanged;
    Signal<> membersChanged;  // and with them perhaps the own post
    Signal<> applicantsChanged, contributionChanged;
    Signal<> cleared;  // on leaving the guild and at a relogin: forget all that belongs to the guild
};
Events& events();

const FactionRecord& record();
inline int64_t GetFactionId() { return record().id; }  // 0: none
inline const std::string& GetFacName() { return record().name; }
inline int GetFacLevel() { return record().level; }
inline int64_t GetLiveness() { return record().liveness; }
const std::string& notice();

// The player first, then those online, then the others; each by post number, level and total contribution.
const MemberList& GetMemberList();
MemberList GetOnLineMember();
inline int GetMemberCount() { return static_cast<int>(GetMemberList().size()); }
const FactionMemberRecord* GetInfoById(int64_t charId);

int GetMyPost();  // GuildPosts::kNone until the list holds the player
inline std::string_view GetMyPostName() { return GuildPosts::nameOf(GetMyPost()); }
inline bool IsJoinFaction() { return GetMyPost() >= 0; }
inline bool CheckNotceCondition() { return GuildPosts::isOfficer(GetMyPost()); }
inline bool CheckRenameCondition() { return GuildPosts::mayRename(GetMyPost()); }
int64_t GetMyContri();

const MemberList& applicants();  // the newest first
inline bool checkHasApproval() { return !applicants().empty(); }

// When the challenge's rewards were asked for; unset, the next guild record asks again.
inline std::optional<int64_t> g_sendBPTZ_Time;

// What the server says. Adding someone who is listed replaces him.
void setRecord(FactionRecord record);
void setNotice(std::string notice);
void setMembers(MemberList members);
void AddMember(const FactionMemberRecord& member);
void UpdateMember(const FactionMemberRecord& member);  // adds nobody
void RemoveMember(int64_t charId);
void SetContriData(int64_t contribution);
void setApplicants(MemberList applicants);
void addApplicant(const FactionMemberRecord& applicant);
void removeApplicant(int64_t charId);
void Reset();

}  // namespace vuro::Guild
