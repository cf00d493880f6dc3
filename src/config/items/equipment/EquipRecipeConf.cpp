/*
 * Builds the recipes of role equipment at compile time, one for each family and tier. A family
 * sets the slot, the job class and the kinds of material, a tier sets the cost and the amounts,
 * and names and attributes come from EquipLines. Rows are grouped by family with 16 tiers each, so
 * a new family or tier lengthens the table by itself.
 */
#include "config/items/equipment/EquipRecipeConf.h"

#include "config/items/stones/StarStones.h"

namespace vuro {
namespace {

using Stones = SmallList<int, 5>;
using RareByBand = std::array<int, 3>;

// firstSortIndex needs 16 free numbers from there on, one for each tier: weapons of job class 2
// take 17 to 32, and those of job class 3 start at 33. rare holds one item for each band that a
// tier can name.
struct Family {
    int job, slot, firstSortIndex;
    int firstMaterial;
    RareByBand rare;
    int scrollKind, forgeStone;
    Stones stones;
};

constexpr int kOre = 80100, kLeather = 80200, kExotic = 80300;
constexpr RareByBand kRareA{80400, 80407, 80414}, kRareB{80401, 80408, 80411}, kRareC{80405, 80413, 80412};

constexpr Family weapon(int job, int firstSortIndex, RareByBand rare, int scrollKind) {
    return {job, g_EQUIP_WEAPON, firstSortIndex, kOre, rare, scrollKind, 600, {1, 5, 7, 8, 4}};
}
constexpr Family clothes(int job, int firstSortIndex, RareByBand rare, int scrollKind) {
    return {job, g_EQUIP_CLOTH, firstSortIndex, kLeather, rare, scrollKind, 601, {1, 2, 3}};
}

// clang-format off
constexpr Family kFamilies[] = {
    {0, g_EQUIP_CAP, 301, kExotic, kRareA, 0, 602, {3, 5, 6}},
    {0, g_EQUIP_BELT, 401, kExotic, kRareA, 1, 602, {3, 4, 9}},
    {0, g_EQUIP_ARMGUARD, 501, kOre, kRareB, 2, 603, {4, 7, 8}},
    {0, g_EQUIP_SHOE, 601, kLeather, kRareC, 3, 603, {4, 9}},
    weapon(2, 17, kRareC, 5),   clothes(2, 117, kRareB, 5),
    weapon(3, 33, kRareC, 8),   clothes(3, 133, kRareB, 8),
    weapon(4, 49, kRareB, 6),   clothes(4, 149, kRareC, 6),
    weapon(5, 65, kRareB, 7),   clothes(5, 165, kRareC, 7),
    clothes(7, 197, kRareC, 9), weapon(7, 81, kRareB, 9),
};
// clang-format on

struct Tier {
    int cost, maxStoneLv;
    int materials = 0, rares = 0, rareBand = 0, forgeStones = 0;
};

// Material ids count from this tier, so tiers 4 to 11 use the first eight ids of a range, such as
// 80100 to 80107.
constexpr int kFirstTierWithMaterials = 4;
// clang-format off
constexpr Tier kTiers[] = {
    {0, 0}, {0, 1}, {0, 2}, {0, 3},
    {2000, 4, 1, 1, 0, 1},     {2500, 5, 1, 1, 0, 1},     {3500, 7, 3, 1, 0, 2},     {6100, 9, 5, 1, 1, 2},
    {11700, 11, 10, 2, 1, 3},  {16600, 13, 17, 2, 2, 3},  {24900, 15, 25, 3, 2, 3},  {27100, 15, 25, 3, 2, 4},
    {29300, 15}, {31500, 15}, {33700, 15}, {35900, 15},
};
// clang-format on
constexpr int kTierCount = std::size(kTiers);

constexpr EquipRecipeRow recipe(const Family& family, int tierNumber) {
    const EquipKind kind{family.job, family.slot, tierNumber};
    const Tier& tier = kTiers[tierNumber];
    EquipRecipeRow row{.id = kind.itemId(),
                       .name = EquipLines::nameOf(kind),
                       .cost = tier.cost,
                       .sortIndex = family.firstSortIndex + tierNumber,
                       .quality_0 = EquipLines::attributesOf(kind, 0),
                       .quality_1 = EquipLines::attributesOf(kind, 1),
                       .quality_2 = EquipLines::attributesOf(kind, 2),
                       .quality_3 = EquipLines::attributesOf(kind, 3),
                       .quality_4 = EquipLines::attributesOf(kind, 4),
                       .maxStoneLv = tier.maxStoneLv,
                       .stoneInlayDesc = RowText("本装备最高可镶嵌", tier.maxStoneLv, "级星石"),
                       .stoneSubType = family.stones};
    // Tier 0 has a highest stone level of 0 and leaves maxStoneLvId empty, though stoneSubType is
    // filled.
    if (tier.maxStoneLv > 0) {
        for (int stoneKind : family.stones) row.maxStoneLvId.push_back(StarStones::familyId(stoneKind));
    }
    // Tiers 0 to 3 and 12 to 15 have no materials and keep the default stuffId fields. A tier 5
    // weapon of job class 2 takes one each of 80101, 80405, 20505 and 600.
    if (tier.materials > 0) {
        row.stuffId_1 = {family.firstMaterial + tierNumber - kFirstTierWithMaterials, tier.materials};
        row.stuffId_2 = {family.rare[tier.rareBand], tier.rares};
        row.stuffId_3 = {20000 + 100 * family.scrollKind + tierNumber, 1};
        row.stuffId_4 = {family.forgeStone, tier.forgeStones};
    }
    return row;
}

// i = 70 is family 4, tier 6, since 70 = 4 * 16 + 6.
constexpr auto kRows = Table::make<std::size(kFamilies) * kTierCount>(
    [](int i) { return recipe(kFamilies[i / kTierCount], i % kTierCount); });

}  // namespace

std::span<const EquipRecipeRow> EquipRecipeConf::getTbData() { return kRows; }
// Ids don't rise through the whole table, as job class 2 lists its weapons first but job class 7
// its clothes, so this can't rely on their order. Job classes 1 and 6 have no family, so ids of
// their own clothes and weapons give null.
const EquipRecipeRow* EquipRecipeConf::getDataById(int id) { return Table::search(kRows, id, &EquipRecipeRow::id); }
const EquipRecipeRow* EquipRecipeConf::getTbDataByIndex(int position) { return Table::numbered(kRows, position); }

}  // namespace vuro
