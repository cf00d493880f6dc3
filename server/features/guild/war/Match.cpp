#include "server/features/guild/war/Match.h"

#include <algorithm>
#include <cstdlib>

#include "config/guild/GuildRules.h"
#include "core/constants/Battle.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/items/Items.h"
#include "server/features/team/Teams.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

namespace {

constexpr int kMarchSeconds = 10, kMonsterId = 10005, kPills = 1;
struct Prize {
    int contribution, silver;  // silver by each of the role's levels
};
constexpr Prize kForWinners{200, 8000}, kForOthers{80, 3000};
constexpr int kCommandersFury = 70;  // per cent of attack
constexpr Cell kReach{40, 22};       // about as far as he sees

struct Look {
    std::string_view name;
    int body, points;
    double hardiness;
};
// By WarUnit::Kind.
constexpr Look kLooks[] = {{"守卫", 1000121, 20, 6}, {"将军", 1000123, 40, 9}, {"统帅", 1000136, 100, 21},
                           {"龙虎", 1000206, 30, 9}, {"狮妖", 1000125, 30, 6}, {"弟子", 1000503, 15, 4}};
constexpr Inhabitant kHerald{Match::kHeraldOid, OBJECT_NPC, Battlefield::kFirstNpcId + 100, "传令官", 1000503};

// The soldiers of a camp march in file past their own guard, and strike when they have come.
constexpr int kFile = 2, kFileStep = 6, kMarchCells = 28, kStrikeFrom = 9, kBesideTheGuard = 4, kMarchSpeed = 55;

bool isSoldier(int64_t oid) { return oid >= Match::kFirstSoldierOid && oid < Match::kFirstSoldierOid + 2 * kFile; }

const Look& lookOf(const WarUnit& unit) { return kLooks[static_cast<size_t>(unit.kind)]; }

battle::Fighter fighterOf(const WarUnit& unit, std::string_view name, int body, int playerLevel) {
    battle::Fighter foe = guildFoe(name, body, playerLevel, lookOf(unit).hardiness);
    if (unit.kind == WarUnit::Kind::Commander) strengthen(foe, 100 + kCommandersFury);
    setLife(foe, foe.maxLife() * unit.life / WarUnit::kFullLife, foe.maxLife());
    return foe;
}

}  // namespace

Match::Match(Server& server, int serverid, std::string dayKey, Pairing pairing)
    : server_(server),
      serverid_(serverid),
      dayKey_(std::move(dayKey)),
      pairing_(std::move(pairing)),
      start_(wallSeconds() + kPreparation),
      end_(start_ + kDuration),
      shown_(field.units.size(), true) {}

bool Match::isOf(int64_t guildId) const { return std::ranges::count(pairing_.guilds, guildId) > 0; }
bool Match::isGone() const { return decided_ && wallSeconds() > end_ + kLingering; }

bool Match::has(const Player& player) const {
    return player.role.place.mapId == kGuildWarMap && soldiers_.contains(player.role.charid);
}

std::vector<Player*> Match::players() const {
    std::vector<Player*> present = server_.world.players();
    std::erase_if(present, [&](const Player* player) { return !has(*player); });
    return present;
}

void Match::admit(Player& player, int64_t guildId) {
    const int side = soldiers_[player.role.charid].side = pairing_.guilds[0] == guildId ? 0 : 1;
    server_.world.transfer(player, {kGuildWarMap, Battlefield::campOf(side)});
}

void Match::tick() {
    const int64_t now = wallSeconds();
    if (decided_ || now < start_ || std::exchange(tickedAt_, now) == now) return;
    field.recover(now);
    const int64_t before = marches_;
    for (; marches_ < (std::min(now, end_) - start_) / kMarchSeconds; ++marches_)
        field.march(static_cast<int>(marches_ % Battlefield::kLanes), now);
    if (marches_ > before) sendSoldiers();
    if (now >= end_) decide(field.leader());
    if (decided_ || (now - start_) % kMarchSeconds == 0) publish();
}

// Those stand-ins who are online fight beside the players.
std::pair<std::string, int> Match::nameAndBodyOf(const WarUnit& unit) const {
    const bool isMember = unit.kind == WarUnit::Kind::Member;
    if (const Guild* guild = isMember ? findGuild(server_, pairing_.guilds[unit.side]) : nullptr) {
        int before = unit.lane;
        for (const GuildMember& member : guild->members) {
            if (member.standInOnline && before-- == 0) return {member.name, Role{.job = member.job}.body()};
        }
    }
    return {std::string(lookOf(unit).name), lookOf(unit).body};
}

