#pragma once

#include <span>
#include <vector>

namespace vuro {

// The bonuses of sets, by job class and set level. For both tables `getNowLevel` is the highest set level that `level`
// has reached and `getNextLevel` the lowest above it; 0 when there is none.

// Earned once every worn piece has `level` stars.
struct ShengXingSuitRow {
    int job = 0, level = 0, attrIndex = 0;
    int param1 = 0, param2 = 0, param3 = 100;

    // In the attribute's raw unit.
    double amount(int lowestEquipLevel) const { return double(param1) * lowestEquipLevel / param3 + param2; }
};

namespace ShengXingSuitConf {
std::span<const ShengXingSuitRow> data();
std::vector<ShengXingSuitRow> getInfo(int job, int level);
int getNowLevel(int job, int level);
int getNextLevel(int job, int level);
}  // namespace ShengXingSuitConf

// Earned by the equipment souls.
struct QiHunSuitRow {
    int Job = 0, Level = 0, AttrKey = 0;
    int ArgA = 0, ArgB = 0;
};

namespace QiHunSuitCfgConf {
std::span<const QiHunSuitRow> data();
std::vector<QiHunSuitRow> getInfo(int job, int level);
int getNowLevel(int job, int level);
int getNextLevel(int job, int level);
}  // namespace QiHunSuitCfgConf

}  // namespace vuro
