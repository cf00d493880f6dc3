#include "server/features/guild/Guilds.h"

#include <algorithm>

#include "config/guild/GuildRules.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr size_t kLogLength = 100;
constexpr int64_t kExpOfLevel[GuildRules::kTopLevel] = {2000, 6000, 15'000, 40'000, 0};
void grow(Guild& guild, int64_t exp, int64_t liveness) {
    guild.exp += exp;
    while (guild.expNeeded() > 0 && guild.exp >= guild.expNeeded()) {
        guild.exp -= guild.expNeeded();
        ++guild.level;
    }
    guild.liveness = std::min(guild.liveness + liveness, guild.mostLiveness());
    guild.popularity = std::min(guild.popularity + 1, guild.mostPopularity());
}

void notePresence(Player& player) {
    if (Guild* guild = guildOf(player.server, player.role)) guild->member(player.role.charid)->lastSeen = wallSeconds();
}

Server::Handler forMembers(GuildHandler handler) {
    return [handler = std::move(handler)](Player& player, const Value& request) {
        if (Guild* guild = requireGuild(player)) handler(player, *guild, request);
    };
}

void onReady(Player& player) {
    const bool removed = std::exchange(player.role.state<GuildStanding>().removedUnseen, false);
    if (removed && !guildOf(player.server, player.role)) player.script("s2c_faction_delete");
    notePresence(player);
}

}  // namespace

GuildMember* Guild::member(int64_t charid) { return findEntry(members, charid, &GuildMember::id); }

GuildMember& Guild::leader() {
    return members.at(std::ranges::min_element(members, {}, &GuildMember::post) - members.begin());
}

int64_t Guild::expNeeded() const { return kExpOfLevel[std::clamp(level, 1, GuildRules::kTopLevel) - 1]; }

void Guild::note(GuildLogEntry::Type type, std::vector<std::string> words) {
    log.push_front({wallSeconds(), type, std::move(words)});
    if (log.size() > kLogLength) log.pop_back();
}

Guild* findGuild(Server& server, int64_t guildId) { return findValue(server.state<Guilds>().byId, guildId); }

Guild* guildOf(Server& server, const Role& role) {
    Guild* guild = findGuild(server, role.state<GuildStanding>().guildId);
    return guild && guild->member(role.charid) ? guild : nullptr;
}

Guild* requireGuild(Player& player) {
    Guild* guild = guildOf(player.server, player.role);
    if (!guild) player.notice("你还没有帮派，请先加入帮派");
    return guild;
}

std::vector<Guild*> guildsOf(Server& server, int serverid) {
    settleStandInGuilds(server, serverid);
    std::vector<Guild*> guilds;
    for (auto& [id, guild] : server.state<Guilds>().byId) {
        if (guild.serverid == serverid) guilds.push_back(&guild);
    }
    std::ranges::stable_sort(guilds, std::greater(), &Guild::level);
    return guilds;
}

int postOf(Server& server, const Role& role) {
    Guild* guild = guildOf(server, role);
    return guild ? guild->member(role.charid)->post : GuildPosts::kNone;
}

bool hasRight(Player& player, bool (*right)(int)) {
    return !refuse(player, right(postOf(player.server, player.role)) ? "" : "当前职权不够");
}

void onGuildScript(Server& server, std::string fn, GuildHandler handler) {
    server.onScript(std::move(fn), forMembers(std::move(handler)));
}

void onGuildQuery(Server& server, std::string fn, GuildHandler handler) {
    server.onQuery(std::move(fn), forMembers(std::move(handler)));
}

std::vector<Player*> onlineMembers(Server& server, const Guild& guild) {
    std::vector<Player*> players;
    for (const GuildMember& member : guild.members) {
        if (!member.isStandIn() && isOnline(server, member)) players.push_back(server.world.find(member.id));
    }
    return players;
}

bool isOnline(Server& server, const GuildMember& member) {
    const Player* player = server.world.find(member.id);
    return player ? !player->departs : member.standInOnline;
}

void tellGuild(Server& server, const Guild& guild, std::string_view fn, const Value& data) {
    for (const Player* player : onlineMembers(server, guild)) player->script(fn, data);
}

int64_t contributionOf(Player& player) {
    Guild* guild = guildOf(player.server, player.role);
    return guild ? guild->member(player.role.charid)->contribution : 0;
}

Goods earnForGuild(Server& server, Role& role, int64_t contribution, int64_t guildExp) {
    Guild* guild = guildOf(server, role);
    if (!guild) return {};
    GuildMember& member = *guild->member(role.charid);
    int64_t& frozen = role.state<GuildStanding>().frozen;
    const int64_t thawed = std::min(frozen, contribution);
    frozen -= thawed;
    if (hasCome(member.weekStart + GuildRules::kWeekSeconds, GuildRules::kWeekSeconds)) {
        member.weekStart = wallSeconds();
        member.thisWeek = 0;
    }
    member.contribution += contribution + thawed;
    member.total += contribution;
    member.thisWeek += contribution;
    grow(*guild, guildExp, contribution);
    return Goods::item(GuildRules::kContributionItem, static_cast<int>(contribution));
}

bool spendContribution(Player& player, int64_t amount) {
    Guild* guild = requireGuild(player);
    if (!guild) return false;
    GuildMember& member = *guild->member(player.role.charid);
    if (refuse(player, amount < 0 || member.contribution < amount ? "帮贡不足" : "")) return false;
    member.contribution -= amount;
    return true;
}

void registerGuilds(Server& server) {
    server.playerReady.connect(onReady);
    server.world.leaving.connect(notePresence);
    server.publish(sendGuild);
    server.onScript("c2s_getFactionContri", [](Player& player, const Value&) {
        player.script("S25", Value::table({{"1", contributionOf(player)}}));
    });
}

}  // namespace vuro::server
