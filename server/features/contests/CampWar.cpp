// The camp war: players queue on its map and fight stand-ins of the other camp, who also score among themselves.

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "base/Clock.h"
#include "base/Random.h"
#include "core/constants/Activities.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/contests/CampScores.h"
#include "server/features/contests/Contests.h"
#include "server/features/contests/Rivals.h"
#include "server/features/contests/Squads.h"

namespace vuro::server {

namespace {

using namespace campwar;

constexpr int kActivity = Activities::kCampWar;
constexpr double kMatchSeconds = 6, kRivalFightSeconds = 60, kPauseSeconds = 120;
constexpr int kRivalHelpers = 2;
constexpr int kMoneyAPoint = 8, kVictoryMoney = 4000;  // by each of the role's levels
constexpr int kCoinsForWin = 10, kTopRanks = 10, kCoinsARank = 10;
constexpr int64_t kUnhurt = -1;

// How the rivals stand: positions of a formation that keep them clear of the top of the client's screen.
struct Stance {
    int formation;
    std::array<int, 1 + kRivalHelpers> positions;
};
constexpr Stance kStances[] = {{1, {1, 3, 5}}, {4, {1, 2, 4}}, {5, {1, 4, 5}}, {8, {3, 4, 5}}};

struct Soldier {
    std::map<int64_t, int64_t> health;  // by object id; whoever is missing is unhurt
    std::optional<double> matchAt;
    bool autoJoin = false;
    bool wellPaid = false;  // in the day's first war; the others pay a hundredth
    int64_t money = 0, coins = 0;
    SAVED_FIELDS(health, autoJoin, wellPaid, money, coins)

    std::string prize;  // in words, once the war is over
};

// It lasts until a camp reaches the target or the day ends; after a pause the next begins.
struct War {
    std::string day = today();
    Scores scores;
    std::map<int64_t, Soldier> soldiers;
    bool over = false;
    SAVED_AS("campWar", day, scores, soldiers, over)

    void beginNext() {
        day = today();
        scores = {};
        soldiers.clear();
        over = false;
        ++run;
        nextRivalFightAt = 0;
    }

