// Finding, founding and joining a guild.
#include <algorithm>

#include "base/Utf8.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/guild/GuildRules.h"
#include "config/shop/VipConf.h"
#include "config/words/NameFiltersConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kPageLength = 10;
constexpr int kJoinLevel = FunOpenTipsConf::levelOf(g_OpenFunBP);
constexpr size_t kMostApplicants = 100;
constexpr int64_t kPauseAfterQuitting = 2 * 3600, kStandInAnswerSeconds = 3;

Value rowOf(Guild& guild) {
    return Value::table({{"id", guild.id},
                         {"name", guild.name},
                         {"level", guild.level},
                         {"c_name", guild.leader().name},
                         {"count", guild.members.size()},
                         {"max_cnt", guild.capacity()}});
}

Guild* guildNamedBy(Player& player, const Value& request) {
    Guild* guild = findGuild(player.server, request["id"].toInt64());
    return guild && guild->serverid == player.role.serverid ? guild : nullptr;
}

bool hasApplied(const Guild& guild, const Role& role) {
    return std::ranges::count(guild.applicants, role.charid, &GuildMember::id) > 0;
}

void sendApplied(Player& player) {
    const Value ids = listOf(guildsOf(player.server, player.role.serverid), [&](const Guild* guild) {
        return hasApplied(*guild, player.role) ? Value(guild->id) : Value();
    });
    player.script("s2c_apply_faction_list", Value::table({{"list", ids}}));
}

void onList(Player& player, const Value& request) {
    const std::vector<Guild*> guilds = guildsOf(player.server, player.role.serverid);
    const int count = static_cast<int>(guilds.size());
    const int pages = std::max(1, (count + kPageLength - 1) / kPageLength);
    const int page = std::clamp(request["page"].toInt(), 1, pages);
    Value rows = Value::list();
    for (int i = (page - 1) * kPageLength; i < std::min(count, page * kPageLength); ++i) rows.append(rowOf(*guilds[i]));
    player.script("s2c_faction_list", Value::table({{"max", pages}, {"cur", page}, {"list", rows}}));
    sendApplied(player);
}

void onSearch(Player& player, const Value& request) {
    Guild* guild = guildNamedBy(player, request);
    player.script("s2c_faction_search",
                  guild ? rowOf(*guild).set("notice", guild->notice) : Value::table({{"none", 1}}));
}

void onNoticeWanted(Player& player, const Value& request) {
    if (const Guild* guild = guildNamedBy(player, request))
        player.script("s2c_faction_notice", Value::table({{"id", guild->id}, {"notice", guild->notice}}));
}

void onContact(Player& player, const Value& request) {
    Guild* guild = guildNamedBy(player, request);
    if (!guild) return player.notice("该帮派不存在");
    const GuildMember& leader = guild->leader();
    if (leader.standInOnline) return player.notice("对方一心修行，无暇闲谈");
    player.script("s2c_faction_contact", Value::table({{"cid", isOnline(player.server, leader) ? leader.id : 0},
                                                       {"name", leader.name},
                                                       {"level", leader.level},
                                                       {"job", leader.job},
                                                       {"hd", leader.head},
                                                       {"fct", guild->name}}));
}

// Empty when there is none.
std::string objectionToJoining(Player& player) {
    if (guildOf(player.server, player.role)) return "你已经有帮派了";
    if (player.role.level < kJoinLevel) return valueToString(kJoinLevel, "级开放帮派");
    return {};
}

std::string objectionToApplying(Player& player) {
    if (std::string objection = objectionToJoining(player); !objection.empty()) return objection;
    const int64_t freeAt = player.role.state<GuildStanding>().quitAt + kPauseAfterQuitting;
    const bool tooSoon = !hasCome(freeAt, kPauseAfterQuitting);
    return tooSoon ? "离帮后2小时之内不能申请入帮" : "";
}

std::string_view objectionOf(const Guild& guild, const Role& role) {
    if (hasApplied(guild, role)) return "您已经对该帮派发起过申请，请等候审批";
    if (guild.isFull()) return "申请帮派成员数量已达上限";
    return guild.applicants.size() >= kMostApplicants ? "该帮派的申请列表已满" : "";
}

void applyTo(Player& player, const std::vector<Guild*>& guilds) {
    for (Guild* guild : guilds) guild->applicants.push_back(memberFor(player.role));
    player.script("s2c_apply_faction");
    sendApplied(player);
}

