/*
 * A fixed table of three hunt kinds, read whole or by type. The types start at 0 while index
 * starts at 1, so the two must not be mixed up.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// The kinds of the treasure hunt.
namespace vuro::TianGangMiZangConf {

struct Row {
    int type, index;
    std::string_view name;
    int icon, weight;
    SmallList<int, 5> rewardItem;
    // The three kinds name no cost, level or team size of their own, so these defaults hold for
    // all of them.
    int costItem = 6277, costNum = 10;
    std::string_view level = "90";
    int team = 5;
};

inline constexpr Row kRows[] = {
    {0, 1, "神兵秘藏", 1, 1, {609, 619, 604, 617, 6334}},
    {1, 2, "珍兽秘藏", 2, 2, {6127, 18009, 104, 105, 6335}},
    {2, 3, "灵宝秘藏", 3, 3, {6225, 6181, 735}},
};
static_assert(Table::isSorted(kRows, &Row::type));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getDataByType(int type) { return Table::find(kRows, type, &Row::type); }

}  // namespace vuro::TianGangMiZangConf
