#pragma once

#include "config/SmallList.h"
#include "config/Table.h"

// How the rewards of each tier of the first-recharge gift are drawn.
namespace vuro::FirstRechargePosConf {

struct Grid {
    int x, y, frame;
    bool glow;
};

struct Row {
    int index;
    SmallList<Grid, 9> posData;
};

inline constexpr Row data[] = {
    {1,
     {{343, 247, 4, 1},
      {443, 247, 4, 1},
      {318, 164, 4, 1},
      {400, 164, 4, 1},
      {482, 164, 3, 1},
      {564, 164, 4, 1},
      {664, 164, 4, 1},
      {764, 164, 3, 1}}},
    {2,
     {{443, 247, 4, 1},
      {318, 164, 4, 1},
      {400, 164, 4, 1},
      {482, 164, 4, 1},
      {564, 164, 4, 1},
      {664, 164, 4, 1},
      {764, 164, 4, 0},
      {864, 164, 4, 0}}},
    {3,
     {{443, 247, 4, 1},
      {318, 164, 0, 1},
      {400, 164, 0, 1},
      {482, 164, 0, 1},
      {564, 164, 0, 1},
      {664, 164, 0, 1},
      {764, 164, 0, 0},
      {864, 164, 0, 0},
      {964, 164, 0, 0}}},
};
static_assert(Table::isNumbered(data, &Row::index));

constexpr const Row* getInfo(int tier) { return Table::numbered(data, tier); }

}  // namespace vuro::FirstRechargePosConf