void onApply(Player& player, const Value& request) {
    if (refuse(player, objectionToApplying(player))) return;
    Guild* guild = guildNamedBy(player, request);
    if (!guild) return player.notice("该帮派不存在");
    if (refuse(player, objectionOf(*guild, player.role))) return;
    applyTo(player, {guild});
}

void onApplyToAll(Player& player, const Value&) {
    if (refuse(player, objectionToApplying(player))) return;
    std::vector<Guild*> guilds = guildsOf(player.server, player.role.serverid);
    std::erase_if(guilds, [&](const Guild* guild) { return !objectionOf(*guild, player.role).empty(); });
    if (guilds.empty()) return player.notice("没有可以申请的帮派");
    applyTo(player, guilds);
}

void onCreate(Player& player, const Value& request) {
    const std::string name = request["name"].toText();
    if (refuse(player, objectionToJoining(player))) return;
    if (VipConf::getFaction(player.role.vip) != 1) return player.notice("VIP等级不足");
    if (!acceptsGuildName(player, name) || !pay(player, Goods::coin(g_COINS_GMONEY, GuildRules::kFoundingPrice)))
        return;
    Guilds& guilds = player.server.state<Guilds>();
    const int64_t id = guilds.nextId++;
    Guild& guild =
        guilds.byId[id] = {.id = id, .serverid = player.role.serverid, .name = name, .foundedAt = wallSeconds()};
    GuildMember founder = memberFor(player.role);
    founder.post = GuildPosts::kLeader;
    admit(player.server, guild, founder);
    player.script("s2c_create_faction");
    announce(player, valueToString(escapeRichText(player.role.name), "创立了帮派“", escapeRichText(name), "”！"));
    bringStandInApplicants(player.server, guild);
}

void letStandInsAnswer(Server& server) {
    for (auto& [id, guild] : server.state<Guilds>().byId) {
        if (guild.applicants.empty() || !guild.leader().isStandIn()) continue;
        const GuildMember& oldest = guild.applicants.front();
        if (hasCome(oldest.lastSeen + kStandInAnswerSeconds, kStandInAnswerSeconds))
            answerApplicant(server, guild, oldest.id, !guild.isFull());
    }
}

// So that a role that starts high enough for a guild can also found one.
void equipNewcomer(const Server& server, Role& role) {
    if (server.options.inhabited && role.level >= kJoinLevel)
        role.vip = std::max(role.vip, VipConf::lowestLevelWith(VIP_FACTION));
}

}  // namespace

bool acceptsGuildName(Player& player, const std::string& name) {
    const bool wellFormed = !name.empty() && utf8::isValid(name) && name.find(' ') == name.npos &&
                            Func::getGBKCharNumber(name) <= GuildRules::kWidestName &&
                            !Func::checkSpecialCharByTxt(name);
    if (const auto word = wellFormed ? checkName(name) : std::nullopt) {
        player.notice("帮派名有过滤字" + escapeRichText(*word) + "，请重新输入");
        return false;
    }
    const bool taken = std::ranges::count(guildsOf(player.server, player.role.serverid), name, &Guild::name) > 0;
    if (!wellFormed) player.notice("这个帮派名字不能使用");
    if (taken) player.notice("这个帮派名字已经有人用了");
    return wellFormed && !taken;
}

void answerApplicant(Server& server, Guild& guild, int64_t charid, bool accepted) {
    const auto request = std::ranges::find(guild.applicants, charid, &GuildMember::id);
    if (request == guild.applicants.end()) return;
    const GuildMember applicant = *request;
    guild.applicants.erase(request);
    if (accepted) {
        admit(server, guild, applicant);
        mailIfAway(server, charid, "你已加入帮派“" + escapeRichText(guild.name) + "”。");
    }
    if (Player* player = server.world.find(charid)) {
        player->script(accepted ? "s2c_faction_agree" : "s2c_faction_reject", Value::table({{"name", guild.name}}));
        sendApplied(*player);
    }
}

void registerGuildJoining(Server& server) {
    server.onScript("c2s_faction_list", onList);
    server.onScript("c2s_faction_search", onSearch);
    server.onScript("c2s_faction_notice_get", onNoticeWanted);
    server.onScript("c2s_faction_contact", onContact);
    server.onScript("c2s_apply_faction", onApply);
    server.onScript("c2s_apply_factions", onApplyToAll);
    server.onScript("c2s_create_faction", onCreate);
    server.ticked.connect([&server] { letStandInsAnswer(server); });
    server.roleCreated.connect([&server](Role& role) { equipNewcomer(server, role); });
}

}  // namespace vuro::server
