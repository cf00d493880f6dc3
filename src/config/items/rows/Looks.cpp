/*
 * Defines mounts, wings, fashions, chat bubbles and the goods that improve them, as one constant
 * table. Mounts and wings are mixed because their ids are, and the order by id is checked at
 * compile time. The bubbles come from two macros, since each name is pasted into longer string
 * literals, which a function taking a view could not do. Both macros are undefined after the
 * table.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
#define BUBBLE(id, name, time, quality) \
    soldAt(usable(id, name "（" time "）", quality, g_ITEM_TYPE_XIAO_HAO, "用于解锁聊天气泡“" name "”。", "聊天气泡"), \
           {"帮派商店", "500013", "ui_FactionShop"})
// Makes nine rows with ids from first to first + 8, so a new bubble needs nine free ids; 25000
// fills 25000 to 25008. Up to 7 days the quality is 2, up to 180 days 3, and the permanent one has
// 4. The name must be a string literal.
#define BUBBLES(first, name) \
    BUBBLE(first, name, "1天", 2),      BUBBLE(first + 1, name, "3天", 2),   BUBBLE(first + 2, name, "7天", 2), \
    BUBBLE(first + 3, name, "15天", 3), BUBBLE(first + 4, name, "30天", 3),  BUBBLE(first + 5, name, "60天", 3), \
    BUBBLE(first + 6, name, "90天", 3), BUBBLE(first + 7, name, "180天", 3), BUBBLE(first + 8, name, "永久", 4)
// Fashions go through goods and bubbles through usable, so of the two just the bubbles get the use
// flag.
constexpr ItemRow kRows[] = {
    material(700, "九幽狐召唤符", 2, "画着九幽狐的真形，用于培养这匹坐骑。"),
    material(701, "绝地狼召唤符", 2, "画着绝地狼的真形，用于培养这匹坐骑。"),
    material(702, "银霜豹召唤符", 3, "画着银霜豹的真形，用于培养这匹坐骑。"),
    material(703, "噬魂豹召唤符", 3, "画着噬魂豹的真形，用于培养这匹坐骑。"),
    valuable(709, "山河兽召唤符", 3, 10000),
    material(711, "萝卜兔召唤符", 3, "画着萝卜兔的真形，用于培养这匹坐骑。"),
    material(780, "坐骑培养符", 2, "贴在鞍上，坐骑便会一天天强壮起来。"),
    material(781, "坐骑培养灵符", 3, "灵气充盈，培养坐骑的效果更好。"),
    material(880, "法器精魄", 2, "温养法器所需的精魄。"),
    material(881, "法器灵魄", 3, "精魄中的上品，能让法器脱胎换骨。"),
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
    goods(9030, "英姿飒爽（1天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9031, "英姿飒爽（3天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9032, "英姿飒爽（7天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9033, "英姿飒爽（15天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9034, "英姿飒爽（30天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9035, "英姿飒爽（永久）", 4, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“英姿飒爽”。"),
    goods(9040, "朔雪吟风（1天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    goods(9041, "朔雪吟风（3天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    goods(9042, "朔雪吟风（7天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    goods(9043, "朔雪吟风（15天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    goods(9044, "朔雪吟风（30天）", 3, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    goods(9045, "朔雪吟风（永久）", 4, g_ITEM_TYPE_XIAO_HAO, "时装", "用于解锁时装“朔雪吟风”。"),
    BUBBLES(25000, "莲花气泡"),
    BUBBLES(25100, "粉色气泡"),
    BUBBLES(25200, "比卡气泡"),
    BUBBLES(25300, "青花气泡"),
};
#undef BUBBLE
#undef BUBBLES
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// Refers to the expanded rows, so the span's length already counts the nine of each bubble.
constinit const ItemRows kLooksRows = kRows;

}  // namespace vuro::itemKinds
