#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    material(780, "坐骑培养符", 2, "贴在鞍上，坐骑便会一天天强壮起来。"),
    mount(950, "九幽狐"),
    mount(951, "绝地狼"),
    mount(952, "火麒麟"),
    mount(953, "云中鹤"),
    mount(954, "筋斗云"),
    mount(955, "踏云麒麟"),
    mount(956, "御风白虎"),
    wing(957, "白羽翼"),
    wing(958, "凤凰翼"),
    wing(959, "彩蝶翼"),
    wing(960, "流霞翼"),
    wing(961, "苍龙翼"),
    wing(962, "金鹏翼"),
    mount(963, "白虎"),
    mount(964, "赤焰驹"),
    wing(965, "青鸾翼"),
    wing(966, "夜影翼"),
    mount(967, "竹林熊猫"),
    wing(968, "霜华翼"),
    wing(969, "星河翼"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kLooksRows = kRows;

}  // namespace vuro::itemKinds
