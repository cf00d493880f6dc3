/*
 * Lists seven gift packs with their titles and items, and hands them out as one span. The packs
 * are numbered by row from 1, so pack n is entry n - 1.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/Table.h"

// The gift packs of the cross-server match.
namespace vuro::KuaFuRewardConf {

struct Row {
    int index;
    std::string_view title;
    // The first pack fills all twelve places, so a longer one needs a larger list.
    SmallList<ItemAmount, 12> items;
};

inline constexpr Row dataTb[] = {
    {1,
     "跨服赛参与礼包",
     {{18002, 3},
      {719, 1},
      {10014, 3},
      {6225, 3},
      {617, 5},
      {6003, 5},
      {4003, 20},
      {10015, 10},
      {6334, 1},
      {161, 1},
      {18008, 5},
      {10018, 5}}},
    {2, "积分淘汰赛礼包", {{604, 1}, {18002, 3}, {719, 2}}},
    {3, "梁山争霸冠军礼包", {{32051, 1}, {719, 10}, {605, 2}, {18002, 10}}},
    {4, "梁山争霸亚军礼包", {{32052, 1}, {719, 9}, {605, 1}, {18002, 8}}},
    {5, "梁山争霸季军礼包", {{32053, 1}, {719, 8}, {605, 1}, {18002, 6}}},
    {6, "梁山争霸四强礼包", {{32054, 1}, {719, 6}, {605, 1}, {18002, 5}}},
    {7, "梁山争霸八强礼包", {{32055, 1}, {719, 4}, {18002, 4}}},
};
static_assert(Table::isNumbered(dataTb, &Row::index));

constexpr std::span<const Row> getDataTb() { return dataTb; }

}  // namespace vuro::KuaFuRewardConf
