// Pays the day's remaining runs of an activity without their fights, to a role that has won it once.
#include "config/activities/ActivityConf.h"
#include "config/activities/SweepConf.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

using namespace SweepConf;

constexpr int kSeniorBossCoins = 100, kSeniorBossGold = 10, kBossContribution = 20;

struct Runs {
    int done = 0, allowed = 0;
};

// The day's first fight with the guild boss is the junior one, all others are senior.
Runs runsOf(Player& player, const Row& row) {
    const ActivityRow& activity = *ActivityConf::getDataById(row.id);
    if (!isActivityOffered(player.server, row.id) || player.role.level < activity.level ||
        !hasEverDone(player.role, row.id))
        return {};
    if (row.needsGuild() && !guildOf(player.server, player.role)) return {};
    const int done = timesDone(player.role, row.id);
    if (row.sid == kJuniorBoss) return {std::min(done, 1), 1};
    if (row.sid == kSeniorBoss) return {std::max(done - 1, 0), activity.totalCnt - 1};
    return {done, activity.totalCnt};
}

Goods priceOf(const Row& row, int runs) {
    if (row.sid != kSeniorBoss) return {};
    return Goods::coin(g_COINS_GMONEY, kSeniorBossCoins * runs) + Goods::coin(g_COINS_COIN, kSeniorBossGold * runs);
}

// Answers what it brought.
Goods sweep(Player& player, const Row& row) {
    const auto [done, allowed] = runsOf(player, row);
    const int runs = allowed - done;
    if (runs <= 0 || (row.sid == kSeniorBoss && timesDone(player.role, row.id) == 0)) return {};
    Goods gains = rewardForRuns(player.role, row.id, runs);
    gains.exp = expTaken(player.role, gains.exp);
    if (!trade(player, priceOf(row, runs), gains)) return {};
    if (row.needsGuild()) gains = gains + earnForGuild(player, kBossContribution * runs, kBossContribution * runs);
    return gains + countActivity(player, row.id, runs);
}

Goods sweepAll(Player& player, const Value& ids) {
    Goods gains;
    for (const Row& row : kRows) {
        if (std::ranges::count(ids.items(), Value(row.sid)) > 0) gains = gains + sweep(player, row);
    }
    gains.items = summedUp(gains.items);
    return gains;
}

void onSweep(Player& player, const Value& request) {
    Goods gains;
    if (isInstance(player.role.place.mapId)) {
        player.notice("副本里不能使用此功能，请先离开副本");
    } else if (!refuseWhileFighting(player)) {
        gains = sweepAll(player, request["ids"]);
    }
    openSweep(player);
    if (!gains.isEmpty()) showSuccess(player, "扫荡完成", gains);
}

}  // namespace

void openSweep(Player& player) {
    Value progress = Value::table();
    for (const Row& row : kRows) {
        const auto [done, allowed] = runsOf(player, row);
        progress.set(std::to_string(row.sid), Value::table({{"100", done}, {"101", allowed}}));
    }
    player.script("SDM_S2C_1", progress);
}

void registerSweep(Server& server) {
    server.onScript("SDM_C2S_1", [](Player& player, const Value&) { openSweep(player); });
    server.onScript("SDM_C2S_2", onSweep);
}

}  // namespace vuro::server
