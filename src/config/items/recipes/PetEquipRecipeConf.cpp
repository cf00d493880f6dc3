/*
 * Computes the pet equipment recipes at compile time, one for each slot and tier, instead of
 * listing them. Base attribute ranges and special attribute pools are given for the first and last
 * tier only, and the tiers between are derived with Table::between. recipe joins these with the
 * slot's materials and the tier's cost, and the finished rows hold views into kPools.
 */
#include "config/items/recipes/PetEquipRecipeConf.h"

#include "config/Table.h"
#include "config/items/equipment/EquipLines.h"

namespace vuro {
namespace {

using namespace EquipLines;
using Row = PetEquipRecipeRow;

constexpr int atTier(int first, int last, int tier) { return Table::between(first, last, tier, kPetTiers - 1); }

// The ranges of the qualities abut: quality q lies between bounds q and q + 1.
struct BaseAttribute {
    int index = 0;
    // Five qualities need six bounds. In tier 0 the first slot's attribute 6 runs from 32 to 42 at
    // quality 0, from 42 to 55 at quality 1, and from 84 to 105 at quality 4.
    std::array<int, kQualities + 1> firstTier{}, lastTier{};

    constexpr int bound(int tier, int number) const { return atTier(firstTier[number], lastTier[number], tier); }
};

// One entry for each slot, in slot order. The fourth slot has a single base attribute, so its
// quality lists hold one range instead of two.
struct Kind {
    SmallList<BaseAttribute, 2> attributes;
    std::array<int, kPetTiers> materials;
    int firstPetMaterial, forgeStone;
};

// clang-format off
constexpr Kind kKinds[kPetSlots] = {
    {{{6, {32, 42, 55, 69, 84, 105}, {148, 191, 249, 311, 382, 478}}, {8, {20, 26, 34, 42, 52, 64}, {91, 118, 153, 191, 235, 294}}},
     {80000, 80001, 80005, 80007, 80008, 80009, 80012, 80013}, 80500, 622},
    {{{10, {9, 12, 16, 20, 24, 30}, {42, 55, 71, 89, 110, 137}}, {12, {14, 18, 23, 29, 36, 44}, {63, 81, 106, 132, 162, 203}}},
     {80100, 80102, 80105, 80106, 80108, 80110, 80112, 80113}, 80501, 623},
    {{{9, {12, 16, 20, 25, 31, 38}, {54, 70, 91, 114, 140, 175}}, {11, {13, 17, 22, 28, 34, 42}, {60, 77, 100, 125, 154, 193}}},
     {80200, 80203, 80205, 80206, 80208, 80210, 80212, 80213}, 80500, 623},
    {{{13, {5, 7, 9, 11, 13, 16}, {23, 30, 39, 49, 60, 75}}},
     {80300, 80301, 80305, 80307, 80309, 80310, 80312, 80313}, 80501, 622},
};
// clang-format on

constexpr int kCosts[kPetTiers] = {8000, 16000, 32000, 64000, 128000, 178000, 228000, 278000};
constexpr int kEssences[kPetTiers] = {80414, 80415, 80508, 80509, 80510, 80511, 80512, 80513};

// The bounds of a special attribute, each in the first and the last tier.
struct Spread {
    // The lowest value depends on the tier alone; only the highest rises with quality.
    int lowest[2], highestAtQuality1[2], highestAtQuality4[2];
};
constexpr Spread kBase{{1, 4}, {2, 7}, {3, 12}}, kSmall{{2, 4}, {3, 10}, {7, 19}}, kChance{{2, 7}, {5, 15}, {11, 29}},
    kDamage{{4, 10}, {7, 20}, {15, 39}}, kGuard{{4, 13}, {9, 25}, {18, 49}}, kCritical{{7, 18}, {13, 35}, {26, 69}};

struct Special {
    int index;
    Spread spread;
};
constexpr Special kSpecials[] = {{0, kBase},    {1, kBase},    {2, kBase},      {3, kBase},
                                 {4, kBase},    {18, kSmall},  {24, kSmall},    {26, kSmall},
                                 {16, kChance}, {22, kChance}, {23, kDamage},   {25, kDamage},
                                 {21, kGuard},  {17, kGuard},  {20, kCritical}, {19, kChance}};

constexpr int kPoolsATier = kQualities - 1;
// Pools lie tier by tier, with qualities 1 to 4 in each. Pool 31 is tier 7, quality 4, where a
// kSmall attribute ranges from 4 to 19; in pool 0 it ranges from 2 to 3.
constexpr auto kPools = Table::make<kPetTiers * kPoolsATier>([](int pool) {
    const auto inTier = [&](const int(&ends)[2]) { return atTier(ends[0], ends[1], pool / kPoolsATier); };
    return Table::make<std::size(kSpecials)>([&](int i) {
        const auto& [index, spread] = kSpecials[i];
        return AttributeRange{index, inTier(spread.lowest),
                              Table::between(inTier(spread.highestAtQuality1), inTier(spread.highestAtQuality4),
                                             pool % kPoolsATier, kPoolsATier - 1)};
    });
});

// Slots count from 1 and tiers from 0.
constexpr Row recipe(int slot, int tier) {
    const Kind& kind = kKinds[slot - 1];
    const auto base = [&](int quality) {
        SmallList<AttributeRange, 2> ranges;
        for (const BaseAttribute& each : kind.attributes)
            ranges.push_back({each.index, each.bound(tier, quality), each.bound(tier, quality + 1)});
        return ranges;
    };
    // Valid for qualities 1 to 4 only. Quality 0 has no pool, and its qualityTs_0 stays empty.
    const auto pool = [&](int quality) { return std::span(kPools[tier * kPoolsATier + quality - 1]); };
    // Two tiers share a band. Slot 1 in tier 5 has band 2 and needs 60 of 80009, 12 of 80504, 3 of
    // 80511 and 3 of 622.
    const int band = tier / 2;
    return {.id = petPieceId(slot, tier),
            .name = petPieceName(slot, tier),
            .sortIndex = petPieceLevel(tier),
            .cost = kCosts[tier],
            .stuffId_1 = {kind.materials[tier], 10 * (tier + 1)},
            .stuffId_2 = {kind.firstPetMaterial + 2 * band, 6 + 3 * band},
            .stuffId_3 = {kEssences[tier], band + 1},
            .stuffId_4 = {kind.forgeStone, band + 1},
            .quality_0 = base(0),
            .quality_1 = base(1),
            .quality_2 = base(2),
            .quality_3 = base(3),
            .quality_4 = base(4),
            .qualityTs_1 = pool(1),
            .qualityTs_2 = pool(2),
            .qualityTs_3 = pool(3),
            .qualityTs_4 = pool(4)};
}

constexpr auto kRows =
    Table::make<kPetSlots * kPetTiers>([](int i) { return recipe(i / kPetTiers + 1, i % kPetTiers); });
// Lookup by id needs petPieceId to rise with the slot first and the tier second, as the rows do.
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const Row> PetEquipRecipeConf::getTbData() { return kRows; }
const Row* PetEquipRecipeConf::getDataById(int id) { return Table::find(kRows, id); }
// Slot 2 in tier 0 is at position 9, after the eight tiers of slot 1.
const Row* PetEquipRecipeConf::getTbDataByIndex(int position) { return Table::numbered(kRows, position); }

}  // namespace vuro
