// The levels of the guild challenge, the prizes for the members who have passed them, and their rankings.
#include <algorithm>

#include "config/combat/JobConf.h"
#include "config/guild/FactionChallengeConf.h"
#include "config/guild/FactionChallengePriseConf.h"
#include "config/guild/GuildRules.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kActivity = 2022, kSupplies = 5001, kRetainerBody = 1000135;
constexpr int kLevels = std::size(FactionChallengeConf::data);
constexpr int kLatest = 1, kFastest = 2, kWeakest = 3;
constexpr size_t kRanked = 10;
constexpr std::pair<int, int> kLeaderSkills[] = {{4, 1004}, {5, 1007}, {10, 1005}};  // by level, as its hint says

struct Pass {
    int64_t time = 0, seconds = 0, power = 0;
    SAVED_FIELDS(time, seconds, power)
};

struct Passes {
    std::vector<Pass> byLevel;
    std::set<int> claimed;  // ids of prizes
    SAVED_AS("guildChallenge", byLevel, claimed)
};

// Until the server stops.
struct Videos {
    static int64_t idOf(int64_t charid, int level) { return charid * 100 + level; }
    std::map<int64_t, Value> byId;
};

int contributionFor(int level) { return 20 + 5 * level; }
int moneyFor(const FactionChallengePriseConf::Row& prize) { return 200 * prize.levelid * prize.taskid; }