Value Match::objectRecord(const Player& viewer, size_t index) const {
    const WarUnit& unit = field.units[index];
    const bool friendly = unit.side == soldier(viewer).side, neutral = unit.side == WarUnit::kNeutral;
    const auto& [plainName, body] = nameAndBodyOf(unit);
    const std::string name = valueToString(friendly ? "我方" : neutral ? "" : "敌方", plainName);
    const Inhabitant who{kFirstUnitOid + int64_t(index), friendly ? OBJECT_NPC : OBJECT_MONSTER,
                         friendly || neutral ? Battlefield::kFirstNpcId + int(index) : kMonsterId, name, body};
    return who.objectRecord(unit.cell);
}

// The camps' soldiers are under way on different lanes, so that they don't walk through each other.
std::vector<Value> Match::soldierRecords(const Player& viewer) const {
    std::vector<Value> records;
    for (int number = 0; number < 2 * kFile && marches_ > 0 && !decided_; ++number) {
        const int side = number / kFile, forward = side == 0 ? 1 : -1;
        const WarUnit& enemy = field.foremostEnemyOf(side, int((marches_ + side) % Battlefield::kLanes));
        const bool friendly = side == soldier(viewer).side;
        const std::string name = friendly ? "我方士兵" : "敌方士兵";
        const Inhabitant who{kFirstSoldierOid + number, friendly ? OBJECT_NPC : OBJECT_MONSTER,
                             friendly ? Battlefield::kFirstNpcId + 200 + number : kMonsterId, name, kHerald.body};
        const Cell to{enemy.cell.x - forward * (kStrikeFrom + number % kFile * kFileStep),
                      enemy.cell.y + kBesideTheGuard};
        records.push_back(who.objectRecord({to.x - forward * kMarchCells, to.y})
                              .set(g_OBJ_SPEED, kMarchSpeed)
                              .set(g_OBJ_EX, to.x)
                              .set(g_OBJ_EY, to.y));
    }
    return records;
}

void Match::sendSoldiers() const {
    for (Player* player : players()) {
        for (int number = 0; number < 2 * kFile; ++number)
            player->send(S2C_DELOBJECT, Value::table({{"1", kFirstSoldierOid + number}}));
        for (const Value& record : soldierRecords(*player)) player->send(S2C_ADDOBJECT, record);
    }
}

void Match::listObjects(const Player& player, Value& objects) const {
    for (Value& record : soldierRecords(player)) objects.append(std::move(record));
    for (size_t unit = 0; unit < shown_.size(); ++unit) {
        if (shown_[unit]) objects.append(objectRecord(player, unit));
    }
    const Cell camp = Battlefield::campOf(soldier(player).side);
    objects.append(kHerald.objectRecord({camp.x, camp.y - 12}));
}

void Match::talk(Player& player, int64_t oid) {
    if (oid == kHeraldOid) {
        return say(
            player, kHerald, "先破一路守卫与将军，才能直取敌方统帅。",
            Value::list({Value::list({"查看参战人员", "CFM_C2S_Team"}), Value::list({"联赛说明", "c2s_npc_war_about"}),
                         Value::list({"离开战场", "c2s_instance_leave"})}));
    }
    if (isSoldier(oid)) {
        return say(player, {oid, OBJECT_NPC, Battlefield::kFirstNpcId + 200, "士兵", kHerald.body},
                   "冲啊！守将交给少侠，我们给他挠痒痒！");
    }
    if (oid < kFirstUnitOid || oid - kFirstUnitOid >= std::ssize(field.units)) return;
    const WarUnit& unit = field.units[oid - kFirstUnitOid];
    if (unit.side != soldier(player).side) return attack(player, oid);
    const auto& [name, body] = nameAndBodyOf(unit);
    say(player, {oid, OBJECT_NPC, Battlefield::kFirstNpcId + int(oid - kFirstUnitOid), name, body},
        "这里有我把守，少侠只管向前！");
}

