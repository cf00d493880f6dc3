// How a member earns contribution: donations, worship and the steward's errands.
#include "config/combat/ExpConf.h"
#include "config/guild/GuildRules.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

using namespace GuildRules;

constexpr int kWorshipsADay = 1, kDonationShares = 5;
constexpr int kErrandActivity = Activities::bangPaiRenWuId, kErrandContribution = 20, kErrandSilver = 20'000;
constexpr int kThief = 10005, kArcher = 10007;

// It goes with the role, so that changing guilds renews nothing.
struct GuildDay {
    std::string day;
    std::array<int64_t, 3> donated{};
    int worships = 0;
    SAVED_AS("guildDay", day, donated, worships)
};

struct Worshippers {
    std::string day;
    std::map<int64_t, int> byGuild;
    SAVED_AS("guildWorships", day, byGuild)
};

GuildDay& dayOf(Player& player) { return ofToday(player.role.state<GuildDay>()); }

struct Rate {
    int64_t unit, contribution, exp;
};
constexpr Rate kRates[] = {{10'000, 5, 10}, {1, 10, 20}, {1, kContributionPerGold, kExpPerGold}};

Goods donationOf(int kind, int64_t amount) {
    if (kind == kItems) return Goods::item(kDonationItem, static_cast<int>(amount));
    return Goods::coin(kind == kSilver ? g_COINS_MONEY : g_COINS_COIN, amount);
}

void onDonate(Player& player, Guild& guild, const Value& request) {
    const int kind = request["type"].toInt(-1);
    const int64_t amount = request["cnt"].toInt64();
    const auto refuse = [&] { player.script("s2c_faction_donate", Value::table({{"rst", 0}})); };
    if (kind < kSilver || kind > kGold || amount <= 0 || amount % kRates[kind].unit != 0) return refuse();
    int64_t& donated = dayOf(player).donated[kind];
    // What exceeds the day's limit stays with the giver.
    const int64_t taken = std::min(amount, kDonationLimits[kind] - donated);
    if (taken <= 0) return player.notice("今天的捐赠已达上限");
    if (!pay(player, donationOf(kind, taken))) return refuse();
    donated += taken;
    const auto [unit, contribution, exp] = kRates[kind];
    const int64_t units = taken / unit;
    if (kind == kGold) {
        guild.note(GuildLogEntry::kDonated, {player.role.name, valueToString(taken)});
        handOutPacket(player, guild, taken, kDonationShares, valueToString("我为帮派捐赠了", taken, "元宝！"), true);
    }
    earnForGuild(player, units * contribution, units * exp);
    player.script(
        "s2c_faction_donate",
        Value::table(
            {{"rst", 1}, {"exp", units * exp}, {"contri", units * contribution}, {"type", kind}, {"cnt", donated}}));
}

void onDonated(Player& player, Guild&, const Value&) {
    const auto& donated = dayOf(player).donated;
    player.script("s2c_faction_donate_value",
                  Value::table({{"money", donated[kSilver]}, {"item", donated[kItems]}, {"coin", donated[kGold]}}));
}

int& worshipsOf(Server& server, const Guild& guild) { return ofToday(server.state<Worshippers>()).byGuild[guild.id]; }

Value worshipCounts(Player& player, const Guild& guild) {
    return Value::table({{"total", worshipsOf(player.server, guild)}, {"cnt", kWorshipsADay - dayOf(player).worships}});
}

void onWorshipInfo(Player& player, Guild& guild, const Value&) {
    player.script("s2c_faction_pray_info", worshipCounts(player, guild));
}

void onWorship(Player& player, Guild& guild, const Value& request) {
    const int kind = request["type"].toInt(-1);
    if (kind < 0 || kind >= std::ssize(kWorships)) return player.script("s2c_faction_pray", Value::table({{"rst", 0}}));
    if (dayOf(player).worships >= kWorshipsADay) return player.notice("今天已经祭天过了");
    const Worship& worship = kWorships[kind];
    if (!trade(player, Goods::coin(worship.coin, worship.price), Goods::item(worship.itemId, worship.expItem))) return;
    ++dayOf(player).worships;
    ++worshipsOf(player.server, guild);
    if (worship.coin == g_COINS_GMONEY)  // the log's text counts gold coins
        guild.note(GuildLogEntry::kWorshipped, {player.role.name, valueToString(worship.price)});
    earnForGuild(player, worship.bg, worship.exp);
    player.script("s2c_faction_pray", worshipCounts(player, guild).set("rst", 1));
}

Goods countErrand(Player& player) {
    const Goods contribution = earnForGuild(player, kErrandContribution, kErrandContribution);
    return countActivity(player, kErrandActivity) + contribution;
}

}  // namespace

void startGuildErrand(Player& player) {
    if (!requireGuild(player)) return;
    if (timesLeft(player.role, kErrandActivity) == 0) return player.notice("今天的帮派任务已经做完了");
    const int level = player.role.level;
    const Goods reward = Goods::item(kDonationItem) + Goods::coin(g_COINS_MONEY, kErrandSilver) +
                         Goods{.exp = expConf::barOf(level) / 50};
    const std::vector thieves{monster(kThief, level), monster(kThief, level), monster(kArcher, level)};
    fightForGuild(player,
                  {.sides = {{{}, thieves}},
                   .rewards = {{player.role.charid, reward}},
                   .paid = countErrand,
                   .namesReward = false},
                  [](Player& fighter, const FightOutcome& outcome) {
                      const int64_t charid = fighter.role.charid;
                      if (outcome.wonBy(charid))
                          endRun(fighter, kErrandActivity, "战斗胜利", outcome.gainsOf(charid), startGuildErrand);
                  });
}

void registerGuildGifts(Server& server) {
    offerActivity(server, kErrandActivity);
    onGuildScript(server, "c2s_faction_donate", onDonate);
    onGuildQuery(server, "c2s_faction_donate_value", onDonated);
    onGuildScript(server, "c2s_faction_pray_info", onWorshipInfo);
    onGuildScript(server, "c2s_faction_pray", onWorship);
}

}  // namespace vuro::server
