#pragma once

#include <algorithm>
#include <array>
#include <iterator>
#include <optional>
#include <string>

#include "core/constants/Player.h"

// What each VIP level allows: counts for a day, and flags (0 or 1) that open features.
namespace vuro::VipConf {

using Row = std::array<int, VIP_FACTION>;  // the columns VIP_LEVEL to VIP_FACTION

inline constexpr int max = g_MAX_VIP;

// clang-format off
inline constexpr Row data[] = {
    { 0, 0, 0,  1,   1, 0,  0,  0, 0, 0, 0, 0,   0, 0},
    { 1, 1, 0,  2,   5, 0,  0,  0, 0, 0, 0, 0,  20, 1},
    { 2, 1, 0,  3,  20, 1,  0,  1, 0, 0, 0, 0,  30, 1},
    { 3, 1, 0,  4,  30, 1,  1,  2, 0, 0, 0, 0,  40, 1},
    { 4, 1, 1,  5,  40, 1,  2,  3, 0, 0, 0, 0,  50, 1},
    { 5, 1, 1,  6,  50, 1,  3,  4, 0, 0, 0, 1,  60, 1},
    { 6, 1, 1,  7,  60, 1,  4,  5, 0, 0, 0, 1,  70, 1},
    { 7, 1, 1,  8,  70, 1,  5,  6, 0, 0, 0, 1,  80, 1},
    { 8, 1, 1,  9,  80, 1,  6,  7, 0, 0, 0, 1,  90, 1},
    { 9, 1, 1, 10,  90, 1,  7,  8, 1, 0, 0, 1, 100, 1},
    {10, 1, 1, 11, 100, 1,  8,  9, 1, 0, 0, 1, 110, 1},
    {11, 1, 1, 12, 120, 1,  9, 10, 1, 1, 1, 1, 120, 1},
    {12, 1, 1, 13, 150, 1, 10, 11, 1, 1, 1, 1, 130, 1},
    {13, 1, 1, 14, 200, 1, 11, 12, 1, 1, 1, 1, 140, 1},
    {14, 1, 1, 15, 250, 1, 12, 13, 1, 1, 1, 1, 150, 1},
    {15, 1, 1, 16, 300, 1, 13, 14, 1, 1, 1, 1, 160, 1},
};
// clang-format on
static_assert(std::size(data) == max + 1);

constexpr int checkLvl(int level) { return std::clamp(level, 0, max); }
constexpr const Row* getDataById(int level) { return level == checkLvl(level) ? &data[level] : nullptr; }

constexpr std::optional<int> getVipInfo(int level, int column) {
    if (column < VIP_LEVEL || column > VIP_FACTION) return std::nullopt;
    return data[checkLvl(level)][static_cast<size_t>(column - 1)];
}

constexpr int getSweepUse(int level) { return *getVipInfo(level, VIP_SWEEP); }
constexpr int getSweepByOneUse(int level) { return *getVipInfo(level, VIP_SWEEP_BY_ONE); }
constexpr int getBuyPower(int level) { return *getVipInfo(level, VIP_POWER); }
constexpr int getBuyCopper(int level) { return *getVipInfo(level, VIP_COPPER); }
constexpr int getBuySkillCountUse(int level) { return *getVipInfo(level, VIP_SKILL_COUNT); }
constexpr int getBuyArenaCountUse(int level) { return *getVipInfo(level, VIP_ARENA_COUNT); }
constexpr int getEliteReset(int level) { return *getVipInfo(level, VIP_ELITE_RESET); }
constexpr int getShop2Open(int level) { return *getVipInfo(level, VIP_SHOP_2_OPEN); }
constexpr int getShop3Open(int level) { return *getVipInfo(level, VIP_SHOP_3_OPEN); }
constexpr int getBox(int level) { return *getVipInfo(level, VIP_BOX); }
constexpr int getSkillCeil(int level) { return *getVipInfo(level, VIP_SKILL_CEIL); }
constexpr int getReel(int level) { return *getVipInfo(level, VIP_REEL); }
constexpr int getFaction(int level) { return *getVipInfo(level, VIP_FACTION); }

// The lowest level at which a column is not 0, or the highest of all.
constexpr int lowestLevelWith(int column) {
    int level = 0;
    while (level < max && getVipInfo(level, column) == 0) ++level;
    return level;
}

// Why a level can't buy once more what the column allows a day; empty when it can. Ask before it is offered.
std::string objectionToBuying(int column, int level, int64_t boughtToday);

}  // namespace vuro::VipConf
