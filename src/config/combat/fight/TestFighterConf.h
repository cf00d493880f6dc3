#pragma once

#include <string_view>
#include <vector>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// A member of the cast of a teaching fight.
struct TestFighterRow {
    int test = 0;
    int bout = 0;  // in which it is added; 0: at the start
    int index = 0;
    int side = 0;
    int loc = 0;              // from 0
    std::string_view name;    // empty: the player's
    int body = 0;             // 0: the player's
    SmallList<int, 1> wbody;  // empty: no weapon; 0: the player's
    double scale = 1;
    int HP = 0, MHP = 0, JN = 0, MJN = 0;
    int addhide = 0;  // 1: hidden until a line calls it
};

namespace testFighterConf {

inline constexpr TestFighterRow kRows[] = {
    {4, 0, 31, 3, 1, "黑衣女子", 1000124, {}, 2, 56840, 49840, 99999, 99999, 0},
    {4, 0, 33, 3, 7, "追随者", 1000134, {}, 1, 18000, 18000, 99999, 99999, 0},
    {4, 0, 36, 3, 12, "追随者", 1000135, {}, 1, 18000, 18000, 99999, 99999, 0},
    {4, 0, 1, 7, 0, "", 0, {0}, 1, 5000, 5000, 5000, 5000, 0},
    {4, 0, 2, 7, 3, "闻太师", 1000136, {}, 1, 13000, 13000, 99999, 99999, 1},
    {4, 0, 3, 7, 1, "元始天尊", 1000113, {}, 1.2, 20000, 20000, 99999, 99999, 0},
    {4, 0, 4, 7, 15, "闻太师", 1000136, {}, 1, 15000, 15000, 99999, 99999, 1},
    {4, 0, 5, 7, 15, "姬昌", 1000114, {}, 1, 6000, 6000, 99999, 99999, 1},
    {4, 0, 6, 7, 15, "姜子牙", 1000106, {}, 1, 6000, 6000, 99999, 99999, 1},
    {4, 0, 7, 7, 9, "姬发", 1000143, {}, 1, 13000, 13000, 99999, 99999, 1},
    {4, 0, 8, 7, 5, "道德真君", 1000133, {}, 1, 10000, 10000, 99999, 99999, 1},
    {4, 0, 9, 7, 15, "雷震子", 1000103, {}, 1, 15000, 15000, 99999, 99999, 1},
    {4, 0, 10, 7, 15, "准提道人", 1000102, {}, 1, 6000, 6000, 99999, 99999, 1},
    {4, 0, 11, 7, 11, "邓婵玉", 1000137, {}, 1, 15000, 15000, 99999, 99999, 1},
    {4, 0, 12, 7, 2, "幽冥凶兽", 1000125, {}, 1, 2000, 2000, 99999, 99999, 1},
};

inline std::vector<const TestFighterRow*> getFighter(int test, int bout) {
    return Table::select(kRows, [&](const TestFighterRow& row) { return row.test == test && row.bout == bout; });
}

}  // namespace testFighterConf

}  // namespace vuro
