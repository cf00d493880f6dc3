// What members do by right of their post.
#include <algorithm>

#include "base/Clock.h"
#include "base/Utf8.h"
#include "config/guild/GuildRules.h"
#include "core/constants/Chat.h"
#include "core/func/RichEscape.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kRejectAll = 1, kAgreeToAll = 2, kRename = 3;
constexpr Place kGuildYard{kGuildMap, {48, 48}};
constexpr double kRecruitPause = 60;

struct RecruitCalls {
    std::map<int64_t, double> nextAt;  // by guild
};

void answer(Player& player, Guild& guild, const std::vector<GuildMember>& applicants, bool accepted) {
    if (!hasRight(player, GuildPosts::isOfficer)) return;
    for (const GuildMember& applicant : applicants) {
        if (accepted && guild.isFull()) return player.notice("帮派已经人满为患");
        answerApplicant(player.server, guild, applicant.id, accepted);
    }
}

template <bool Accepted>
void onAnswer(Player& player, Guild& guild, const Value& request) {
    answer(player, guild, {{.id = request["id"].toInt64()}}, Accepted);
}

void renameGuild(Player& player, Guild& guild, const std::string& name) {
    if (!hasRight(player, GuildPosts::mayRename)) return;
    if (name == guild.name) return player.notice("帮派已经叫这个名字了");
    if (!acceptsGuildName(player, name)) return;
    if (!pay(player, Goods::item(GuildRules::kRenameItem))) return;
    guild.name = name;
    player.notice("帮派改名成功");
}

void onProcess(Player& player, Guild& guild, const Value& request) {
    const int action = request["1"].toInt();
    if (action == kRename) renameGuild(player, guild, request["2"].toText());
    if (action == kRejectAll || action == kAgreeToAll)
        answer(player, guild, std::vector(guild.applicants), action == kAgreeToAll);
}

void onNotice(Player& player, Guild& guild, const Value& request) {
    const std::string notice = request["notice"].toText();
    if (!hasRight(player, GuildPosts::isOfficer)) return;
    if (!utf8::isValid(notice) || utf8::length(notice) > GuildRules::kLongestNotice)
        return player.notice("帮派宗旨内容过长，请重新输入");
    guild.notice = cleaned(notice);
}

// Null, with a notice, unless the request names a member of a lower post.
GuildMember* subordinate(Player& player, Guild& guild, const Value& request) {
    GuildMember* target = guild.member(request["id"].toInt64());
    if (target && GuildPosts::outranks(postOf(player.server, player.role), target->post)) return target;
    player.notice(target ? "当前职权不够" : "对方不在本帮派中");
    return nullptr;
}

void onSetPost(Player& player, Guild& guild, const Value& request) {
    GuildMember* target = subordinate(player, guild, request);
    if (!target) return;
    const int post = request["post"].toInt(GuildPosts::kNone);
    if (std::ranges::count(GuildPosts::offered(postOf(player.server, player.role), target->post), post) == 0)
        return player.notice("当前职权不够");
    guild.note(GuildLogEntry::kAppointed, {player.role.name, target->name, std::string(GuildPosts::nameOf(post))});
    appoint(player.server, guild, *target, post);
    player.script("s2c_faction_set_post", Value::table({{"name", target->name}}));
}

void onKick(Player& player, Guild& guild, const Value& request) {
    const GuildMember* target = hasRight(player, GuildPosts::mayKick) ? subordinate(player, guild, request) : nullptr;
    if (!target) return;
    guild.note(GuildLogEntry::kKicked, {target->name, player.role.name});
    expel(player.server, guild, target->id);
}

void onQuit(Player& player, Guild& guild, const Value&) {
    if (guild.leader().id == player.role.charid) return player.notice("帮主不能离开帮派哦！");
    guild.note(GuildLogEntry::kLeft, {player.role.name});
    player.role.state<GuildStanding>().quitAt = wallSeconds();
    expel(player.server, guild, player.role.charid);
}

