/*
 * Maps each home screen button to its level through a constant table, in which a button's id is
 * also its place, counted from 1.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// The levels from which buttons of the home screen are shown.
namespace vuro::IconBtnShowConf {

inline constexpr int kFirstRecharge = 1, kCarnival = 2, kSevenDayRanking = 3, kRoad = 4, kLoudspeaker = 5;

struct Row {
    int id, level;
    std::string_view name;
};

inline constexpr Row kRows[] = {{kFirstRecharge, 20, "首充"},
                                {kCarnival, 20, "开服狂欢"},
                                {kSevenDayRanking, 30, "七天排行"},
                                {kRoad, 40, "曜穹之路"},
                                {kLoudspeaker, 50, "主界面小喇叭按钮"}};
// The lookup goes by place, so the constants and the rows must keep the same order: kRoad is 4 and
// finds the fourth row, level 40.
static_assert(Table::isNumbered(kRows));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getDataById(int id) { return Table::numbered(kRows, id); }

}  // namespace vuro::IconBtnShowConf
