/*
 * Derives crafting goods from rules instead of listing them row by row. Star materials come from
 * StarMaterials, forging scrolls from pairing each scroll kind with each tier, and herbs, ores and
 * the like from lists of names whose position decides id, quality and grade. The blocks are then
 * joined into one table sorted by id. Putting a name in the middle of a list thus shifts the ids
 * of the names after it.
 */
#include "config/items/StarMaterials.h"
#include "config/items/equipment/EquipLines.h"
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// A quality above 0 means the material is composed from lower ones; the others are found in
// stages, and their first two stages become the ordinary and the elite one.
constexpr auto kStarRows = itemsOf(StarMaterials::kAll, [](const StarMaterials::Material& each) {
    if (each.quality > 0) return material(each.id, each.name, each.quality, "由低一等的材料合成，用于提升装备的星级。");
    return dropped(each.id, each.name, 0, each.stages[0].id, each.stages[1].id);
});

// A forging scroll for each of these and each level from 40.
struct ScrollKind {
    // Gives the hundreds of the scroll's id and the offset of its icon, so it must not be changed
    // to match the position in the list, which skips 4.
    int number;
    Text name;
};
constexpr ScrollKind kScrollKinds[] = {{0, "头盔"}, {1, "腰带"}, {2, "护腕"}, {3, "鞋子"}, {5, "术士"},
                                       {6, "医生"}, {7, "道士"}, {8, "射手"}, {9, "巫灵"}};
// A tier is ten levels, so tier 4 is level 40.
constexpr int kFirstScrollTier = 4, kScrollTiers = EquipLines::kTiers - kFirstScrollTier, kFirstScrollIcon = 2100000;

// The names get a constant of their own because a row merely views its name; a text made while
// building the row would be gone when the row was returned.
constexpr auto kScrollNames = Table::make<std::size(kScrollKinds) * kScrollTiers>([](int i) {
    return RowText("", 10 * (kFirstScrollTier + i % kScrollTiers), "级", kScrollKinds[i / kScrollTiers].name, "卷轴");
});

constexpr auto kScrollRows = Table::make<kScrollNames.size()>([](int i) {
    // Tiers run fastest: i = 0 is kind 0 at tier 4, which gives id 20004 and quality 4 / 2 - 1 =
    // 1, while tier 6 gives id 20006 and quality 2.
    const int number = kScrollKinds[i / kScrollTiers].number, tier = kFirstScrollTier + i % kScrollTiers;
    ItemRow row = goods(20000 + 100 * number + tier, kScrollNames[i], tier / 2 - 1, g_ITEM_TYPE_XIAO_HAO, "装备卷轴",
                        "名匠留下的图样，打造同等级的装备时少不了它。");
    row.icon = kFirstScrollIcon + number;
    return row;
});

// clang-format off
constexpr Text kHerbs[] = {"香草", "蜂窝", "麝香", "温泉水", "四叶苜蓿", "犀角", "大雪蛤", "龙骨", "九节菖蒲", "鬼枯草", "舍利子",
                           "千年人参", "紫竹凝露", "天山雪莲", "龙涎香"};
constexpr Text kOres[] = {"铜矿石", "铝矿石", "铁矿石", "精铁石", "黑铁石", "银矿石", "金矿石", "百莲金罡", "泊金石", "玄铁", "寒铁石",
                          "雨花石", "赤丹石", "七彩晶石", "补天石"};
constexpr Text kHides[] = {"竹碳纤维", "短绒毛皮", "长绒毛皮", "珊瑚绒皮", "落水毛皮", "毛球皮", "毛毡皮", "抛光皮", "法兰绒皮", "晨暮鹿皮",
                           "罗布云皮", "开松子皮", "蛋白绒纱", "吉光毛裘", "睚眦甲"};
constexpr Text kGems[] = {"水晶", "玛瑙", "琥珀", "猫眼", "萤石", "橄榄石", "蛋白石", "象牙石", "孔雀石", "月光石", "海蓝石", "祖母绿",
                          "玉髓", "钻石", "东菱玉"};
constexpr Text kRares[] = {"偏转磁石", "邢天干戚", "五彩神石", "和氏璧", "千年寒铁", "万年菩提木", "青龙须", "昆仑灵石", "夸父之杖", "龙鳞",
                           "白虎牙", "河伯翼", "佛陀娑罗木", "金丝楠木", "血玉髓", "太初精元"};
constexpr Text kBeastParts[] = {"兽筋", "兽骨", "灵兽筋", "灵兽骨", "仙兽筋", "仙兽骨", "神兽筋", "神兽骨", "破军精元", "七杀精元",
                                "神谕精元", "圣金精元", "玉虚精元", "星耀精元"};
// clang-format on

// The grades are levels of the equipment for which they are meant.
template <int Count>
constexpr auto group(int kind, const Text (&names)[Count], Text desc, SmallList<ItemSource, 5> source = {}) {
    return Table::make<Count>([&](int i) {
        // For kind 5 and i = 15 this gives id 79900 + 500 + 15 = 80415, quality 3 and grade 190.
        // Beyond 100 names, a list's ids would run into those of the next kind.
        ItemRow row = herb(79900 + 100 * kind + i, names[i], i / 4, kind, 10 * (kFirstScrollTier + i), desc);
        row.source = source;
        return row;
    });
}

constexpr auto kRows = joined(
    kStarRows, kScrollRows,
    group(1, kHerbs, "采自名山的药材，可以请孙郎中炼药。", {{"昆仑山采药", "500005", "map_1002_70_48"}}),
    group(2, kOres, "深山里掘出的矿石，王铁匠能从中提炼出升级材料。", {{"矿洞", "500021", "ui_MiningInfoUI"}}),
    group(3, kHides, "硝制好的皮料，用于打造衣服和鞋子。"), group(4, kGems, "远方来的异宝，用于打造头盔和腰带。"),
    group(5, kRares, "可遇不可求的天材地宝，打造上等装备时才舍得用。"),
    group(6, kBeastParts, "带着灵兽的气息，用于打造召唤兽装备。"));
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kCraftingRows = kRows;

}  // namespace vuro::itemKinds
