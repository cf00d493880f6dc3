#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    material(5001, "帮派物资", 1, "捐给帮派，可以获得帮贡。"),
    material(5041, "修炼丹", 2, "帮派修炼时服用，可以代替银两。"),
    material(5057, "帮主手谕", 1, "带到指定的地方，当众宣读。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kTaskGoodsRows = kRows;

}  // namespace vuro::itemKinds
