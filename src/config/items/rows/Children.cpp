#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    material(6181, "重修手册", 2, "让孩子重新安排学业。"),
    material(6182, "易精丹", 3, "让孩子重新选择专精。"),
    material(6183, "易技丹", 2, "让孩子重新选择战斗技能。"),
    material(6184, "易髓丹", 2, "让孩子重新分配属性点。"),
    material(6185, "遗忘手册", 2, "让孩子忘掉一门功课，从头学起。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kChildrenRows = kRows;

}  // namespace vuro::itemKinds
