// Two bosses a day, whose life the whole guild wears down, one member at a time.
#include <algorithm>

#include "config/guild/FactionBossConf.h"
#include "config/guild/GuildRules.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kActivity = 1003, kRounds = 5, kScale = 150;
constexpr int kHardiness = 45;
constexpr int kLeastReward = 10, kRewardForAllLife = 100;
constexpr int kStandInFighters = 6;

struct Boss {
    static constexpr int64_t kLife = 1'000'000;

    std::string day;
    int index = 0, id = 1;
    int64_t hp = kLife, maxhp = kLife;
    std::map<int64_t, int64_t> damages;  // by character id, as they were seen in the fights
    std::weak_ptr<battle::Fight> fight;
    SAVED_FIELDS(day, index, id, hp, maxhp, damages)
};

struct Bosses {
    std::map<int64_t, Boss> byGuild;
    SAVED_AS("guildBosses", byGuild)
};

// It meets each member at his own level, so that all can wear it down.
battle::Fighter fighterOf(const Boss& boss, int level) {
    const FactionBossConf::Row& row = *FactionBossConf::getData(std::clamp(boss.id, 1, FactionBossConf::getMaxNum()));
    battle::Fighter foe = guildFoe(row.name, row.body, level, kHardiness);
    const int64_t life = boss.hp > 0 ? boss.hp : boss.maxhp;
    setLife(foe, foe.maxLife() * life / std::max<int64_t>(boss.maxhp, 1), foe.maxLife());
    foe.boss = true;
    foe.scale = kScale;
    for (const int skill : row.skill) foe.skills.push_back({skill});
    return foe;
}

// Some stand-ins have had their turn already.
Boss summon(const Guild& guild, int index) {
    const int id = 1 + static_cast<int>((dayNumber() * 2 + index) % FactionBossConf::getMaxNum());
    Boss boss{.day = today(), .index = index, .id = id};
    for (const GuildMember& member : guild.members) {
        if (!member.isStandIn() || std::ssize(boss.damages) == kStandInFighters) continue;
        boss.hp -= boss.maxhp * member.level / 1000;
        boss.damages[member.id] = fighterOf({.id = id}, member.level).maxLife() * member.level / 1000;
    }
    return boss;
}

Boss& bossOf(Server& server, const Guild& guild) {
    Boss& boss = server.state<Bosses>().byGuild[guild.id];
    if (boss.day != today()) boss = summon(guild, 0);
    return boss;
}

bool isBusy(const Boss& boss) {
    const auto fight = boss.fight.lock();
    return fight && fight->phase() != battle::Fight::Phase::Over;
}

void sendState(Player& player) {
    const Guild* guild = guildOf(player.server, player.role);
    if (!guild) return;
    const Boss& boss = bossOf(player.server, *guild);
    const battle::Fighter foe = fighterOf(boss, player.role.level);  // its life is shown as he strikes it
    const int done = timesDone(player.role, kActivity);
    player.script("S32", Value::table({{"1", boss.id},
                                       {"2", player.role.level},
                                       {"3", boss.index},
                                       {"4", boss.hp > 0 ? foe.life() : 0},
                                       {"5", foe.maxLife()},
                                       {"10", isBusy(boss) ? 0 : 1},
                                       {"11", done},
                                       {"12", done + timesLeft(player.role, kActivity)}}));
}

struct Attack {
    int64_t guildId = 0;
    std::string day;                   // whose boss it was
    int64_t damage = 0, lostLife = 0;  // in the fight, and of the guild's boss
    Verdict verdict = Verdict::Counted;
};

void settle(Player& player, const Attack& attack) {
    Guild* guild = findGuild(player.server, attack.guildId);
    if (!guild) return;
    Boss& boss = bossOf(player.server, *guild);
    if (!guild->member(player.role.charid)) return;
    const bool felled = boss.day == attack.day && boss.hp > 0 && boss.hp <= attack.lostLife;
    if (boss.day == attack.day) {
        boss.hp = std::max<int64_t>(boss.hp - attack.lostLife, 0);
        boss.damages[player.role.charid] += attack.damage;
    }
    const int64_t reward = kLeastReward + kRewardForAllLife * attack.lostLife / std::max<int64_t>(boss.maxhp, 1);
    const Goods gains = earnForGuild(player, reward, reward) + Goods::item(GuildRules::kGuildExpItem, int(reward));
    showVerdict(player,
                valueToString("削去BOSS ", 100 * attack.lostLife / std::max<int64_t>(boss.maxhp, 1), "%的生命",
                              felled ? "，BOSS倒下了！" : ""),
                gains, attack.verdict);
}