void Match::attack(Player& player, int64_t oid) {
    if (isSoldier(oid)) return player.notice("士兵只管冲锋，守将才是对手");
    if (oid < kFirstUnitOid || oid - kFirstUnitOid >= std::ssize(field.units)) return;
    const auto index = static_cast<size_t>(oid - kFirstUnitOid);
    const WarUnit& unit = field.units[index];
    const int side = soldier(player).side;
    const std::vector<Player*> band = bandOf(player);
    const auto isDown = [&](const Player* one) { return !has(*one) || wallSeconds() < soldier(*one).downUntil; };
    const Cell place = player.role.place.cell;
    if (std::abs(place.x - unit.cell.x) > kReach.x || std::abs(place.y - unit.cell.y) > kReach.y)
        return player.notice("离得太远了，走近些再动手");
    if (unit.side == side || unit.life == 0 || refuseWhileFollowing(player)) return;
    if (decided_) return player.notice("比赛已结束");
    if (wallSeconds() < start_) return player.notice("比赛还没有开始");
    if (isDown(&player)) return player.notice("复活之后才能再战");
    if (std::ranges::any_of(band, isDown)) return player.notice("等队员复活之后再战");
    if (!field.isExposed(unit))
        return player.notice(unit.kind == WarUnit::Kind::General ? "要先击败这一路的守卫" : "要先击败任意一路的将军");
    const auto& [name, body] = nameAndBodyOf(unit);
    const battle::Fighter foe = fighterOf(unit, name, body, levelOf(band));
    const auto damageBy = [life = unit.life, most = foe.maxLife()](const FightOutcome& outcome) {
        const int64_t left = (lifeLeftOfFoes(outcome) * WarUnit::kFullLife + most - 1) / most;
        return std::max(life - int(left), 0);
    };
    std::vector<battle::Fighter> party = partyOf(player);
    for (battle::Fighter& one : party) strengthen(one, 100 + field.bonusOf(side));
    const auto match = shared_from_this();
    const auto fight = startFight(
        server_, {.sides = {party, {foe}},
                  .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                  .speedUp = 1,
                  .sendsResult = false,
                  .ended = [=](const FightOutcome& outcome) { match->strike(side, index, damageBy(outcome)); }});
    if (!fight) return;
    // Each of a team earns what it has struck while he fought, and the guild does so once.
    fight->released.connect([=, &battle = fight->battle()](Player& fighter, bool fought) {
        const FightOutcome soFar{.winner = battle.winner(), .fighters = battle.fighters};
        if (fought && match->has(fighter))
            match->settleFight(fighter, match->pointsFor(index, damageBy(soFar)), soFar.wonBy(fighter.role.charid));
    });
    for (const Player* one : band) soldiers_.at(one->role.charid).fight = fight;
}

int Match::pointsFor(size_t unit, int damage) const {
    return lookOf(field.units[unit]).points * damage / WarUnit::kFullLife;
}

void Match::settleFight(Player& player, int points, bool won) {
    Soldier& fighter = soldiers_.at(player.role.charid);
    if (points > 0 && fighter.points == 0) {
        fighter.wellPaid = timesLeft(player.role, kGuildWarActivity) > 0;
        countActivity(player, kGuildWarActivity);
    }
    fighter.points += points;
    if (decided_) return;  // the match's end has broken it off
    if (points > 0) player.notice(valueToString("获得", points, "联赛积分"));
    if (won) return;
    fighter.downUntil = wallSeconds() + kRevival;
    server_.world.transfer(player, {kGuildWarMap, Battlefield::campOf(fighter.side)});
    // The clients have put those who follow him on the same cell, but they have their own, and may fight on.
    for (Player* one : players()) {
        if (one->leaderOid == player.role.oid()) server_.world.transfer(*one, one->role.place);
    }
    sendRevival(player);
}

void Match::strike(int side, size_t index, int damage) {
    if (decided_) return;
    WarUnit& unit = field.units[index];
    damage = std::min(damage, unit.life);  // others may have struck it meanwhile
    field.points[side] += pointsFor(index, damage);
    if (field.hurt(unit, damage, side, wallSeconds()) && unit.side == WarUnit::kNeutral) {
        const std::string news = valueToString("“", nameOf(server_, pairing_, side), "”抢得", lookOf(unit).name, "，",
                                               Battlefield::boonOf(unit.kind));
        for (Player* one : players()) {
            one->notice(news);
            if (unit.kind != WarUnit::Kind::DragonTiger) continue;
            one->script("CFM_S2C_Buff", Value::table({{"camp", 30 + side}, {"buff", field.wireDragonBuff(side)}}));
        }
    }
    publish();
}

