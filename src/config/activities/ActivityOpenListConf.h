/*
 * Holds the weekly timetable as fixed rows, one per time slot, with a cell for each weekday that
 * names an activity or stays empty. Callers take the rows from getData and walk a row's week
 * through days().
 */
#pragma once

#include <array>
#include <span>
#include <string_view>

// The weekly timetable. It is only shown: what is open is the server's word.
namespace vuro::ActivityOpenListConf {

struct Cell {
    int id = 0;  // of the activity; 0: none
    std::string_view name;
};

struct Row {
    int index;
    std::array<std::string_view, 2> time;                  // hour, minute
    Cell day_1, day_2, day_3, day_4, day_5, day_6, day_7;  // Monday to Sunday

    // The cells come back as copies, with Monday at 0 and Sunday at 6.
    constexpr std::array<Cell, 7> days() const { return {day_1, day_2, day_3, day_4, day_5, day_6, day_7}; }
};

constexpr Row everyDay(int index, std::string_view hour, Cell cell) {
    return {index, {hour, "00"}, cell, cell, cell, cell, cell, cell, cell};
}

inline constexpr Cell kHeroes{2004, "英雄大会"}, kLeague{2009, "帮派联赛"}, kRanked{2002, "排位赛"};

// The indexes skip 10, so a row's index does not give its position. Days left out keep id 0.
inline constexpr Row kRows[] = {
    {1, {"09", "00"}},
    {2, {"10", "00"}},
    {3, {"10", "00"}},
    everyDay(4, "11", {2003, "曜穹奇缘"}),
    everyDay(5, "12", {2012, "世界BOSS"}),
    everyDay(6, "12", {2021, "心机大冒险"}),
    everyDay(7, "13", {2008, "帮派强盗"}),
    {8, {"14", "00"}},
    {.index = 9, .time = {"19", "00"}, .day_7 = {2011, "角斗场"}},
    {11, {"21", "00"}, kHeroes, kLeague, {2001, "阵营战"}, kLeague, kHeroes, kRanked, kRanked},
    {.index = 12, .time = {"22", "00"}, .day_6 = {1013, "帮派闯关"}, .day_7 = {2010, "齐心协力"}},
};

constexpr std::span<const Row> getData() { return kRows; }

}  // namespace vuro::ActivityOpenListConf
