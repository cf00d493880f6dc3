// The arena: each role climbs a ladder of stand-ins, who grow stronger towards the top.

#include <utility>

#include "config/contests/ChanllengeRankRewardConf.h"
#include "config/shop/VipConf.h"
#include "core/constants/Battle.h"
#include "core/func/RichEscape.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/chat/Chat.h"
#include "server/features/contests/Rivals.h"
#include "server/features/contests/Squads.h"
#include "server/features/pay/Vip.h"

namespace vuro::server {

namespace {

constexpr int kActivity = 1005, kFirstRank = 100, kTriesADay = 5, kTriesSold = 5, kTriesPrice = 50;
constexpr int kMoneyALevel = 1000, kGoldAPlace = 2;  // bought tries bring no more silver than their gold
constexpr size_t kReportsKept = 10;

struct Report {
    std::string foe;
    int won = 0, rank = 0;
    SAVED_FIELDS(foe, won, rank)
};

struct Ladder {
    int rank = kFirstRank, best = kFirstRank;
    std::string day;
    int tries = 0, bought = 0;  // of the tries left; the free ones go first, and lapse at midnight
    int purchases = 0;
    int64_t triesAddedAt = 0;
    bool foughtToday = false;
    std::deque<Report> reports;  // newest first
    SAVED_AS("arena", rank, best, day, tries, bought, purchases, triesAddedAt, foughtToday, reports)
};

void payDailyPrize(Player& player, int rank) {
    const auto* band = ChanllengeRankRewardConf::getRankReward(rank);
    if (!band) return;
    const Goods prize = Goods::coin(g_COINS_MONEY, band->currency) + Goods::coin(g_COINS_GMONEY, band->diamond) +
                        Goods::listed(band->items);
    const std::string news = valueToString("获得竞技场第", rank, "名的每日奖励");
    const Goods gains = deliver(player.server, player.role, {"竞技场每日奖励", news, prize});
    player.notice(valueToString(news, "：", inWords(gains)));
}

// The first look on a new day renews the tries, and pays for the last day on which he fought.
Ladder& ladderOf(Player& player) {
    Ladder& ladder = player.role.state<Ladder>();
    if (ladder.day == today()) return ladder;
    ladder.day = today();
    ladder.tries = kTriesADay + ladder.bought;
    ladder.purchases = 0;
    ladder.triesAddedAt = wallSeconds();
    if (std::exchange(ladder.foughtToday, false)) payDailyPrize(player, ladder.rank);
    return ladder;
}

// Three above him; near the top, the nearest below fill up.
std::set<int> opponentsOf(int rank) {
    std::set<int> ranks{rank * 7 / 10, rank * 17 / 20, rank - 1};
    ranks.erase(0);
    for (int other = std::max(rank - 3, 1); ranks.size() < 3; ++other) {
        if (other != rank) ranks.insert(other);
    }
    return ranks;
}

// The best are some levels above him, the last a sixth below.
Rival rivalAt(int rank, const Role& role) {
    const int level = std::max(role.level + 6 - rank / 3, role.level * 85 / 100);
    return {100 + rank, std::clamp(level, 1, kTopLevel), 4 - rank / 30};
}

void sendInfo(Player& player) {
    const Ladder& ladder = ladderOf(player);
    Value opponents = Value::list();
    for (const int rank : opponentsOf(ladder.rank)) {
        const Rival rival = rivalAt(rank, player.role);
        opponents.append(
            Value::table({{"rank", rank}, {"name", rival.name()}, {"level", rival.level}, {"body", rival.job()}}));
        const Value bodies = listOf(rival.helpers(), [](const General& helper) { return helper.row->shape; });
        player.send(S2C_PKRANKING_ARRAY, Value::table({{"rank", rank}, {"bodies", bodies}}));
    }
    player.send(S2C_PKRANKING_INFO,
                Value::table({{"rank", ladder.rank}, {"hst", ladder.best}, {"opponents", opponents}}));
    player.send(S2C_PKRANKING_TIMES, Value::table({{"1", ladder.tries}, {"2", ladder.triesAddedAt}}));
}

void sendReports(Player& player) { player.send(S2C_PKRANKING_REPORT, toSaved(player.role.state<Ladder>().reports)); }

void sendRankChange(Player& player, bool changed) {
    player.send(S2C_PKRANKING_CHANGE, Value::table({{"state", changed ? 1 : 0}}));
}

void payRecord(Player& player, Ladder& ladder) {
    const int gold = (ladder.best - ladder.rank) * kGoldAPlace;
    grant(player, Goods::coin(g_COINS_COIN, gold));
    player.send(S2C_PKRANKING_HIGHEST, Value::table({{"coin", gold}, {"hst", ladder.best}, {"rank", ladder.rank}}));
    ladder.best = ladder.rank;
}

void countFight(Player& player, int rank, const FightOutcome& outcome) {
    Ladder& ladder = ladderOf(player);
    const bool won = outcome.wonBy(player.role.charid);
    const bool climbs = won && rank < ladder.rank;
    if (climbs) ladder.rank = rank;
    if (climbs && rank == 1) announce(player, escapeRichText(player.role.name) + "登上了竞技场的榜首！");
    ladder.foughtToday = true;
    const std::string foe = rivalAt(rank, player.role).name();
    ladder.reports.push_front({foe, won, ladder.rank});
    ladder.reports.resize(std::min(ladder.reports.size(), kReportsKept));
    countActivity(player, kActivity);
    player.report("s2cPKRankingResult", Value::table({{"status", won ? 1 : 0}}));
    if (won) {
        const std::string rise = climbs ? valueToString("升至第", rank, "名，") : "";
        showVerdict(player, valueToString("战胜", foe, "，", rise, "还可挑战", ladder.tries, "次"),
                    outcome.gainsOf(player.role.charid));
    } else {
        player.notice(valueToString("竞技场败给了", foe, "，还可挑战", ladder.tries, "次"));
    }
    if (ladder.rank < ladder.best) payRecord(player, ladder);
    sendRankChange(player, climbs);
}

void onFight(Player& player, const Value& request) {
    if (!requireActivity(player, kActivity) || refuseWhileFighting(player)) return;
    Ladder& ladder = ladderOf(player);
    const int rank = request["rank"].toInt();
    if (!opponentsOf(ladder.rank).contains(rank)) return player.notice("对手的排名已经变化");
    if (ladder.tries <= 0) {
        if (refuseToSell(player, VIP_ARENA_COUNT, ladder.purchases)) return;
        const int purchasesLeft = VipConf::getBuyArenaCountUse(player.role.vip) - ladder.purchases;
        return player.script("s2c_pvp_times_info",
                             Value::table({{"leftTimes", purchasesLeft}, {"needCoin", kTriesPrice}}));
    }
    ladder.bought = std::min(ladder.bought, --ladder.tries);
    const auto ended = [rank](Player& fighter, const FightOutcome& outcome) { countFight(fighter, rank, outcome); };
    startFight(player.server,
               {.sides = {partyOf(player, Contest::Arena), rivalAt(rank, player.role).party(player.server)},
                .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                .speedUp = 1,
                .rewards = {{player.role.charid, Goods::coin(g_COINS_MONEY, kMoneyALevel * player.role.level)}},
                .sendsResult = false,
                .ended = afterFight(player, ended)});
}

void onBuyTries(Player& player, const Value&) {
    Ladder& ladder = ladderOf(player);
    if (refuseToSell(player, VIP_ARENA_COUNT, ladder.purchases) || !pay(player, Goods::coin(g_COINS_COIN, kTriesPrice)))
        return;
    ++ladder.purchases;
    ladder.tries += kTriesSold;
    ladder.bought += kTriesSold;
    ladder.triesAddedAt = wallSeconds();
}

}  // namespace

void registerArena(Server& server) {
    offerActivity(server, kActivity);
    server.onQuery(C2S_PKRANKING_GET_INFO, [](Player& player, const Value&) {
        sendInfo(player);
        sendRankChange(player, false);
    });
    server.onQuery(C2S_PKRANKING_REPORT, [](Player& player, const Value&) { sendReports(player); });
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) { ladderOf(player); });
    server.onScript("c2s_pkranking_fight", onFight);
    server.onScript("vipBuyPVPtimes", onBuyTries);
}

}  // namespace vuro::server
