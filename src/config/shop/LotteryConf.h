#pragma once

#include "config/Table.h"

// The prizes of the lottery.
namespace vuro::LotteryConf {

struct Row {
    int index;
    int id, count;  // the item
    int mCost = 20, mType = 2;
};

inline constexpr Row data[] = {{1, 605, 1}, {2, 604, 1},  {3, 802, 1},   {4, 18009, 10}, {5, 6003, 1},
                               {6, 105, 1}, {7, 4002, 1}, {8, 10025, 1}, {9, 107, 1},    {10, 18001, 1}};
static_assert(Table::isNumbered(data, &Row::index));

constexpr const Row* getLotteryInfoByIndex(int index) { return Table::numbered(data, index); }

}  // namespace vuro::LotteryConf
