#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    starStone(2001, "1级天伤星", 1, 1, 9, 80),
    starStone(2002, "2级天伤星", 1, 2, 9, 160),
    starStone(2003, "3级天伤星", 1, 3, 9, 240),
    starStone(2014, "2级天勇星", 2, 2, 10, 240),
    starStone(2025, "1级天孤星", 3, 1, 11, 60),
    starStone(2038, "2级天速星", 4, 2, 13, 160),
    starStone(2101, "1级天勇星", 2, 1, 10, 120),
    starStone(2401, "1级天英星", 5, 1, 6, 400),
    starStone(2501, "1级天微星", 6, 1, 16, 5),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kStarStonesRows = kRows;

}  // namespace vuro::itemKinds
