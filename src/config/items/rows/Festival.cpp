/*
 * Holds the goods of festivals in one constant table, sorted by id. Ingredients have quality 0,
 * what is made from them has quality 1, and the richer variants have quality 2, so goods prices
 * them at 100, 400 and 900. The firecracker, 6148, is written out field by field because it is
 * aimed at a target in battle and lies in the consumables tab. As it does not pass through goods,
 * its prices and its recovery and sell flags stay at the defaults of ItemRow.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    goods(3009, "中秋月饼", 1, g_ITEM_TYPE_67, "节日物品", "中秋时节的点心，可以交给节日使者换取奖励。"),
    goods(6090, "面粉", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6091, "豆沙", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6092, "莲蓉", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6093, "五仁", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6094, "水果", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6095, "蜜糖", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6096, "冰皮", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "中秋做月饼的材料。"),
    goods(6097, "豆沙月饼", 1, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6098, "莲蓉月饼", 1, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6099, "五仁月饼", 1, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6100, "水果月饼", 1, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6101, "冰皮豆沙月饼", 2, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6102, "冰皮莲蓉月饼", 2, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6103, "冰皮五仁月饼", 2, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    goods(6104, "冰皮水果月饼", 2, g_ITEM_TYPE_67, "节日物品", "亲手做的月饼，可以交给节日使者换取奖励。"),
    {.id = 6148, .name = "鞭炮", .type = g_ITEM_TYPE_XIAO_HAO, .typeDesc = "节日物品", .quality = 1,
     .desc = "年兽头领最怕它的响声，只能在战斗中对它使用。", .backType = kAll | kConsumables, .fight = {1},
     .target = {1, 1, 0, 0, 10, 2001}},
    goods(6262, "糯米", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6263, "咸肉", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6264, "粽叶", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6265, "红豆", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6266, "瓜仁", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6267, "红枣", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6268, "香菇", 0, g_ITEM_TYPE_XIAO_HAO, "节日物品", "端午包粽子的材料。"),
    goods(6269, "红豆粽子", 1, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6270, "瓜仁粽子", 1, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6271, "红枣粽子", 1, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6272, "香菇粽子", 1, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6273, "咸肉红豆粽子", 2, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6274, "咸肉瓜仁粽子", 2, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6275, "咸肉红枣粽子", 2, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
    goods(6276, "咸肉香菇粽子", 2, g_ITEM_TYPE_67, "节日物品", "亲手包的粽子，可以交给节日使者换取奖励。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// Rows stand by id and not by festival, which is why mooncake 3009 is far from the others. A row
// written out with designators must also name its fields in the order in which ItemRow declares
// them, or it will not compile.
constinit const ItemRows kFestivalRows = kRows;

}  // namespace vuro::itemKinds
