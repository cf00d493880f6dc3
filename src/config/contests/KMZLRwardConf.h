/*
 * Lists the contest's rewards in three groups and returns a whole group as a span, ordered by
 * sortIdx. Comparing a rank with minRank and maxRank is left to the caller.
 */
#pragma once

#include <span>
#include <string_view>
#include <utility>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/Table.h"

// The rewards of the contest "曜穹之路".
namespace vuro::KMZLRwardConf {

struct Row {
    int cType;  // 1, 2: the two rankings; 3: for fighting
    // index is unique in the table but has gaps, as from 5 to 11; sortIdx starts at 1 again in
    // each group.
    int index, sortIdx;
    // Both ends count, as in 11 to 20; the rewards for fighting have no ranks and hold 0.
    int minRank, maxRank;
    std::string_view desc;
    SmallList<ItemAmount, 4> items;
};

inline constexpr Row data[] = {
    {1, 1, 1, 1, 1, "第1名", {{30007, 1}, {6127, 10}, {10018, 200}, {10016, 100}}},
    {1, 2, 2, 2, 2, "第2名", {{30008, 1}, {6127, 5}, {10018, 150}, {10016, 75}}},
    {1, 3, 3, 3, 3, "第3名", {{30009, 1}, {6127, 3}, {10018, 120}, {10016, 60}}},
    {1, 4, 4, 4, 4, "第4名", {{30009, 1}, {6127, 2}, {10018, 100}, {10016, 50}}},
    {1, 5, 5, 5, 5, "第5名", {{30009, 1}, {6127, 2}, {10018, 100}, {10016, 50}}},
    {2, 11, 1, 1, 1, "第1名", {{10016, 50}, {60102, 20}, {10018, 100}, {206, 100}}},
    {2, 12, 2, 2, 2, "第2名", {{10016, 35}, {60102, 15}, {10018, 75}, {206, 75}}},
    {2, 13, 3, 3, 5, "第3名", {{10016, 25}, {60102, 10}, {10018, 50}, {206, 50}}},
    {2, 14, 4, 6, 10, "第4-10名", {{10016, 15}, {60102, 6}, {10018, 30}, {206, 30}}},
    {2, 15, 5, 11, 20, "第11-20名", {{10016, 10}, {60102, 4}, {10018, 20}, {206, 20}}},
    {3, 19, 1, 0, 0, "首战奖励", {{10019, 1}}},
    {3, 20, 2, 0, 0, "三胜奖励", {{60927, 1}}},
    {3, 21, 3, 0, 0, "战斗奖励", {{10018, 1}, {626, 1}, {10040, 10}}},
};
// findAll returns one span, so the rows of a group must stand together, which ordering by cType
// first ensures.
static_assert(Table::isSorted(data, [](const Row& row) { return std::pair(row.cType, row.sortIdx); }));

constexpr std::span<const Row> getDataByType(int kind) { return Table::findAll(data, kind, &Row::cType); }

}  // namespace vuro::KMZLRwardConf
