/*
 * Builds the constant table of goods for the home's baby and publishes it as a read-only span.
 * Small constexpr helpers each start from a more general builder and add what their kind shares:
 * forBaby turns a material into something that opens a window, treat adds a shop to that, book
 * fixes the tab, and madeByBaby starts from usable instead. The rows are laid out at compile time,
 * and a row out of id order stops the build. A new row therefore goes where its id belongs, not
 * simply at the end.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// "Use" opens the baby's window, on the tab that the link names.
constexpr ItemRow forBaby(int id, Text name, int quality, Text desc, Text link = "ui_BabyUI") {
    // Starting from material keeps the row in the materials tab at the usual price for its
    // quality, so quality 2 is worth 900; just the use flag and the link are added.
    ItemRow row = material(id, name, quality, desc);
    row.use = 1;
    row.useUrl = link;
    return row;
}

// What feeds and amuses it.
constexpr ItemRow treat(int id, Text name, int quality, Text desc) {
    // soldAt appends to the row's sources, and nothing before it fills that list, so this shop is
    // the one source set here.
    return soldAt(forBaby(id, name, quality, desc), {"采莲", "500013", "npc_140006"});
}

// Rows that name neither of these fall back on the default link of forBaby.
constexpr Text kLearningTab = "ui_BabyUI_2", kSkillTab = "ui_BabyUI_3";

constexpr ItemRow book(int id, Text name, int quality, Text desc) {
    return forBaby(id, name, quality, desc, kSkillTab);
}

// Opened from the bag and not in the baby's window: usable sets no link, chooses the consumables
// tab and, for this type, also sets batchUse.
constexpr ItemRow madeByBaby(int id, Text name, int quality, Text desc) {
    return usable(id, name, quality, g_ITEM_TYPE_GIVE_SOMETHING, desc, "宝贝制造");
}

// clang-format off
constexpr ItemRow kRows[] = {
    treat(6177, "桂花糕", 1, "香甜软糯，宝贝吃一块恢复5点饱食度。"),
    treat(6178, "竹蜻蜓", 1, "陪宝贝玩耍，增加200点培养经验。"),
    treat(6179, "纸鸢", 2, "陪宝贝踏青，增加1000点培养经验。"),
    treat(6180, "走马灯", 3, "陪宝贝赏灯，增加5000点培养经验。"),
    forBaby(6181, "重修手册", 2, "让宝贝重新安排学业。", kLearningTab),
    forBaby(6182, "易精丹", 3, "让宝贝重新选择专精。"),
    forBaby(6183, "易技丹", 2, "让宝贝重新选择战斗技能。", kSkillTab),
    forBaby(6184, "易髓丹", 2, "让宝贝重新分配属性点。"),
    forBaby(6185, "遗忘手册", 2, "让宝贝忘掉一门功课，从头学起。", kLearningTab),
    book(6186, "初阶元素抵抗秘籍", 1, "用于提升宝贝的元素抵抗技能。"),
    book(6187, "中阶元素抵抗秘籍", 2, "用于提升宝贝的元素抵抗技能。"),
    book(6188, "高阶元素抵抗秘籍", 3, "用于提升宝贝的元素抵抗技能。"),
    book(6189, "初阶潜力爆发秘籍", 1, "用于提升宝贝的潜力爆发技能。"),
    book(6190, "中阶潜力爆发秘籍", 2, "用于提升宝贝的潜力爆发技能。"),
    book(6191, "高阶潜力爆发秘籍", 3, "用于提升宝贝的潜力爆发技能。"),
    book(6192, "初阶敏捷加强秘籍", 1, "用于提升宝贝的敏捷加强技能。"),
    book(6193, "中阶敏捷加强秘籍", 2, "用于提升宝贝的敏捷加强技能。"),
    book(6194, "高阶敏捷加强秘籍", 3, "用于提升宝贝的敏捷加强技能。"),
    book(6195, "初阶防御技巧秘籍", 1, "用于提升宝贝的防御技巧技能。"),
    book(6196, "中阶防御技巧秘籍", 2, "用于提升宝贝的防御技巧技能。"),
    book(6197, "高阶防御技巧秘籍", 3, "用于提升宝贝的防御技巧技能。"),
    book(6198, "初阶心意相通秘籍", 1, "用于提升宝贝的心意相通技能。"),
    book(6199, "中阶心意相通秘籍", 2, "用于提升宝贝的心意相通技能。"),
    book(6200, "高阶心意相通秘籍", 3, "用于提升宝贝的心意相通技能。"),
    book(6201, "初阶血脉相连秘籍", 1, "用于提升宝贝的血脉相连技能。"),
    book(6202, "中阶血脉相连秘籍", 2, "用于提升宝贝的血脉相连技能。"),
    book(6203, "高阶血脉相连秘籍", 3, "用于提升宝贝的血脉相连技能。"),
    book(6204, "初阶奋勇无畏秘籍", 1, "用于提升宝贝的奋勇无畏技能。"),
    book(6205, "中阶奋勇无畏秘籍", 2, "用于提升宝贝的奋勇无畏技能。"),
    book(6206, "高阶奋勇无畏秘籍", 3, "用于提升宝贝的奋勇无畏技能。"),
    book(6207, "初阶小试牛刀秘籍", 1, "用于提升宝贝的小试牛刀技能。"),
    book(6208, "中阶小试牛刀秘籍", 2, "用于提升宝贝的小试牛刀技能。"),
    book(6209, "高阶小试牛刀秘籍", 3, "用于提升宝贝的小试牛刀技能。"),
    book(6210, "初阶节义传家秘籍", 1, "用于提升宝贝的节义传家技能。"),
    book(6211, "中阶节义传家秘籍", 2, "用于提升宝贝的节义传家技能。"),
    book(6212, "高阶节义传家秘籍", 3, "用于提升宝贝的节义传家技能。"),
    book(6213, "初阶初生牛犊秘籍", 1, "用于提升宝贝的初生牛犊技能。"),
    book(6214, "中阶初生牛犊秘籍", 2, "用于提升宝贝的初生牛犊技能。"),
    book(6215, "高阶初生牛犊秘籍", 3, "用于提升宝贝的初生牛犊技能。"),
    book(6216, "初阶两小无猜秘籍", 1, "用于提升宝贝的两小无猜技能。"),
    book(6217, "中阶两小无猜秘籍", 2, "用于提升宝贝的两小无猜技能。"),
    book(6218, "高阶两小无猜秘籍", 3, "用于提升宝贝的两小无猜技能。"),
    madeByBaby(6226, "炼化卡", 2, "以真火一炼，化作一枚洗髓丹。"),
    madeByBaby(6227, "宝宝卡", 3, "卡上的小兽眨了眨眼，使用后得到一枚灵兽蛋。"),
    madeByBaby(6228, "星能卡包", 3, "拆开可以得到一张星能卡。"),
    madeByBaby(6229, "基础培养包", 1, "装着五份灵兽口粮。"),
    madeByBaby(6230, "特殊培养包", 2, "装着两枚洗髓丹。"),
    madeByBaby(6231, "锻造材料包", 2, "装着五块神工石碎片。"),
    madeByBaby(6232, "升星礼包", 3, "装着三枚龙睛石。"),
    valuable(6233, "凌云魂魄", 3, 10000),
    valuable(6234, "幽魅魂魄", 3, 10000),
    valuable(6235, "涅槃魂魄", 3, 10000),
    valuable(6236, "星将碎片", 1, 1000),
    valuable(6237, "玄天石", 3, 10000),
    valuable(6238, "御魂石", 3, 10000),
    valuable(6239, "不醉石", 3, 10000),
    valuable(6240, "地阴石", 3, 10000),
    valuable(6241, "疾风马召唤符", 3, 10000),
    valuable(6242, "呆呆羊召唤符", 3, 10000),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// Just a view of kRows, which has static storage and so lives as long as the program. constinit
// guarantees that it is set before any code runs, so initializers in other files can read it
// whatever their order.
constinit const ItemRows kChildrenRows = kRows;

}  // namespace vuro::itemKinds
