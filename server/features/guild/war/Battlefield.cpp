/*
 * Plays one match of the guild war as plain state: units with life, points and running buffs. The
 * constructor lays out both camps in a fixed order, since a unit's place in the list also gives
 * its NPC number. Damage goes through hurt, which sets the times of returns and buffs; recover
 * must then be called as time passes, for units rise and buffs lapse only there. conqueror and
 * leader read the outcome from the same units, and the wire methods turn them into records for the
 * client.
 */
#include "server/features/guild/war/Battlefield.h"

#include <algorithm>

#include "server/Collections.h"

namespace vuro::server {

namespace {

using enum WarUnit::Kind;

constexpr int kMapWidth = 176, kLaneY[] = {84, 52, 20};
constexpr int kSoldierDamage = 80, kReturnSeconds = 60;
constexpr int kDragonBuff = 30155, kDragonSeconds = 90, kDragonBonus = 30;
constexpr int kLionBuff = 30156, kLionSeconds = 300, kLionBonus = 10, kMostLions = 4;

// Positions are written for side 0 and mirrored for side 1: a guard at x 74 stands at 176 - 74 =
// 102 on the other side.
Cell onSide(int side, int x, int y) { return {side == 0 ? x : kMapWidth - x, y}; }

Value wireLife(const WarUnit& unit) { return Value::table({{"50", unit.life}, {"54", WarUnit::kFullLife}}); }
Value wireBeast(const WarUnit& unit) { return Value::table({{"52", unit.life > 0 ? 1 : 0}, {"53", unit.backAt}}); }

Value wireBuffs(int id, const std::vector<int64_t>& expiries) {
    return listOf(expiries, [id](int64_t expiry) { return Value::table({{"150", id}, {"152", expiry}}); });
}

}  // namespace

Battlefield::Battlefield() {
    // Seven units a side, then the two beasts at places 14 and 15, then the members. The
    // DragonTiger is thus NPC 160001 + 14 = 160015; a unit put in earlier would shift the numbers
    // of those after it.
    for (const int side : {0, 1}) {
        for (int lane = 0; lane < kLanes; ++lane) {
            units.push_back({Guard, side, lane, onSide(side, 74, kLaneY[lane])});
            units.push_back({General, side, lane, onSide(side, 54, kLaneY[lane])});
        }
        units.push_back({Commander, side, 0, onSide(side, 22, kLaneY[1])});
    }
    units.push_back({.kind = DragonTiger, .cell = {kMapWidth / 2, 66}});
    units.push_back({.kind = LionDemon, .cell = {kMapWidth / 2, 34}});
    for (const int side : {0, 1}) {
        for (int lane = 0; lane < kLanes; ++lane)
            units.push_back({Member, side, lane, onSide(side, 81, kLaneY[lane] - 8)});
    }
}

Cell Battlefield::campOf(int side) { return onSide(side, 36, 50); }

// The unit must exist, as the search result is used directly: beasts go by kNeutral and lane 0, a
// commander by lane 0.
const WarUnit& Battlefield::unitOf(WarUnit::Kind kind, int side, int lane) const {
    return *std::ranges::find_if(
        units, [&](const WarUnit& one) { return one.kind == kind && one.side == side && one.lane == lane; });
}

bool Battlefield::isExposed(const WarUnit& unit) const {
    if (unit.kind == General) return unitOf(Guard, unit.side, unit.lane).life == 0;
    if (unit.kind != Commander) return true;
    return std::ranges::any_of(
        units, [&](const WarUnit& one) { return one.kind == General && one.side == unit.side && one.life == 0; });
}

const WarUnit& Battlefield::nextTargetOf(int side) const {
    const WarUnit& commander = unitOf(Commander, 1 - side);
    if (isExposed(commander)) return commander;
    for (int lane = 0; lane < kLanes; ++lane) {
        // The commander is still covered, so no general has fallen, and one that is exposed still
        // stands. If none is, all three guards stand, and the one of lane 0 is the target.
        if (const WarUnit& general = unitOf(General, 1 - side, lane); isExposed(general)) return general;
    }
    return unitOf(Guard, 1 - side);
}

bool Battlefield::hurt(WarUnit& unit, int damage, int bySide, int64_t now) {
    // A fallen unit can't fall again, so true comes once for each fall and its buff is given once.
    if (unit.life == 0) return false;
    unit.life = std::max(unit.life - damage, 0);
    if (unit.life > 0) return false;
    if (unit.returns()) unit.backAt = now + kReturnSeconds;
    // Assigned, not added: the beast is back after 60 seconds while the buff lasts 90, so a second
    // kill restarts it. Lion buffs stand beside each other instead.
    if (unit.kind == DragonTiger) dragonUntil_[bySide] = {now + kDragonSeconds};
    if (unit.kind == LionDemon) lionUntil_[bySide].push_back(now + kLionSeconds);
    return true;
}

const WarUnit& Battlefield::foremostEnemyOf(int side, int lane) const {
    for (const WarUnit::Kind kind : {Guard, General}) {
        if (const WarUnit& unit = unitOf(kind, 1 - side, lane); unit.life > 0) return unit;
    }
    return unitOf(Commander, 1 - side);
}

void Battlefield::march(int lane, int64_t now) {
    for (const int side : {0, 1}) {
        const WarUnit& foremost = foremostEnemyOf(side, lane);
        // foremost lies in units, so its distance from the start is the index of the same unit,
        // here open to change. At 80 a blow, a full life of 1000 lasts thirteen blows.
        hurt(units[size_t(&foremost - units.data())], kSoldierDamage, side, now);
    }
    // Members of all lanes score at each call, whichever lane marches: three upright give three
    // points.
    for (const WarUnit& unit : units) {
        if (unit.kind == Member && unit.life > 0) ++points[unit.side];
    }
}

void Battlefield::recover(int64_t now) {
    for (WarUnit& unit : units) {
        // backAt stays 0 for guards, generals and commanders, so those don't return.
        if (unit.backAt != 0 && unit.backAt <= now) unit.backAt = 0, unit.life = WarUnit::kFullLife;
    }
    for (auto* buffs : {&dragonUntil_, &lionUntil_}) {
        for (std::vector<int64_t>& expiries : *buffs)
            std::erase_if(expiries, [&](int64_t expiry) { return expiry <= now; });
    }
}

int Battlefield::bonusOf(int side) const {
    // Counts expiries, so recover must have dropped the old ones. Five lions and the dragon give
    // 30 + 4 * 10 = 70.
    const int lions = std::min(static_cast<int>(lionUntil_[side].size()), kMostLions);
    return (dragonUntil_[side].empty() ? 0 : kDragonBonus) + lions * kLionBonus;
}

std::string Battlefield::boonOf(WarUnit::Kind beast) {
    const bool dragon = beast == DragonTiger;
    return valueToString("全帮攻击提高", dragon ? kDragonBonus : kLionBonus, "%，持续",
                         dragon ? kDragonSeconds : kLionSeconds, "秒");
}

std::optional<int> Battlefield::conqueror() const {
    for (const int side : {0, 1}) {
        if (unitOf(Commander, 1 - side).life == 0) return side;
    }
    return std::nullopt;
}

std::optional<int> Battlefield::leader() const {
    std::array<std::pair<int, int64_t>, 2> strength{{{0, points[0]}, {0, points[1]}}};
    for (const WarUnit& unit : units) {
        // Leaves out members and also the beasts, whose side of -1 is no index into strength.
        if (!unit.returns()) strength[unit.side].first += unit.life;
    }
    return strength[0] == strength[1] ? std::nullopt : std::optional<int>(strength[1] > strength[0]);
}

Value Battlefield::wireCamp(int side, std::string_view guildName) const {
    Value guards = Value::list(), generals = Value::list();
    for (int lane = 0; lane < kLanes; ++lane) {
        guards.append(wireLife(unitOf(Guard, side, lane)));
        generals.append(wireLife(unitOf(General, side, lane)));
    }
    return Value::table({{"12", guildName},
                         {"40", guards},
                         {"41", generals},
                         {"42", wireLife(unitOf(Commander, side))},
                         {"43", wireBeast(unitOf(DragonTiger, WarUnit::kNeutral))},
                         {"44", wireBeast(unitOf(LionDemon, WarUnit::kNeutral))},
                         {"1001", wireDragonBuff(side)},
                         {"21", wireBuffs(kLionBuff, lionUntil_[side])}});
}

Value Battlefield::wireDragonBuff(int side) const { return wireBuffs(kDragonBuff, dragonUntil_[side]); }

// A few steps short of each, so that the player doesn't hide it.
Value Battlefield::wireGoals(int side) const {
    // Each side stops on its own side of the unit: for a beast at x 88, side 0 at 82 and side 1 at
    // 94.
    const auto before = [&](const WarUnit& unit) {
        return Value::list({unit.cell.x + (side == 0 ? -6 : 6), unit.cell.y});
    };
    const auto beast = [&](WarUnit::Kind kind) {
        const WarUnit& unit = unitOf(kind, WarUnit::kNeutral);
        return before(unit).append(kFirstNpcId + int(&unit - units.data()));
    };
    return Value::table({{"42", before(nextTargetOf(side))}, {"43", beast(DragonTiger)}, {"44", beast(LionDemon)}});
}

}  // namespace vuro::server
