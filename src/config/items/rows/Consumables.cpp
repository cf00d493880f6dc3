/*
 * Defines potions, gifts, treasure maps and other goods from the bag as one constant array in
 * order of id, published through a span. Each row begins with a builder for its kind, such as
 * usable or potion. Where a row differs from its kind, a second call is wrapped around it: worth
 * replaces the price, forTheFallen the target, alsoEarned the sources. The wrapper has to be the
 * outer call, since it changes a row that the builder has already filled in.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// A task that asks for an item sends the player to its third source.
constexpr ItemRow alsoEarned(ItemRow row, ItemSource shop) {
    // The whole list is replaced, so a source added to the row earlier would be lost. The shop
    // must stay last of the three: the first two lead to the task window, and in another order a
    // task would send the player back there.
    row.source = {{"日常目标", "500013", "ui_TaskUI"}, {"剧情任务", "500013", "ui_TaskUI"}, shop};
    return row;
}

// clang-format off
constexpr ItemRow kRows[] = {
    alsoEarned(potion(301, "回春散", 0, 1, "行走江湖必备的伤药，恢复300点生命。"), {"商会", "500013", "ui_SHBuyItem_301"}),
    potion(302, "凝神露", 1, 10, "清晨荷叶上采来的露水，恢复150点技能值。"),
    potion(303, "九转还魂丹", 3, 40, "太上老君炉中的金丹，恢复3000点生命。"),
    usable(3001, "新手礼包", 1, g_ITEM_TYPE_LI_BAO, "师父为下山的徒儿备下的盘缠和伤药。"),
    usable(3002, "悟道心得", 2, g_ITEM_TYPE_SKILL_POINT, "前辈高人的随笔，读后获得10个技能点。"),
    usable(3003, "灵兽蛋", 3, g_ITEM_TYPE_AWARD_PET, "蛋壳里传来轻轻的敲击声，使用后孵出一只召唤兽。"),
    goods(3004, "星位石", 3, g_ITEM_TYPE_XING_WEI_SHI, "消耗品", "与天上的星位遥相呼应，使用后点亮一处星位。"),
    goods(3005, "灵气瓶", 2, g_ITEM_TYPE_LING_QI, "消耗品", "封着一口山川灵气，使用后获得100点灵气。"),
    usable(3006, "红包", 1, g_ITEM_TYPE_GIVE_SOMETHING, "图个吉利，打开可以得到一些银两。"),
    usable(3007, "充值宝", 4, g_ITEM_TYPE_CHONGZHIBAO_ITEM, "使用后获得60元宝。"),
    usable(3008, "活力茶", 1, g_ITEM_TYPE_46, "一盏下肚，神清气爽，恢复20点体力。"),
    goods(3010, "天覆阵法书", 2, kFormationBook, "阵法书", "记载着天覆阵的走位，研读后可以习得阵法。"),
    chosenGift(3013, "自选礼盒", 3, "盒里有好几样宝贝，打开后可以任选一样。"),
    worth(10000, usable(4011, "银钱袋", 1, g_ITEM_TYPE_GIVE_SOMETHING, "沉甸甸的钱袋，打开获得10000银两。")),
    usable(4012, "金钱袋", 2, g_ITEM_TYPE_GIVE_SOMETHING, "绣着金线的钱袋，打开获得100金币。"),
    usable(4014, "月卡", 3, g_ITEM_TYPE_GIVE_SOMETHING, "使用后的30天里，每天都可以领取元宝。"),
    usable(4015, "半年卡", 4, g_ITEM_TYPE_GIVE_SOMETHING, "使用后的180天里，每天都可以领取元宝。"),
    worth(12000, usable(5100, "藏宝图", 1, g_ITEM_TYPE_TREASUREMAP, "图上画着一个红叉，挖出来的可能是宝贝，也可能是妖怪。")),
    worth(180000, usable(5101, "高级藏宝图", 3, g_ITEM_TYPE_XIAO_HAO, "用金线绣成的宝图，指向前朝的秘藏。")),
    material(5102, "藏宝图残片", 1, "从宝图上撕下的一角，字迹还依稀可辨。"),
    usable(8000, "神异丹", 2, g_ITEM_TYPE_GIVE_SOMETHING, "服下后精神百倍，补充双倍点数。"),
    worth(180000, usable(18002, "上古的藏宝图", 4, g_ITEM_TYPE_XIAO_HAO, "图上的山川早已改了模样，宝藏却还在原处。")),
    potion(90000, "活血散", 0, 1, "孙郎中依古方炼成，恢复200点生命。"),
    potion(90001, "金创药", 1, 20, "孙郎中依古方炼成，恢复800点生命。"),
    potion(90002, "补气丹", 1, 20, "孙郎中依古方炼成，恢复400点技能值。"),
    potion(90003, "金刚丸", 2, 40, "孙郎中依古方炼成，恢复2000点生命。"),
    potion(90004, "还灵丹", 2, 40, "孙郎中依古方炼成，恢复1000点技能值。"),
    potion(90005, "行军丹", 2, 50, "孙郎中依古方炼成，恢复3000点生命。"),
    forTheFallen(potion(90006, "还魂丹", 3, 50, "唤醒一名倒下的队友，恢复4000点生命。")),
    potion(90007, "九花玉露", 3, 60, "孙郎中依古方炼成，恢复2000点技能值。"),
    potion(90008, "菩提丹", 3, 60, "孙郎中依古方炼成，恢复5000点生命。"),
    potion(90010, "麝香散", 3, 60, "孙郎中依古方炼成，恢复2500点技能值。"),
    potion(90011, "灵芝正气丹", 3, 60, "孙郎中依古方炼成，恢复5500点生命。"),
    potion(90012, "五灵回天散", 3, 60, "孙郎中依古方炼成，恢复6000点生命。"),
    goods(90013, "软骨散", 3, g_ITEM_TYPE_XIAO_HAO, "药品", "江湖上闻之色变的毒药，孙郎中见了直皱眉。"),
    goods(90014, "断魂散", 3, g_ITEM_TYPE_XIAO_HAO, "药品", "江湖上闻之色变的毒药，孙郎中见了直皱眉。"),
    potion(90015, "舒心丸", 3, 60, "孙郎中依古方炼成，恢复3000点技能值。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// The extern declaration that ItemKinds.h brings in is needed here: without it, a const at
// namespace scope would be local to this file and others could not link to it.
constinit const ItemRows kConsumablesRows = kRows;

}  // namespace vuro::itemKinds