void onDismiss(Player& player, Guild& guild, const Value&) {
    if (guild.leader().id != player.role.charid) return player.notice("你不是帮主，不能解散帮派");
    Server& server = player.server;
    server.service<GuildEvents>().dissolved(guild);
    while (!guild.applicants.empty()) answerApplicant(server, guild, guild.applicants.back().id, false);
    while (!guild.members.empty()) expel(server, guild, guild.members.back().id);
    server.state<Guilds>().byId.erase(int64_t{guild.id});
}

void onLog(Player& player, Guild& guild, const Value& request) {
    const int length = static_cast<int>(guild.log.size());
    Value rows = Value::list();
    for (int i = std::max(0, request["s"].toInt()); i < std::min(length, request["e"].toInt()); ++i) {
        Value row = Value::list({guild.log[i].time, guild.log[i].type});
        for (const std::string& word : guild.log[i].words) row.append(word);
        rows.append(std::move(row));
    }
    player.script("s2c_fct_log", Value::table({{"l", rows}}));
}

void onMapIn(Player& player, Guild&, const Value&) {
    if (isFreeToSetOut(player)) player.server.world.transfer(player, freePlaceNear(kGuildYard));
}

void showOutStrangers(Player& player) {
    const int mapId = player.role.place.mapId;
    if ((mapId == kGuildMap || mapId == kGauntletMap) && !guildOf(player.server, player.role))
        player.server.world.transfer(player, kStartPlace);
}

void onRecruit(Player& player, const Value& request) {
    const Guild* guild = request["type"].toInt() == g_FACTION_XUAN_CHUAN ? requireGuild(player) : nullptr;
    if (!guild) return;
    double& nextAt = player.server.service<RecruitCalls>().nextAt[guild->id];
    if (Clock::monotonic() < nextAt) return player.notice("刚刚宣传过了，请稍后再试");
    nextAt = Clock::monotonic() + kRecruitPause;
    const std::string call = valueToString(guild->level, "级帮派“", escapeRichText(guild->name),
                                           "”广纳贤才！<func='{\"type\":", g_FACTION_XUAN_CHUAN, ",\"id\":", guild->id,
                                           "}'>[申请加入]</func>");
    sendChat(playersOnServerOf(player), chatLine(ChatChannel::World, player.role, call));
    player.notice("已在世界频道宣传本帮");
}

void onDetails(Player& player, const Value& request) {
    Guild* guild = requireGuild(player);
    if (!guild) return;
    const GuildMember* member = guild->member(request["id"].toInt64());
    if (!member) return player.notice("对方不在本帮派中");
    sendDetails(player, *member);
}

}  // namespace

void sendDetails(Player& player, const GuildMember& member) {
    const Role* role = player.server.accounts.findRole(member.id);
    const Attributes attributes = role ? attributesOf(player.server, *role) : attributesAt(member.level, member.job);
    player.send(S2C_OTHER_PLAYER, Value::table({{"id", member.id},
                                                {"name", member.name},
                                                {"level", member.level},
                                                {"job", member.job},
                                                {"degree", attributes.degree()},
                                                {"post", member.post},
                                                {"contribution", member.total}}));
}

void registerGuildOffices(Server& server) {
    onGuildScript(server, "c2s_faction_agree", onAnswer<true>);
    onGuildScript(server, "c2s_faction_reject", onAnswer<false>);
    onGuildScript(server, "c2s_faction_process", onProcess);
    onGuildScript(server, "c2s_faction_notice", onNotice);
    onGuildScript(server, "c2s_faction_set_post", onSetPost);
    onGuildScript(server, "c2s_faction_kick", onKick);
    onGuildScript(server, "c2s_faction_quit", onQuit);
    onGuildScript(server, "c2s_faction_dismiss", onDismiss);
    onGuildScript(server, "c2s_fct_log", onLog);
    onGuildScript(server, "c2s_faction_map_in", onMapIn);
    chatEvents(server).callWanted.connect(onRecruit);
    server.onFrame(C2S_ABILITY, onDetails);
    server.world.arrived.connect([](Player& player) { whenFree(player, showOutStrangers); });
    server.service<GuildEvents>().left.connect([&server](int64_t charid, Guild&) {
        if (Player* player = server.world.find(charid)) whenFree(*player, showOutStrangers);
    });
}

}  // namespace vuro::server
