/*
 * Lists the team dungeons at compile time and finds a row by id and difficulty together. An id
 * alone isn't unique, since every dungeon has an ordinary and a hard row.
 */
#pragma once

#include <span>
#include <string_view>
#include <utility>

#include "config/SmallList.h"
#include "config/Table.h"

// The team dungeons, one row for each difficulty.
namespace vuro::ZdfbConf {

struct Row {
    int id, difficulty;
    int level;  // the least that may enter
    std::string_view name, desc;
    SmallList<int, 10> rewards;  // item id, count, item id, count …
};

inline constexpr std::string_view kCave = "洞中阴风不绝，游魂夜夜侵扰山下的村落。结伴深入洞府，击败鬼王。";
inline constexpr std::string_view kPalace = "蛟妖盗走定海宝珠，东海风浪不息。潜入龙宫，替龙王夺回宝珠。";
inline constexpr std::string_view kDen = "火魔盘踞山腹，方圆百里寸草不生。闯过三重火阵，将它重新封印。";

inline constexpr Row kRows[] = {
    {1, 1, 30, "幽冥洞府（普通）", kCave, {103, 1, 105, 1}},
    {1, 2, 40, "幽冥洞府（困难）", kCave, {103, 2, 105, 2}},
    {2, 1, 50, "东海龙宫（普通）", kPalace, {103, 3, 105, 2}},
    {2, 2, 60, "东海龙宫（困难）", kPalace, {103, 3, 104, 1, 105, 3}},
    {3, 1, 70, "火云魔窟（普通）", kDen, {104, 2, 105, 3}},
    {3, 2, 80, "火云魔窟（困难）", kDen, {103, 5, 104, 3, 105, 5}},
};

// Pairs compare by id first and then by difficulty, so the rows run 1/1, 1/2, 2/1 and so on.
inline constexpr auto kKey = [](const Row& row) { return std::pair(row.id, row.difficulty); };
static_assert(Table::isSorted(kRows, kKey));

constexpr std::span<const Row> getData() { return kRows; }

// getInfo(2, 2) gives level 60 and the rewards 103 × 3, 104 × 1 and 105 × 3; an unknown pair gives
// null.
constexpr const Row* getInfo(int id, int difficulty) { return Table::find(kRows, std::pair(id, difficulty), kKey); }

}  // namespace vuro::ZdfbConf
