#pragma once

#include <span>

#include "config/Table.h"

// The gifts that visitors leave in a personal space.
namespace vuro::KjLiwuConf {

struct Row {
    int itemid, count, sex, value;
};

inline constexpr Row kRows[] = {{201, 1, 0, 1}, {202, 100, 2, 99}, {203, 100, 1, 99}};
static_assert(Table::isSorted(kRows, &Row::itemid));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getInfo(int itemId) { return Table::find(kRows, itemId, &Row::itemid); }

}  // namespace vuro::KjLiwuConf
