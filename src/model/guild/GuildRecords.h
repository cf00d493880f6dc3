#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "config/guild/GuildPosts.h"

// Names and notices in these records are as players typed them: escape them for rich text.
namespace vuro {

struct FactionRecord {
    int64_t id = 0;  // 0: in no guild
    std::string name, c_name;
    int level = 0, maxlevel = 0;
    int count = 0, max_cnt = 0;
    int64_t exp = 0, max_exp = 0;  // the latter is 0 at the top level
    int64_t liveness = 0, max_liveness = 0;
    std::optional<int64_t> rq;  // popularity
    int64_t max_rq = 0;

    static FactionRecord from(const Value& wire);
};

// Also an applicant, who has no post and no contribution, and whose time is that of his request.
struct FactionMemberRecord {
    int64_t id = 0;
    std::string name;
    int level = 0, job = 0;
    int64_t contri = 0, ttcontri = 0;  // to spend, and ever earned
    int post = GuildPosts::kMember;
    bool online = false;
    int64_t time = 0;
    int hd = 0, pm = 0;
    int64_t weekContri = 0;
    std::optional<int64_t> weekStart;

    static FactionMemberRecord from(const Value& wire);
    int64_t weeklyContribution(int64_t now) const;  // 0 once its week is over
    std::string_view jobName() const;
};

using MemberList = std::vector<FactionMemberRecord>;

// In the order of the member table's columns.
enum class MemberKey { Name = 1, Level, Job, Post, Total, Time, Week };
void sortMembers(MemberList& members, MemberKey key, bool ascending);

}  // namespace vuro
