#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    goods(3009, "五仁月饼", 1, g_ITEM_TYPE_67, "节日物品", "中秋时节的点心，可以交给节日使者换取奖励。"),
    {.id = 6148, .name = "鞭炮", .type = g_ITEM_TYPE_XIAO_HAO, .typeDesc = "节日物品", .quality = 1,
     .desc = "年兽头领最怕它的响声，只能在战斗中对它使用。", .backType = kAll | kConsumables, .fight = {1},
     .target = {1, 1, 0, 0, 10, 2001}},
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kFestivalRows = kRows;

}  // namespace vuro::itemKinds
