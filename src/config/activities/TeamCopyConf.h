/*
 * A fixed table of three battles, each with a normal and a hard row. One row is found by its
 * index, or all rows of one difficulty are collected.
 */
#pragma once

#include <string_view>
#include <vector>

#include "config/Table.h"

// The team instances, each in two difficulties.
namespace vuro::TeamCopyConf {

struct Row {
    int index;
    std::string_view name, desc;
    int hard;  // 1 normal, 2 hard
    int level, body;
};

inline constexpr std::string_view kTerrace = "曜穹台上群魔争位，唯有胜者才能登台。",
                                  kKunlun = "玉虚宫门大开，众仙要亲自考校你的道行。",
                                  kXiqi = "大军压境，西岐山下一战定乾坤。";

// The hard row of a battle has the normal row's index plus 3, as 6 and 9, with the same level and
// body.
inline constexpr Row data[] = {
    {6, "曜穹台之役", kTerrace, 1, 25, 1000112}, {7, "昆仑山之役", kKunlun, 1, 70, 1000113},
    {8, "西岐山之役", kXiqi, 1, 90, 1000106},    {9, "曜穹台之役", kTerrace, 2, 25, 1000112},
    {10, "昆仑山之役", kKunlun, 2, 70, 1000113}, {11, "西岐山之役", kXiqi, 2, 90, 1000106},
};
static_assert(Table::isSorted(data, &Row::index));

constexpr const Row* getTeamCopyByIndex(int index) { return Table::find(data, index, &Row::index); }

// The vector holds pointers into the constant table: 1 gives the rows 6, 7 and 8, and a number
// other than 1 or 2 gives an empty vector.
inline std::vector<const Row*> getTeamCopyInfoArr(int hard) {
    return Table::select(data, [hard](const Row& row) { return row.hard == hard; });
}

}  // namespace vuro::TeamCopyConf
