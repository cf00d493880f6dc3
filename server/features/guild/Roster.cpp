// Who belongs to a guild, and how the clients hear of it.
#include "server/features/guild/Roster.h"

#include "server/Server.h"
#include "server/features/WallTime.h"

namespace vuro::server {

GuildMember memberFor(const Role& role) {
    return {.id = role.charid,
            .name = role.name,
            .level = role.level,
            .job = role.job,
            .head = role.head,
            .lastSeen = wallSeconds()};
}

Value wireMember(Server& server, const GuildMember& member) {
    return Value::table({{"1", member.id},
                         {"2", member.name},
                         {"3", member.level},
                         {"4", member.job},
                         {"5", member.contribution},
                         {"6", member.total},
                         {"7", member.post},
                         {"8", isOnline(server, member) ? 1 : 0},
                         {"9", member.lastSeen},
                         {"10", member.head},
                         {"11", 0},
                         {"12", member.thisWeek},
                         {"13", member.weekStart}});
}

void sendWholeGuild(Player& player, Guild& guild) {
    Value members = Value::list();
    for (const GuildMember& member : guild.members) members.append(wireMember(player.server, member));
    sendGuildRecord(player.server, guild);
    player.script("S43", Value::table({{"1", members}}));
    player.script("S71", Value::table({{"6", guild.notice}}));
    sendApplicants(player, guild);
    player.server.service<GuildEvents>().told(player, guild);
}

void sendMember(Server& server, Guild& guild, GuildMember& member, std::string_view command) {
    if (const Role* role = server.accounts.findRole(member.id)) {
        member.name = role->name;
        member.level = role->level;
        member.job = role->job;
        member.head = role->head;
    }
    tellGuild(server, guild, "S44", Value::table({{"1", command}, {"2", wireMember(server, member)}}));
}

void sendContribution(Player& player) { player.script("S25", Value::table({{"1", contributionOf(player)}})); }

void sendApplicants(Player& player, Guild& guild) {
    Value list = Value::list();
    if (GuildPosts::isOfficer(postOf(player.server, player.role))) {
        for (const GuildMember& applicant : guild.applicants) list.append(wireMember(player.server, applicant));
    }
    player.script("s2c_faction_applier_list", Value::table({{"list", list}}));
}

void tellOfficers(Server& server, Guild& guild, std::string_view command, const GuildMember& applicant) {
    for (const Player* player : onlineMembers(server, guild)) {
        if (!GuildPosts::isOfficer(postOf(server, player->role))) continue;
        player->script("s2c_faction_applier",
                       Value::table({{"cmd", command}, {"info", wireMember(server, applicant)}}));
    }
}

void admit(Server& server, Guild& guild, GuildMember newcomer) {
    for (Guild* asked : guildsOf(server, guild.serverid)) {
        const auto isHis = [&](const GuildMember& request) { return request.id == newcomer.id; };
        if (std::erase_if(asked->applicants, isHis) > 0) tellOfficers(server, *asked, "del", newcomer);
    }
    if (Role* role = server.accounts.findRole(newcomer.id)) {
        GuildStanding& standing = role->state<GuildStanding>();
        standing.guildId = guild.id;
        newcomer.contribution = std::exchange(standing.kept, 0);
    }
    newcomer.lastSeen = wallSeconds();
    guild.note(GuildLogEntry::kJoined, {newcomer.name});
    sendMember(server, guild, newcomer, "add");
    guild.members.push_back(newcomer);
    if (Player* player = server.world.find(newcomer.id)) return sendWholeGuild(*player, guild);
    sendGuildRecord(server, guild);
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
    if (guild.members.empty()) return;
    tellGuild(server, guild, "S44", Value::table({{"1", "del"}, {"2", Value::table({{"1", charid}})}}));
    sendGuildRecord(server, guild);
}

void appoint(Server& server, Guild& guild, GuildMember& member, int post) {
    if (post == GuildPosts::kLeader) {
        appoint(server, guild, guild.leader(), GuildPosts::kMember);
        guild.impeachment.reset();
    }
    member.post = post;
    sendMember(server, guild, member);
    if (Player* player = server.world.find(member.id)) sendApplicants(*player, guild);
    if (post == GuildPosts::kLeader) sendGuildRecord(server, guild);
}

}  // namespace vuro::server
