#pragma once

#include "config/Table.h"

// The centres of the reward grids on the single-recharge page.
namespace vuro::DanBiChongZhiPosConf {

struct Row {
    int fx, fy;
};

inline constexpr Row data[] = {{280, 165}, {380, 165}, {480, 165}, {580, 165},
                               {280, 75},  {380, 75},  {480, 75},  {580, 75}};

constexpr const Row* getInfo(int number) { return Table::numbered(data, number); }

}  // namespace vuro::DanBiChongZhiPosConf
