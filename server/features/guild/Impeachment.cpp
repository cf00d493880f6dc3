// Members replace a leader who stays away.
#include <algorithm>

#include "config/guild/GuildRules.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int64_t kHour = 3600, kAbsence = 72 * kHour, kCollecting = kHour, kGrace = 72 * kHour;

// Half of those who came within a week, and at least 30 % of all.
int64_t supportersNeeded(Server& server, const Guild& guild) {
    const int64_t active = std::ranges::count_if(guild.members, [&](const GuildMember& member) {
        return isOnline(server, member) || member.lastSeen + GuildRules::kWeekSeconds >= wallSeconds();
    });
    return std::max<int64_t>((active + 1) / 2, (std::ssize(guild.members) * 3 + 9) / 10);
}

void onInfo(Player& player, Guild& guild, const Value& = {}) {
    Value info = Value::table({{"status", 0}, {"nd_cnt", supportersNeeded(player.server, guild)}});
    if (const auto& running = guild.impeachment) {
        info.set("status", running->carried ? 2 : 1)
            .set("cr_cnt", running->supporters.size())
            .set("sp_name", guild.member(running->starter)->name)
            .set("time", running->endsAt);
    }
    player.script("s2c_faction_impch_info", info);
}

void onSign(Player& player, Guild& guild, const Value& = {}) {
    auto& running = guild.impeachment;
    if (!running || running->carried) return player.notice("现在没有需要响应的弹劾");
    if (!running->supporters.insert(player.role.charid).second) return player.notice("你已经响应过了");
    if (std::ssize(running->supporters) >= supportersNeeded(player.server, guild)) {
        running->carried = true;
        running->endsAt = wallSeconds() + kGrace;
    }
    onInfo(player, guild);
}

void onStart(Player& player, Guild& guild, const Value&) {
    GuildMember& leader = guild.leader();
    leader.lastSeen = std::min(leader.lastSeen, wallSeconds());  // the clock may have been ahead
    if (guild.impeachment) return player.notice("已经有人发起弹劾了");
    if (isOnline(player.server, leader) || wallSeconds() < leader.lastSeen + kAbsence)
        return player.notice("帮主连续三天不上线才能发起弹劾");
    guild.impeachment = {.starter = player.role.charid, .endsAt = wallSeconds() + kCollecting};
    for (const GuildMember& member : guild.members) {
        if (member.standInOnline) guild.impeachment->supporters.insert(member.id);
    }
    onSign(player, guild);
}

void followUp(Server& server) {
    for (auto& [id, guild] : server.state<Guilds>().byId) {
        if (!guild.impeachment) continue;
        const bool leaderIsBack = isOnline(server, guild.leader());
        if (!leaderIsBack && !hasCome(guild.impeachment->endsAt, kGrace)) continue;
        const Impeachment ended = *std::exchange(guild.impeachment, std::nullopt);
        if (ended.carried && !leaderIsBack) appoint(server, guild, *guild.member(ended.starter), GuildPosts::kLeader);
    }
}

}  // namespace

void registerGuildImpeachment(Server& server) {
    onGuildScript(server, "c2s_faction_impch_info", onInfo);
    onGuildScript(server, "c2s_faction_impch_start", onStart);
    onGuildScript(server, "c2s_faction_impch_sign", onSign);
    server.ticked.connect([&server] { followUp(server); });
}

}  // namespace vuro::server
