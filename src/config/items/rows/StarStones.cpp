/*
 * Generates a row for each kind and level of star stone, and a second table with three old stones
 * and one family item per kind. The second table is separate because its ids fall between those of
 * the first: 2014 lies after kind 1, which ends at 2012, and before kind 2, which begins at 2101.
 */
#include "config/items/stones/StarStones.h"
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

using namespace StarStones;

constexpr auto kNames =
    Table::make<kKindCount * kLevels>([](int i) { return stoneName(i / kLevels + 1, i % kLevels + 1); });

// Three levels share a quality, so levels 1 to 3 give 1 and level 12 gives 4. Kind 1 at level 5
// adds 80 * 5 = 400 tenths of its attribute. The last level cannot be composed further.
constexpr ItemRow stone(int kind, int level) {
    const Kind& family = kKinds[kind - 1];
    ItemRow row =
        goods(stoneId(kind, level), kNames[(kind - 1) * kLevels + level - 1], (level + 2) / 3, g_ITEM_TYPE_XING_SHI,
              "星石", "蕴含星力的宝石，可以镶嵌在装备上；两颗可以合成更高一级。", kStones);
    row.subType = kind;
    row.itemLevel = row.weight = level;
    row.effects = {family.attribute, family.tenthsALevel * level};
    row.inlay = 1;
    row.compose = level < kLevels;
    return row;
}

// The stones that star equipment names have ids of their own and stand in no chain.
constexpr ItemRow oldStone(int id, int kind, int level) {
    ItemRow row = stone(kind, level);
    row.id = id;
    row.desc = "前朝流传下来的星石，可以镶嵌在装备上。";
    row.compose = 0;
    return row;
}

constexpr ItemRow family(int kind) {
    ItemRow row = stone(kind, 1);
    row.id = familyId(kind);
    row.name = kKinds[kind - 1].name;
    row.inlay = row.compose = 0;
    return row;
}

constexpr auto kStoneRows = Table::make<kNames.size()>([](int i) { return stone(i / kLevels + 1, i % kLevels + 1); });
constexpr auto kOtherRows = joined(std::array{oldStone(2014, 2, 2), oldStone(2025, 3, 1), oldStone(2038, 4, 2)},
                                   Table::make<kKindCount>([](int i) { return family(i + 1); }));
static_assert(Table::isSorted(kStoneRows) && Table::isSorted(kOtherRows));

}  // namespace

constinit const ItemRows kStarStonesRows = kStoneRows, kStarStoneKindRows = kOtherRows;

}  // namespace vuro::itemKinds
