#pragma once

#include "config/ItemAmount.h"
#include "config/Table.h"

// Items given for a recharge.
namespace vuro::RechargeConf {

inline constexpr ItemAmount data[] = {{10010, 1}, {4001, 10}, {101, 5}, {103, 5},
                                      {8000, 2},  {600, 1},   {601, 1}, {5001, 10}};

constexpr const ItemAmount* getDataByIdx(int position) { return Table::numbered(data, position); }

}  // namespace vuro::RechargeConf
