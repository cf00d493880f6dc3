#pragma once

#include <vector>

#include "config/Table.h"
#include "config/world/RowText.h"

// The red packets that a player can hand out.
namespace vuro::HongBaoConf {

struct Row {
    int id, playersouce;
    int costvalue;    // gold, shared out
    int playercount;  // into so many packets
    int costtype = 0;
    RowText desc = {"", costvalue, "元宝", playercount, "个红包"};
};

inline constexpr Row data[] = {{1, 0, 25, 5},    {2, 0, 50, 10},   {3, 0, 75, 15},   {4, 0, 100, 20}, {5, 0, 125, 25},
                               {6, 0, 150, 30},  {7, 0, 150, 5},   {8, 0, 300, 10},  {9, 0, 450, 15}, {10, 0, 600, 20},
                               {11, 0, 750, 25}, {12, 0, 900, 30}, {13, 1, 1000, 10}};
static_assert(Table::isNumbered(data));

constexpr const Row* getInfo(int id, int source) {
    const Row* row = Table::numbered(data, id);
    return row && row->playersouce == source ? row : nullptr;
}

inline std::vector<const Row*> getInfoBySouce(int source) {
    return Table::select(data, [source](const Row& row) { return row.playersouce == source; });
}

}  // namespace vuro::HongBaoConf
