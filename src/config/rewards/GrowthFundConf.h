#pragma once

#include "config/Table.h"

// What the growth fund pays back, level by level.
namespace vuro::GrowthFundConf {

struct Row {
    int level, count;
};

inline constexpr int czjjId = 1, kItem = 10075, kPrice = 68;  // yuan
inline constexpr int kOfferLevel = 30;

inline constexpr Row kRows[] = {{30, 520},  {35, 620},  {40, 720},  {45, 820}, {50, 920},
                                {55, 1020}, {60, 1120}, {70, 1220}, {80, 1320}};
static_assert(Table::isSorted(kRows, &Row::level));

}  // namespace vuro::GrowthFundConf