void Match::reviveAtOnce(Player& player) {
    int64_t& downUntil = soldiers_.at(player.role.charid).downUntil;
    const Goods price = countOf(player.role, GuildRules::kRevivePill) >= kPills
                            ? Goods::item(GuildRules::kRevivePill, kPills)
                            : Goods::coin(g_COINS_COIN, kPills * GuildRules::kRevivePillPrice);
    if (wallSeconds() < downUntil && !pay(player, price)) return;
    downUntil = 0;
    sendRevival(player);
}

void Match::sendRevival(Player& player) const {
    const int64_t left = std::max<int64_t>(soldier(player).downUntil - wallSeconds(), 0);
    player.script("CFM_S2C_ReviveCd", Value::table({{"cd", left}, {"n", kPills}}));
}

void Match::sendMain(Player& player) const {
    const Soldier& own = soldier(player);
    player.script(
        "CFM_S2C_Main",
        Value::table(
            {{"faction_Score", field.points[own.side]}, {"Score", own.points}, {"start", start_}, {"end", end_}}));
}

void Match::sendSituation(Player& player) const {
    player.script("CFM_S2C_Fight", Value::table({{"30", field.wireCamp(0, nameOf(server_, pairing_, 0))},
                                                 {"31", field.wireCamp(1, nameOf(server_, pairing_, 1))}}));
}

void Match::sendAll(Player& player) const {
    sendMain(player);
    sendSituation(player);
    player.script("CFM_S2C_Task", field.wireGoals(soldier(player).side));
    if (wallSeconds() < soldier(player).downUntil) sendRevival(player);
}

void Match::publish() {
    if (!decided_ && field.conqueror()) decide(field.conqueror());
    for (size_t unit = 0; unit < shown_.size(); ++unit) {
        const bool stands = field.units[unit].life > 0;
        if (stands == shown_[unit]) continue;
        shown_[unit] = stands;
        for (Player* player : players()) {
            player->script("CFM_S2C_Task", field.wireGoals(soldier(*player).side));
            stands ? player->send(S2C_ADDOBJECT, objectRecord(*player, unit))
                   : player->send(S2C_DELOBJECT, Value::table({{"1", kFirstUnitOid + int64_t(unit)}}));
        }
    }
    for (Player* player : players()) sendMain(*player), sendSituation(*player);
}

void Match::close() {
    const bool hasScores = std::ranges::any_of(soldiers_, [](const auto& one) { return one.second.points > 0; });
    if (!decided_ && hasScores) decide(std::nullopt);  // nobody has won yet
}

// Only those who have scored are rewarded.
void Match::decide(std::optional<int> winner) {
    decided_ = true;
    sendSoldiers();  // none is left
    end_ = wallSeconds() - 1;
    start_ = std::min(start_, end_);
    recordResult(server_, serverid_, dayKey_, pairing_.guilds[0], winner.value_or(Pairing::kDraw));
    for (auto& [charid, one] : soldiers_) {
        Player* player = server_.world.find(charid);
        if (const auto fight = one.fight.lock(); fight && fight->has(charid)) fight->quit(*player);
        const bool isHere = player && has(*player) && !isFighting(*player);  // and not about something else
        const bool won = one.side == winner;
        Goods gains;
        if (Role* role = server_.accounts.findRole(charid); role && one.points > 0 && guildOf(server_, *role)) {
            const Prize& prize = won ? kForWinners : kForOthers;
            const int share = one.wellPaid ? 1 : 20;
            const int contribution = prize.contribution / share, silver = prize.silver * role->level / share;
            const std::string news = valueToString("联赛结束，获得", contribution, "帮贡和", silver, "银两");
            const Goods earned = earnForGuild(server_, *role, contribution, contribution);
            gains = deliver(server_, *role, {"帮派联赛奖励", news, Goods::coin(g_COINS_MONEY, silver)}) + earned;
            if (player && !isHere) inform(*player, news);
        }
        if (!isHere) continue;
        if (std::exchange(one.downUntil, 0) > wallSeconds()) sendRevival(*player);
        showVerdict(*player, winner ? "“" + nameOf(server_, pairing_, *winner) + "”赢得了本场联赛" : "本场联赛双方战平",
                    gains,
                    won       ? Verdict::Won
                    : !winner ? Verdict::Drawn
                              : Verdict::Lost);
    }
}

}  // namespace vuro::server
