/*
 * Lists item rows for goods used on summoned pets and star generals, such as stones, washing
 * pills, food, skill books and pet equipment. Helpers build the uniform rows, while three rows are
 * spelled out field by field with their own prices, use link and sources. The rows stand in
 * ascending id order, which a static_assert checks during the build, so a new row goes in at its
 * place and not at the end. The shop links repeat the item id, as ui_MallUI_103 does for 103, and
 * have to change with it.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    petGoods(101, "元神石", 2, "凝着一缕元神的灵石，可用于助战进阶。"),
    {.id = 103, .name = "洗髓丹", .type = kPetGoods, .subType = 0, .typeDesc = "召唤兽道具", .quality = 1, .level = 16, .icon = 2003001,
     .desc = "让召唤兽回到1级，重新获得资质和技能。",
     .stackMaxNum = 9999, .weight = 1002, .offerPrice = 1, .recoveryPrice = 10000, .use = 1, .recovery = 1,
     .sell = 1, .useUrl = "ui_StarGeneralUI_2_1",
     .source = {{"绑元商店", "500013", "ui_BangYuanSCUI_103"},
                {"商城", "500013", "ui_MallUI_103"},
                {"帮派祭天", "500002", "ui_FactionJiTian"},
                {"25斩将副本", "500011", "npc_140037"},
                {"曜穹异境", "500017", "npc_140003"}}},
    {.id = 104, .name = "高级洗髓丹", .type = kPetGoods, .subType = 1, .typeDesc = "召唤兽道具", .quality = 2, .level = 16, .icon = 2003002,
     .desc = "药力更醇的洗髓丹，更容易洗出上好的资质。",
     .stackMaxNum = 999, .weight = 1003, .offerPrice = 1, .recoveryPrice = 50000, .use = 1, .recovery = 1,
     .sell = 1, .useUrl = "ui_StarGeneralUI_2_1",
     .source = {{"绑元商店", "500013", "ui_BangYuanSCUI_104"},
                {"商城", "500013", "ui_MallUI_104"}}},
    {.id = 105, .name = "炼化符", .type = g_ITEM_TYPE_XIAO_HAO, .subType = 2, .typeDesc = "召唤兽道具", .quality = 2, .level = 42, .icon = 2003003,
     .desc = "从召唤兽身上炼出一项技能，化为星能卡。",
     .stackMaxNum = 9999, .weight = 1, .offerPrice = 0, .recoveryPrice = 20000, .use = 1, .recovery = 1,
     .sell = 1, .useUrl = "ui_StarGeneralUI_1_2",
     .source = {{"商城", "500013", "ui_MallUI_105"},
                {"兑换", "500022", "ui_ExchangeUI_5_105"},
                {"绑元商店", "500013", "ui_BangYuanSCUI_105"}}},
    petFood(107, "灵兽口粮", 1, "用灵草熏制的肉干，召唤兽吃下可获得5000点经验。"),
    material(130, "初级天罡秘籍", 1, "抄录着天罡星的入门心法，用于培养星将。"),
    skillBook(3201, "星能卡·嗜血", 2, 1102, "让召唤兽学会嗜血：攻击时恢复生命。"),
    skillBook(3202, "星能卡·涅槃", 4, 1107, "让召唤兽学会涅槃：倒下时有机会重生。"),
    petEquipment(190001, "兽牙项圈", 1, 1, 30, "攻击力 +30", "串着猛兽的獠牙，戴上便添三分凶相。"),
    petEquipment(190002, "藤甲", 2, 2, 30, "防御力 +30", "浸过桐油的藤甲，又轻又韧。"),
    petEquipment(190003, "精钢爪套", 3, 3, 30, "命中率 +45", "套在爪上，抓石如泥。"),
    petEquipment(190004, "护心符", 4, 4, 30, "生命值 +180", "主人亲手求来的平安符。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// constinit makes the build fail unless this is initialised at compile time, so code that runs
// during static initialisation elsewhere can already read it.
constinit const ItemRows kPetGoodsRows = kRows;

}  // namespace vuro::itemKinds
