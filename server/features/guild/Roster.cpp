// Who belongs to a guild, and how the clients hear of it.
#include "server/features/guild/Roster.h"

#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

GuildMember memberFor(const Role& role) {
    return {.id = role.charid,
            .name = role.name,
            .level = role.level,
            .job = role.job,
            .head = role.head,
            .lastSeen = wallSeconds()};
}

namespace {

Value wireMember(Server& server, GuildMember& member) {
    if (const Role* role = server.accounts.findRole(member.id)) {
        member.name = role->name;
        member.level = role->level;
        member.job = role->job;
        member.head = role->head;
    }
    // A stand-in who is always online comes anew each day, and earns as much each week.
    const auto current = [&member, today = midnight(Clock::wall(), 0)](int64_t time) {
        return member.standInOnline ? std::max(time, today) : time;
    };
    return Value::table({{"1", member.id},
                         {"2", member.name},
                         {"3", member.level},
                         {"4", member.job},
                         {"5", member.contribution},
                         {"6", member.total},
                         {"7", member.post},
                         {"8", isOnline(server, member) ? 1 : 0},
                         {"9", current(member.lastSeen)},
                         {"10", member.head},
                         {"11", 0},
                         {"12", member.thisWeek},
                         {"13", current(member.weekStart)}});
}

Value recordOf(Guild& guild) {
    return Value::table({{"1", guild.id},
                         {"2", guild.name},
                         {"3", guild.leader().name},
                         {"4", guild.level},
                         {"5", guild.foundedAt},
                         {"6", guild.notice},
                         {"7", guild.members.size()},
                         {"8", guild.capacity()},
                         {"9", guild.exp},
                         {"10", guild.expNeeded()},
                         {"11", guild.liveness},
                         {"12", guild.mostLiveness()},
                         {"13", guild.popularity},
                         {"14", guild.mostPopularity()}});
}

Value wireList(Server& server, std::vector<GuildMember>& members) {
    return listOf(members, [&](GuildMember& member) { return wireMember(server, member); });
}

}  // namespace

void sendGuild(Player& player) {
    Guild* guild = guildOf(player.server, player.role);
    if (!guild) return;
    player.script("S42", recordOf(*guild));
    player.script("S43", Value::table({{"1", wireList(player.server, guild->members)}}));
    player.script("S71", Value::table({{"6", guild->notice}}));
    const bool isOfficer = GuildPosts::isOfficer(postOf(player.server, player.role));
    player.script("s2c_faction_applier_list",
                  Value::table({{"list", isOfficer ? wireList(player.server, guild->applicants) : Value::list()}}));
}

void admit(Server& server, Guild& guild, GuildMember newcomer) {
    const auto isHis = [&](const GuildMember& request) { return request.id == newcomer.id; };
    for (Guild* asked : guildsOf(server, guild.serverid)) std::erase_if(asked->applicants, isHis);
    if (Role* role = server.accounts.findRole(newcomer.id)) {
        GuildStanding& standing = role->state<GuildStanding>();
        standing.guildId = guild.id;
        newcomer.contribution = std::exchange(standing.kept, 0);
    }
    newcomer.lastSeen = wallSeconds();
    guild.note(GuildLogEntry::kJoined, {newcomer.name});
    guild.members.push_back(newcomer);
}

void expel(Server& server, Guild& guild, int64_t charid) {
    const Player* player = server.world.find(charid);
    if (Role* role = server.accounts.findRole(charid)) {
        const int64_t contribution = guild.member(charid)->contribution;
        GuildStanding& standing = role->state<GuildStanding>();
        standing.guildId = 0;
        standing.frozen += contribution / 2;
        standing.kept = contribution - contribution / 2;
        standing.removedUnseen = !player || !player->connection;
    }
    std::erase_if(guild.members, [charid](const GuildMember& member) { return member.id == charid; });
    if (guild.impeachment && guild.impeachment->starter == charid) guild.impeachment.reset();
    if (guild.impeachment) guild.impeachment->supporters.erase(charid);
    if (player) player->script("s2c_faction_delete");
    server.service<GuildEvents>().left(charid, guild);
}

bool mailIfAway(Server& server, int64_t charid, std::string news) {
    const Player* player = server.world.find(charid);
    if (player && player->connection) return false;
    if (Role* role = server.accounts.findRole(charid)) sendMail(server, *role, {"帮派消息", std::move(news)});
    return true;
}

void appoint(Server& server, Guild& guild, GuildMember& member, int post) {
    const std::string name = "帮派“" + escapeRichText(guild.name) + "”";
    if (post == GuildPosts::kLeader) {
        GuildMember& former = guild.leader();
        former.post = GuildPosts::kMember;
        mailIfAway(server, former.id, valueToString(escapeRichText(member.name), "接替你做了", name, "的帮主。"));
        guild.impeachment.reset();
    }
    member.post = post;
    const std::string news = valueToString("你现在是", name, "的", GuildPosts::nameOf(post));
    if (!mailIfAway(server, member.id, news + "。"))
        whenFree(*server.world.find(member.id), [news](const Player& player) { player.notice(news); });
}

}  // namespace vuro::server
