/*
 * Lists currencies, valuables, vouchers and treasure map pieces, together with the row that
 * describes an unknown item. That row takes its id from g_ITEM_WEI_ZHI, so the order check also
 * requires the constant to stay between 4007 and 5000; if its value changes, the row has to move.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    material(110, "挑战令", 2, "持此令可以向强敌叫阵。"),
    material(4000, "铜镖令", 0, "镖局发给趟子手的凭证，攒够了可以换赏钱。"),
    material(4001, "银镖令", 1, "镖局发给镖师的凭证，攒够了可以换赏钱。"),
    valuable(4004, "铜酒樽", 0, 1000),
    valuable(4005, "银烛台", 1, 5000),
    valuable(4006, "金算盘", 2, 20000),
    valuable(4007, "夜明珠", 3, 100000),
    {.id = g_ITEM_WEI_ZHI, .name = "未知物品", .type = g_ITEM_TYPE_XIAO_HAO, .typeDesc = "未知",
     .desc = "谁也说不清这是什么，也许更新游戏之后就认得了。", .discard = 0},
    material(5000, "扫荡券", 1, "凭此券可以直接领取已通关关卡的奖励。"),
    currency(10000, "银两", 0, 2000050, "走到哪里都用得上的钱。"),
    currency(10001, "元宝", 4, 2000051, "可以在商城购买各种珍品。"),
    currency(10003, "体力", 1, 2000054, "挑战关卡时消耗，会随时间恢复。"),
    currency(10004, "经验", 1, 2000055, "积累经验，便能提升等级。"),
    currency(10005, "帮贡", 2, 2000056, "为帮派出力的凭据，可以在帮派商店使用。"),
    currency(10006, "帮派经验", 2, 2000057, "积累帮派经验，便能提升帮派的等级。"),
    currency(10011, "金币", 3, 2000053, "在市场上与其他侠士交易时使用。"),
    currency(10075, "绑定元宝", 3, 2000058, "只能在绑元商店使用的元宝。"),
    material(18002, "上古的藏宝图", 4, "图上的山川早已改了模样，宝藏却还在原处。"),
    material(18003, "上古宝图碎片一", 3, "四片凑齐，便是一张上古的藏宝图。"),
    material(18004, "上古宝图碎片二", 3, "四片凑齐，便是一张上古的藏宝图。"),
    material(18005, "上古宝图碎片三", 3, "四片凑齐，便是一张上古的藏宝图。"),
    material(18006, "上古宝图碎片四", 3, "四片凑齐，便是一张上古的藏宝图。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// The table is complete at compile time, so no start-up code has to run before it can be read.
constinit const ItemRows kValuablesRows = kRows;

}  // namespace vuro::itemKinds