// A stand-in has passed as many levels as his own level suggests.
std::optional<Pass> passOf(Server& server, const GuildMember& member, int level) {
    if (member.isStandIn()) {
        if (member.level < 40 + 3 * level) return std::nullopt;
        return Pass{member.lastSeen - (kLevels - level) * 40'000, 40 + 9 * level + member.id % 170, 95 * member.level};
    }
    const Role* role = server.accounts.findRole(member.id);
    if (!role || std::ssize(role->state<Passes>().byLevel) < level) return std::nullopt;
    return role->state<Passes>().byLevel[level - 1];
}

int passedBy(Server& server, const Guild& guild, int level) {
    const auto hasPassed = [&](const GuildMember& member) { return passOf(server, member, level).has_value(); };
    return static_cast<int>(std::ranges::count_if(guild.members, hasPassed));
}

void sendLevels(Player& player) {
    const auto item = [](int id, int count) { return Value::table({{"1", id}, {"2", 0}, {"3", count}}); };
    const auto passed = std::ssize(player.role.state<Passes>().byLevel);
    Value levels = Value::table();
    for (int level = 1; level <= kLevels; ++level) {
        const int state = level <= passed ? 2 : level == passed + 1 ? 1 : 0;
        const Value items =
            Value::list({item(GuildRules::kContributionItem, contributionFor(level)), item(kSupplies, level)});
        levels.set(std::to_string(level), Value::table({{"1", state}, {"2", level <= passed ? 2 : 0}, {"3", items}}));
    }
    player.script("BPTZ_S2C_1", levels);
}

Value prizesOf(Player& player, const Guild& guild, int level) {
    const int passed = passedBy(player.server, guild, level);
    Value tasks = Value::table();
    for (int task = 1; const auto* prize = FactionChallengePriseConf::getDataByKey(level, task); ++task) {
        const int status = player.role.state<Passes>().claimed.contains(prize->id) ? 2 : passed >= prize->members;
        const Value items =
            Value::list({Value::list({kMoneyItem, 0, moneyFor(*prize)}), Value::list({kSupplies, 0, task})});
        tasks.set(std::to_string(task),
                  Value::table({{"1", status}, {"3", passed}, {"4", prize->members}, {"5", items}}));
    }
    return tasks;
}

void onPrizes(Player& player, Guild& guild, const Value& request) {
    Value levels = Value::table();
    for (int level = 1; level <= kLevels; ++level) {
        if (request["guan"].toInt(level) == level) levels.set(std::to_string(level), prizesOf(player, guild, level));
    }
    player.script("BPTZ_S2C_2", levels);
}

void onClaim(Player& player, Guild& guild, const Value& request) {
    const auto* prize = FactionChallengePriseConf::getDataByKey(request["guan"].toInt(), request["index"].toInt());
    if (!prize) return;
    std::set<int>& claimed = player.role.state<Passes>().claimed;
    if (claimed.contains(prize->id)) return player.notice("你已经领取过奖励了");
    if (passedBy(player.server, guild, prize->levelid) < prize->members) return player.notice("通关的帮众还不够多");
    if (!grant(player, Goods::coin(g_COINS_MONEY, moneyFor(*prize)) + Goods::item(kSupplies, prize->taskid))) return;
    claimed.insert(prize->id);
    onPrizes(player, guild, request);
}

void pass(Player& player, int level, const Pass& made, const FightOutcome& outcome) {
    Guild* guild = guildOf(player.server, player.role);
    if (!guild) return;
    player.role.state<Passes>().byLevel.push_back(made);
    player.server.service<Videos>().byId[Videos::idOf(player.role.charid, level)] = outcome.videos[0];
    const Goods contribution = earnForGuild(player, contributionFor(level), contributionFor(level));
    countActivity(player, kActivity);
    if (level == kLevels) player.script("s2c_stopEvent", Value::table({{"id", kActivity}}));
    tellGuild(player.server, *guild, "BPTZ_S2C_3",
              Value::table({{std::to_string(level), passedBy(player.server, *guild, level)}}));
    sendLevels(player);
    showVerdict(player, valueToString("帮派挑战第", level, "关胜利"),
                contribution + outcome.gainsOf(player.role.charid));
}

void onChallenge(Player& player, Guild&, const Value& request) {
    const auto* row = FactionChallengeConf::getDataById(request["guan"].toInt());
    if (!row || !isFreeToSetOut(player) || !requireActivity(player, kActivity)) return;
    if (row->id != std::ssize(player.role.state<Passes>().byLevel) + 1) return player.notice("现在不能挑战这一关");
    const int level = 26 + 4 * row->id;
    FightSetup setup{.sides = {{{}, {guildFoe(valueToString(row->name, "守将"), row->bodyid, level, 4)}}},
                     .rewards = {{player.role.charid, Goods::item(kSupplies, row->id)}}};
    for (const auto& [stage, skill] : kLeaderSkills) {
        if (stage == row->id) setup.sides[1].front().skills.push_back({skill, row->id});
    }
    for (int i = 0; i < (row->id + 2) / 4; ++i) setup.sides[1].push_back(guildFoe("随从", kRetainerBody, level - 10));
    const int64_t power = attributesOf(player.server, player.role).degree();
    fightForGuild(player, setup, [row, power, began = wallSeconds()](Player& fighter, const FightOutcome& outcome) {
        if (outcome.wonBy(fighter.role.charid))
            pass(fighter, row->id, {wallSeconds(), wallSeconds() - began, power}, outcome);
    });
}

struct Ranked {
    const GuildMember* member;
    const Guild* guild;
    int64_t measure;
};

std::vector<Ranked> rankingOf(Player& player, int jobClass, int level, int kind) {
    std::vector<Ranked> ranking;
    for (const Guild* guild : guildsOf(player.server, player.role.serverid)) {
        for (const GuildMember& member : guild->members) {
            const auto made = jobClassOf(member.job) == jobClass ? passOf(player.server, member, level) : std::nullopt;
            if (made)
                ranking.push_back({&member, guild,
                                   kind == kLatest    ? made->time
                                   : kind == kFastest ? made->seconds
                                                      : made->power});
        }
    }
    std::ranges::stable_sort(ranking, {},
                             [&](const Ranked& one) { return kind == kLatest ? -one.measure : one.measure; });
    return ranking;
}

void onRanking(Player& player, const Value& request) {
    const int type = request["type"].toInt(), level = type % 1000 / 10, kind = type % 10;
    if (type / 10000 != 3 || !FactionChallengeConf::getDataById(level) || kind < kLatest || kind > kWeakest)
        return player.notice("该排行榜暂未开放");
    Value reply = Value::table({{"type", type}}), rows = Value::list();
    for (size_t place = 1; const auto& [member, guild, measure] : rankingOf(player, type / 1000 % 10, level, kind)) {
        const int64_t video = Videos::idOf(member->id, level);
        const bool filmed = player.server.service<Videos>().byId.contains(video);
        const Value row = Value::list({place, member->id, member->name, measure, guild->name, filmed ? video : 0});
        if (member->id == player.role.charid) reply.set("own", row);
        if (place++ <= kRanked) rows.append(row);
    }
    player.send(S2C_RANKING_INFO, reply.set("data", rows));
}

void onDetails(Player& player, const Value& request) {
    for (Guild* guild : guildsOf(player.server, player.role.serverid)) {
        if (const GuildMember* member = guild->member(request["charid"].toInt64())) return sendDetails(player, *member);
    }
    player.notice("找不到这个人");
}

void onVideo(Player& player, const Value& request) {
    const Value* video = findValue(player.server.service<Videos>().byId, request["video"].toInt64());
    video ? playVideo(player, *video) : player.notice("这段录像已经过期");
}

}  // namespace

void registerGuildChallenge(Server& server) {
    offerActivity(server, kActivity);
    server.service<CalendarEvents>().isOver[kActivity] = [](const Role& role) {
        return role.state<Passes>().byLevel.size() >= kLevels;
    };
    onGuildScript(server, "BPTZ_C2S_1", [](Player& player, Guild&, const Value&) { sendLevels(player); });
    onGuildScript(server, "BPTZ_C2S_2", onPrizes);
    onGuildScript(server, "BPTZ_C2S_3", onChallenge);
    onGuildScript(server, "BPTZ_C2S_4", onClaim);
    server.onScript("BPTZ_C2S_5", onVideo);
    server.onFrame(C2S_RANKING_GET, onRanking);
    server.onFrame(C2S_RANKING_DETAIL, onDetails);
}

}  // namespace vuro::server