    int run = 0;
    Value verdict;  // of the last one
    double nextRivalFightAt = 0, endedAt = 0;
};

War& warOf(const Player& player) { return player.server.state<War>(); }
Soldier& soldierOf(const Player& player) { return warOf(player).soldiers[player.role.charid]; }
bool isOnField(const Player& player) { return player.role.place.mapId == kCampWarMap; }
bool isOpen(Server& server) { return isActivityRunning(server, kActivity) && !server.state<War>().over; }

// A newcomer joins the camp that has fewer players.
Tally& tallyOf(const Player& player) {
    Scores& scores = warOf(player).scores;
    const int camp = scores.rankingOf(1).size() <= scores.rankingOf(2).size() ? 1 : 2;
    const int64_t charid = player.role.charid;
    return scores.players.try_emplace(charid, Tally{.name = player.role.name, .camp = camp, .charid = charid})
        .first->second;
}

bool admit(Player& player) {
    if (!requireActivity(player, kActivity)) return false;
    if (warOf(player).over) player.notice("本轮阵营战已经结束，下一轮稍后开始");
    return !warOf(player).over;
}

void sendHealth(Player& player) {
    Value table = Value::table();
    for (const auto& [oid, life] : soldierOf(player).health) table.set(valueToString(oid), life);
    player.script("s2c_cw_petsave", table);
}

void sendRanks(Player& player) { player.script("s2c_cw_rank", warOf(player).scores.record()); }

void sendInfo(Player& player) {
    const Tally& tally = tallyOf(player);
    const Soldier& soldier = soldierOf(player);
    const Value team = listOf(partyOf(player, Contest::CampWar), &battle::Fighter::oid);
    sendHealth(player);
    sendRanks(player);
    player.script("s2c_cw_info", Value::table({{"rk", warOf(player).scores.rankOf(tally.charid)},
                                               {"sc", tally.score},
                                               {"wc", tally.wins},
                                               {"fc", tally.battles},
                                               {"cb", tally.streak},
                                               {"money", soldier.money},
                                               {"gold", soldier.coins},
                                               {"cp", tally.camp},
                                               {"team", team},
                                               {"ctn", soldier.autoJoin ? 1 : 0}}));
}

void setQueued(Player& player, bool queued) {
    std::optional<double>& matchAt = soldierOf(player).matchAt;
    matchAt = queued ? std::optional(matchAt.value_or(Clock::monotonic() + kMatchSeconds)) : std::nullopt;
    player.script("s2c_cw_join", queued ? 1 : 0);
}

int shareOf(bool wellPaid, int prize) { return wellPaid ? prize : prize / 100; }

void payFinalPrize(Server& server, int64_t charid) {
    War& war = server.state<War>();
    Role* role = server.accounts.findRole(charid);
    const int rank = war.scores.rankOf(charid);
    if (!role || rank == 0) return;
    const Soldier& soldier = war.soldiers[charid];
    const bool won = war.scores.players[charid].camp == war.scores.leader();
    const int money = won ? shareOf(soldier.wellPaid, kVictoryMoney * role->level) : 0;
    const int coins = shareOf(soldier.wellPaid, std::max(kTopRanks + 1 - rank, 0) * kCoinsARank);
    const Goods prize = Goods::coin(g_COINS_MONEY, money) + Goods::coin(g_COINS_GMONEY, coins);
    std::string& gains = war.soldiers[charid].prize;
    if (money > 0) gains = valueToString("获得", money, "银两");
    if (coins > 0) gains += valueToString(gains.empty() ? "获得" : "、", coins, "金币");
    const std::string words = valueToString("阵营战结束", gains.empty() ? "" : "，", gains);
    deliver(server, *role, {"阵营战奖励", words, prize});
    const Player* player = server.world.find(charid);
    if (player && (!isOnField(*player) || isFighting(*player))) player->notice(words);  // others read it in the verdict
}

void sendVerdict(Player& player) {
    if (!isOnField(player)) return;
    std::string words = soldierOf(player).prize;
    if (warOf(player).over && isActivityRunning(player.server, kActivity)) {
        const double left = warOf(player).endedAt + kPauseSeconds - Clock::monotonic();
        words +=
            valueToString(words.empty() ? "" : "，", "下一轮", std::max(1, int(std::ceil(left / 60))), "分钟内开始");
    }
    player.script("s2c_cw_end", Value(warOf(player).verdict).set("prize", words));
}

// Who is still fighting hears the verdict after his fight.
void finish(Server& server) {
    War& war = server.state<War>();
    if (std::exchange(war.over, true)) return;
    war.endedAt = Clock::monotonic();
    war.verdict = war.scores.record().set("win", war.scores.leader());
    for (const auto& [charid, tally] : war.scores.players) {
        payFinalPrize(server, charid);
        Player* player = server.world.find(charid);
        if (!player) continue;
        setQueued(*player, false);
        if (!isFighting(*player)) sendVerdict(*player);
    }
}

void finishIfDecided(Server& server) {
    const Scores& scores = server.state<War>().scores;
    if (std::max(scores.totalOf(1), scores.totalOf(2)) >= Activities::kCampScoreTarget) finish(server);
}

// A winner's squad keeps its wounds, though the role itself always gets up. A loser's is restored.
void keepWounds(Player& player, const FightOutcome& outcome, bool won) {
    auto& health = soldierOf(player).health;
    if (!won) return health.clear();
    for (const battle::Fighter& one : outcome.fighters) {
        if (one.owner != player.role.charid || one.oid == 0) continue;
        const int64_t life = std::max<int64_t>(one.isDead() ? 0 : one.life(), one.kind == battle::Kind::Role);
        health[one.oid] = life >= one.maxLife() ? kUnhurt : life;
    }
}

Goods payFor(const Player& player, int points, bool won, bool wellPaid) {
    return Goods::coin(g_COINS_MONEY, shareOf(wellPaid, points * kMoneyAPoint * player.role.level)) +
           Goods::coin(g_COINS_GMONEY, won ? shareOf(wellPaid, kCoinsForWin) : 0);
}

void countBattle(Player& player, const Rival& rival, const FightOutcome& outcome) {
    const bool won = outcome.wonBy(player.role.charid);
    Tally &tally = tallyOf(player), &foe = warOf(player).scores.rivals[size_t(rival.number)];
    Soldier& soldier = soldierOf(player);
    const int points = tally.count(won, foe.streak);
    const Goods pay = payFor(player, points, won, soldier.wellPaid);
    const int money = valueAt(pay.coins, g_COINS_MONEY), coins = valueAt(pay.coins, g_COINS_GMONEY);
    soldier.money += money;
    soldier.coins += coins;
    grant(player, pay);
    foe.count(!won);
    keepWounds(player, outcome, won);
    sendHealth(player);
    player.report("s2cCampWarResult", Value::table({{"status", won ? 1 : 0},
                                                    {"nm", tally.name},
                                                    {"enm", foe.name},
                                                    {"sc", points},
                                                    {"cb", tally.streak},
                                                    {"money", money},
                                                    {"gold", coins},
                                                    {"jb", player.role.job},
                                                    {"ejb", rival.job()}}));
    if (soldierOf(player).autoJoin && !player.departs) setQueued(player, true);
    finishIfDecided(player.server);
}

std::vector<battle::Fighter> woundedPartyOf(const Player& player) {
    const auto& health = soldierOf(player).health;
    std::vector<battle::Fighter> party;
    for (battle::Fighter& fighter : partyOf(player, Contest::CampWar)) {
        const int64_t life = health.contains(fighter.oid) ? health.at(fighter.oid) : kUnhurt;
        if (life > 0) fighter.attributes[Attr::HP] = life;
        if (life != 0) party.push_back(std::move(fighter));
    }
    return party;
}

void match(Player& player) {
    setQueued(player, false);
    const int number = 2 * Random::between(0, kRivalsACamp - 1) + (tallyOf(player).camp == 1 ? 1 : 0);
    const Rival rival{number, player.role.level, kRivalHelpers};
    // By the day on which it begins.
    bool& wellPaid = soldierOf(player).wellPaid;
    if (timesLeft(player.role, kActivity) > 0) countActivity(player, kActivity), wellPaid = true;
    const auto ended = [rival, run = warOf(player).run, wellPaid](Player& fighter, const FightOutcome& outcome) {
        const War& war = warOf(fighter);
        if (war.run == run && !war.over) return countBattle(fighter, rival, outcome);
        const bool won = outcome.wonBy(fighter.role.charid);
        const Goods pay = payFor(fighter, Tally().count(won, 0), won, wellPaid);
        grant(fighter, pay);
        fighter.notice("本轮阵营战已经结束，这场战斗不计分，获得" + inWords(pay));
        if (war.run != run && isOnField(fighter)) sendInfo(fighter);
        sendVerdict(fighter);
    };
    std::vector<battle::Fighter> foes = rival.party(player.server);
    const auto& [formation, positions] = kStances[size_t(number / 2) % std::size(kStances)];
    for (size_t i = 0; i < std::min(foes.size(), positions.size()); ++i) takePosition(foes[i], formation, positions[i]);
    std::vector<battle::Fighter> party = woundedPartyOf(player);
    const int ownFormation = squadOf(player.role, Contest::CampWar).formation;
    restrain(party, ownFormation, formation);
    restrain(foes, formation, ownFormation);
    startFight(player.server, {.sides = {std::move(party), std::move(foes)},
                               .formations = {ownFormation, formation},
                               .sendsResult = false,
                               .ended = afterFight(player, ended)});
}

void tick(Server& server) {
    War& war = server.state<War>();
    const double now = Clock::monotonic();
    const std::vector<Player*> soldiers = server.world.watchersOf(kCampWarMap);
    if (war.day != today()) finish(server);
    if (war.over && (soldiers.empty() || now >= war.endedAt + kPauseSeconds)) {  // after a pause to read the verdict
        war.beginNext();
        for (Player* player : soldiers) {
            player->script("S54");
            if (!isFighting(*player)) sendInfo(*player);
        }
    }
    if (soldiers.empty() || !isOpen(server)) return;
    for (Player* player : soldiers) {
        const auto matchAt = soldierOf(*player).matchAt;
        if (matchAt && *matchAt <= now && !isFighting(*player)) match(*player);
    }
    if (now < war.nextRivalFightAt) return;
    war.nextRivalFightAt = now + kRivalFightSeconds;
    war.scores.letRivalsFight();
    for (Player* player : soldiers) sendRanks(*player);
    finishIfDecided(server);
}

void onJoin(Player& player, const Value& request) {
    if (request["op"].toInt() != 1) return setQueued(player, false);
    if (!isOnField(player)) return player.notice("请先进入阵营战场");
    if (!admit(player) || refuseWhileFighting(player)) return;
    tallyOf(player);
    setQueued(player, true);
}

void onArrived(Player& player) {
    const auto& soldiers = warOf(player).soldiers;
    const bool queued = soldiers.contains(player.role.charid) && soldierOf(player).matchAt;
    if (queued) setQueued(player, isOnField(player));
    if (isOnField(player) && isOpen(player.server) && !isFighting(player)) sendInfo(player);
}

}  // namespace

void enterCampWar(Player& player) {
    if (!admit(player) || refuseWhileFighting(player)) return;
    isOnField(player) ? sendInfo(player) : player.server.world.transfer(player, entranceOf(kCampWarMap).value());
}

void registerCampWar(Server& server) {
    offerActivity(server, kActivity);
    server.onScript("cw_info", [](Player& player, const Value&) { enterCampWar(player); });
    server.onScript("cw_join", onJoin);
    server.onScript("cw_rank", [](Player& player, const Value&) { sendRanks(player); });
    server.onScript("cw_petsave", [](Player& player, const Value&) { sendHealth(player); });
    server.onScript("cw_set_ctn", [](Player& player, const Value& request) {
        soldierOf(player).autoJoin = request["ctn"].toInt() == 1;
    });

    server.world.arrived.connect(onArrived);
    server.ticked.connect([&server] { tick(server); });
    server.service<SquadEvents>().changed.connect([](Player& player, Contest contest) {
        if (contest == Contest::CampWar && isOnField(player) && isOpen(player.server) && !isFighting(player))
            sendInfo(player);
    });
}

}  // namespace vuro::server