// A fallen boss can still be pursued, for the ranking and the reward.
void onFight(Player& player, Guild& guild, const Value&) {
    if (!isFreeToSetOut(player) || !requireActivity(player, kActivity)) return;
    if (timesLeft(player.role, kActivity) <= 0) return player.notice("今天的次数已经用完！");
    Boss& boss = bossOf(player.server, guild);
    if (isBusy(boss)) return player.notice("有帮众正在挑战BOSS，请稍候");
    const battle::Fighter foe = fighterOf(boss, player.role.level);
    const auto ended = [attack = Attack{guild.id, boss.day}, hp = boss.hp > 0 ? boss.hp : boss.maxhp,
                        life = foe.life()](Player& fighter, const FightOutcome& outcome) mutable {
        attack.damage = std::ranges::find(outcome.fighters, 1, &battle::Fighter::side)->taken;
        attack.lostLife = std::min(hp * attack.damage / life, hp);  // a furious one has had more to lose
        const bool givenUp = std::ranges::any_of(outcome.fighters, [&](const battle::Fighter& one) {
            return one.owner == fighter.role.charid && one.kind == battle::Kind::Role &&
                   one.state == battle::State::Left;
        });
        if (givenUp) attack.verdict = Verdict::Lost;
        if (outcome.wonBy(fighter.role.charid)) attack.verdict = Verdict::Won;
        settle(fighter, attack);
    };
    boss.fight = fightForGuild(
        player, {.sides = {{{}, {foe}}}, .mostRounds = kRounds, .othersWait = true, .sendsResult = false}, ended);
    if (isBusy(boss)) countActivity(player, kActivity);
}

void onRanking(Player& player, Guild& guild, const Value&) {
    std::vector<std::pair<int64_t, const GuildMember*>> ranked;
    for (const auto& [charid, damage] : bossOf(player.server, guild).damages) {
        if (const GuildMember* member = guild.member(charid)) ranked.emplace_back(damage, member);
    }
    std::ranges::stable_sort(ranked, std::greater(), [](const auto& entry) { return entry.first; });
    const auto rowOf = [](const GuildMember& member, int64_t damage) {
        return Value::table(
            {{"1", member.id}, {"2", member.name}, {"3", member.job}, {"4", member.level}, {"5", damage}});
    };
    const auto own = std::ranges::find(ranked, player.role.charid, [](const auto& entry) { return entry.second->id; });
    Value rows = Value::list({rowOf(memberFor(player.role), own == ranked.end() ? 0 : own->first)});
    for (const auto& [damage, member] : ranked) rows.append(rowOf(*member, damage));
    player.script("S33", rows);
}

void onReset(Player& player, Guild& guild, const Value&) {
    if (!hasRight(player, GuildPosts::isOfficer)) return;
    Boss& boss = bossOf(player.server, guild);
    if (boss.hp > 0) return player.notice("BOSS还没有被击败");
    if (boss.index > 0) return player.notice("今天已经重置过了");
    if (isBusy(boss)) return player.notice("有帮众正在挑战BOSS，请稍候");
    using FactionBossConf::kResetLiveness;
    if (guild.liveness < kResetLiveness) return player.notice(valueToString("重置需要", kResetLiveness, "帮派活跃"));
    guild.liveness -= kResetLiveness;
    guild.note(GuildLogEntry::kBossReset, {player.role.name, valueToString(kResetLiveness)});
    boss = summon(guild, 1);
}

}  // namespace

void registerGuildBoss(Server& server) {
    offerActivity(server, kActivity);
    for (const char* request : {"c2s_fb_info", "c2s_fb_hp", "c2s_faction_boss_lock"})
        server.onScript(request, [](Player& player, const Value&) { sendState(player); });
    for (const char* request : {"c2s_fb_fight", "c2s_faction_boss_fight"}) onGuildScript(server, request, onFight);
    for (const char* request : {"c2s_fb_ranking", "c2s_faction_boss_rank"}) onGuildScript(server, request, onRanking);
    onGuildScript(server, "c2s_fb_reset", onReset);
    server.publish(sendState);
    server.service<GuildEvents>().dissolved.connect(
        [&server](Guild& guild) { server.state<Bosses>().byGuild.erase(guild.id); });
}

}  // namespace vuro::server
