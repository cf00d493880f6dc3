#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// The gifts that a player can give the spouse.
namespace vuro::FuQiItemListConf {

struct Row {
    int id;  // of the item
    std::string_view name;
    int iconType, price, point;
    int sId, weight = sId;
};

inline constexpr Row kRows[] = {
    {5104, "鲜花", 2, 2000, 12, 1},       {5105, "蛋糕", 2, 5000, 25, 2},        {5106, "名牌包包", 2, 50000, 125, 3},
    {5107, "名牌手表", 2, 50000, 125, 4}, {5108, "钻石戒指", 2, 100000, 250, 5}, {5109, "钻石项链", 2, 100000, 250, 6},
    {5110, "跑车", 3, 1000, 400, 7},      {5111, "游艇", 3, 1000, 400, 8},       {5112, "飞机", 3, 2000, 700, 9},
    {5113, "火箭", 3, 5000, 1300, 10},
};
static_assert(Table::isSorted(kRows));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getDataById(int itemId) { return Table::find(kRows, itemId); }

}  // namespace vuro::FuQiItemListConf
