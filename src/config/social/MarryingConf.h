#pragma once

#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// Who stands and walks where in the wedding ceremony.
namespace vuro::MarryingConf {

struct Row {
    std::string_view key;
    int id;
    std::string_view name;
    int dir;
    SmallList<int, 129> addpos;  // a cell; for "object", a cell and a facing for each
    SmallList<int, 2> movetopos;
    SmallList<int, 1> movespeed, enddir;
    SmallList<std::string_view, 4> npctalk = {""};
    SmallList<int, 1> npctalktime;
};

// clang-format off
inline constexpr Row data[] = {
    {"boyinfo", 1118, "新郎", 5, {54, 28}, {84, 45}, {50}, {5}},
    {"girlinfo", 1119, "新娘", 5, {56, 26}, {86, 43}, {50}, {5}},
    {"npcinfo", 1029, "媒婆", 2, {71, 43}, {}, {}, {}, {"    一拜天地", "    二拜高堂", "    夫妻对拜", "   礼成！"}, {5}},
    {"object", 0, "", 0, {
        91,31,7, 96,34,7, 94,29,7, 88,28,7, 83,26,7, 80,25,7, 76,24,7, 72,22,6, 74,19,6, 81,22,6, 88,25,7,
        93,28,7, 90,24,7, 87,23,7, 88,33,7, 93,35,7, 68,24,6, 69,22,6, 72,17,6, 89,33,7, 69,41,3, 52,33,4,
        49,32,4, 47,37,4, 51,42,3, 57,45,3, 66,44,3, 70,48,3, 43,37,4, 43,34,4, 48,31,4, 41,34,4, 39,36,4,
        43,40,4, 49,46,3, 45,44,3, 50,47,3, 61,50,3, 70,18,6, 67,22,6, 67,20,6, 97,35,0, 92,22,6}},
};
// clang-format on
static_assert(Table::isSorted(data, &Row::key));

constexpr const Row* getInfo(std::string_view key) { return Table::find(data, key, &Row::key); }

}  // namespace vuro::MarryingConf
