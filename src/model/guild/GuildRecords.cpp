/*
 * Turns the server's tables for guilds and their members into typed records and sorts member lists
 * for display. Guild tables first pass through a key map that gives the fields names, while member
 * tables are read by their numbers directly. The values derived from a member, such as the
 * contribution of the running week and the job's name, are worked out on request, and sortMembers
 * uses the former for its week column.
 */
#include "model/guild/GuildRecords.h"

#include <algorithm>

#include "config/combat/PetsConf.h"
#include "config/guild/GuildRules.h"
#include "config/names/Vocabulary.h"
#include "core/func/Times.h"
#include "network/KeyChange.h"

namespace vuro {

namespace {

// Jobs below this take their name from the job and pm together, those from it on from their row in
// PetsConf.
constexpr int kFirstPetId = 100;

const KeyMap kGuildKeys = numberedKeys({"id", "name", "c_name", "level", "time", "notice", "count", "max_cnt", "exp",
                                        "max_exp", "liveness", "max_liveness", "rq", "max_rq", "imp"});

}  // namespace

FactionRecord FactionRecord::from(const Value& wire) {
    const Value named = NetKeyChange(kGuildKeys, wire);
    // The field maxlevel is not among kGuildKeys and falls back to the configured top level.
    // Popularity stays optional, so that a missing value can be told from 0.
    return {.id = named["id"].toInt64(),
            .name = named["name"].toText(),
            .c_name = named["c_name"].toText(),
            .level = named["level"].toInt(),
            .maxlevel = named["maxlevel"].toInt(GuildRules::kTopLevel),
            .count = named["count"].toInt(),
            .max_cnt = named["max_cnt"].toInt(),
            .exp = named["exp"].toInt64(),
            .max_exp = named["max_exp"].toInt64(),
            .liveness = named["liveness"].toInt64(),
            .max_liveness = named["max_liveness"].toInt64(),
            .rq = named["rq"].maybeInt64(),
            .max_rq = named["max_rq"].toInt64()};
}

FactionMemberRecord FactionMemberRecord::from(const Value& wire) {
    // A missing post reads as an ordinary member, and a missing start of the week stays unset,
    // which makes weeklyContribution give 0.
    return {.id = wire["1"].toInt64(),
            .name = wire["2"].toText(),
            .level = wire["3"].toInt(),
            .job = wire["4"].toInt(),
            .contri = wire["5"].toInt64(),
            .ttcontri = wire["6"].toInt64(),
            .post = wire["7"].toInt(GuildPosts::kMember),
            .online = wire["8"].toInt() == 1,
            .time = wire["9"].toInt64(),
            .hd = wire["10"].toInt(),
            .pm = wire["11"].toInt(),
            .weekContri = wire["12"].toInt64(),
            .weekStart = wire["13"].maybeInt64()};
}

int64_t FactionMemberRecord::weeklyContribution(int64_t now) const {
    // The week counts up to and including weekStart + kWeekSeconds; one second later the result is
    // 0. A start in the future also gives 0. Subtracting the week from now, not weekStart from
    // now, keeps an extreme weekStart from overflowing.
    return weekStart && *weekStart <= now && now - GuildRules::kWeekSeconds <= *weekStart ? weekContri : 0;
}

std::string_view FactionMemberRecord::jobName() const {
    const PetRow* row = PetsConf::getPetsDataByPetId(job);
    // A job without a row gives an empty name, even below kFirstPetId.
    if (!row) return {};
    return job < kFirstPetId ? Func::getJobName(job, pm) : row->name;
}

void sortMembers(MemberList& members, MemberKey key, bool ascending) {
    using Member = FactionMemberRecord;
    // Both directions are stable, so members with equal fields keep their earlier order: sorting
    // by name and then by level leaves each level sorted by name. Reversing an ascending result
    // would turn those ties round.
    const auto by = [&](auto field, bool lowFirst) {
        if (lowFirst) return void(std::ranges::stable_sort(members, std::less(), field));
        std::ranges::stable_sort(members, std::greater(), field);
    };
    // Read once, so that all members are measured against the same moment and the order can't
    // shift during the sort.
    const int64_t now = Func::getCurServerTime();
    switch (key) {
        case MemberKey::Name: return by(&Member::name, ascending);
        case MemberKey::Level: return by(&Member::level, ascending);
        // Job and Post turn the flag round: ascending puts the highest job number, or the highest
        // place of a post, first.
        case MemberKey::Job: return by(&Member::job, !ascending);
        case MemberKey::Post: return by([](const Member& one) { return GuildPosts::placeOf(one.post); }, !ascending);
        case MemberKey::Total: return by(&Member::ttcontri, ascending);
        case MemberKey::Time: return by(&Member::time, ascending);
        case MemberKey::Week: return by([now](const Member& one) { return one.weeklyContribution(now); }, ascending);
    }
}

}  // namespace vuro
