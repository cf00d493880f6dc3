/*
 * Answers what a mine yields at each level and how many mine slots a role level opens. Both tables
 * are numbered from 1, and a missing level counts as 0.
 */
#include "config/world/activities/MineConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr int kNever = 9999;

constexpr MineIncomeRow kLevels[] = {{1, 1, 3, 100},  {2, 2, 4, 200},     {3, 3, 5, 800},  {4, 4, 6, 1600},
                                     {5, 5, 7, 3200}, {6, 6, 8, 4800},    {7, 7, 8, 6400}, {8, 8, 8, 8000},
                                     {9, 9, 8, 9600}, {10, 10, 8, 999999}};

constexpr MineSlotRow kSlots[] = {{1, 16}, {2, 30}, {3, 30}, {4, 50}, {5, 50}, {6, 60}, {7, 70}, {8, 80}};

}  // namespace

std::span<const MineIncomeRow> MineIncomeConf::data() { return kLevels; }
const MineIncomeRow* MineIncomeConf::getInfo(std::optional<int> level) {
    return Table::numbered(kLevels, level.value_or(0));
}

int MineInfoConf::getMineNum(std::optional<int> roleLevel) {
    int open = 0;
    for (const MineSlotRow& slot : kSlots) {
        // Later slots overwrite earlier ones, which works because the levels never fall along the
        // table: role level 30 passes slots 1 to 3 and gives 3, level 15 gives 0.
        if (slot.level <= roleLevel.value_or(0)) open = slot.mineNum;
    }
    return open;
}

int MineInfoConf::getMineUnlockLevel(std::optional<int> slot) {
    const int number = slot.value_or(1);
    if (number < 0) return 0;
    const MineSlotRow* row = Table::numbered(kSlots, number);
    return row ? row->level : kNever;
}

}  // namespace vuro
