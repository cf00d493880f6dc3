#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/map/BlockGrid.h"

// The rules of one match of the guild war. They know no player and no clock; times are seconds.
namespace vuro::server {

struct WarUnit {
    enum class Kind { Guard, General, Commander, DragonTiger, LionDemon, Member };
    static constexpr int kFullLife = 1000, kNeutral = -1;

    Kind kind = Kind::Guard;
    int side = kNeutral, lane = 0;
    Cell cell;
    int life = kFullLife;
    int64_t backAt = 0;  // of a fallen beast or guild member

    bool returns() const { return side == kNeutral || kind == Kind::Member; }
};

class Battlefield {
public:
    static constexpr int kLanes = 3;
    static constexpr int kFirstNpcId = 160001;  // of the units, in their order

    Battlefield();

    static Cell campOf(int side);
    const WarUnit& unitOf(WarUnit::Kind kind, int side, int lane = 0) const;

    // A general stands behind his lane's guard, the commander behind any one general.
    bool isExposed(const WarUnit& unit) const;
    const WarUnit& nextTargetOf(int side) const;  // on the way to the enemy's commander
    // True when it falls.
    bool hurt(WarUnit& unit, int damage, int bySide, int64_t now);
    // The enemy whom a camp's soldiers meet first on a lane.
    const WarUnit& foremostEnemyOf(int side, int lane) const;
    // Each camp's soldiers strike him, and its members who stand upright score.
    void march(int lane, int64_t now);
    void recover(int64_t now);  // beasts return, buffs run out

    int bonusOf(int side) const;                     // per cent of attack
    static std::string boonOf(WarUnit::Kind beast);  // what it brings to the side that fells it
    std::optional<int> conqueror() const;
    std::optional<int> leader() const;  // by the life left, then by points; nothing for a draw

    Value wireCamp(int side, std::string_view guildName) const;
    Value wireDragonBuff(int side) const;
    Value wireGoals(int side) const;

    std::vector<WarUnit> units;
    std::array<int64_t, 2> points{};

private:
    std::array<std::vector<int64_t>, 2> dragonUntil_, lionUntil_;
};

}  // namespace vuro::server
