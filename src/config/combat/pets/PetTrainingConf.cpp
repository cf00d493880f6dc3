/*
 * Answers three separate lookups from constant tables: the price of an awakening step, a
 * combination of two pets, and the goals of a divine beast. The first two take a row number
 * counted from 1. The third takes a pet's id and returns a run of rows.
 */
#include "config/combat/pets/PetTrainingConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr PetQiLingRow kAwakening[] = {
    {0, 0, 1, 0, 0},       {0, 0, 3, 0, 0},        {0, 0, 5, 0, 0},         {0, 0, 10, 0, 0},
    {0, 0, 20, 0, 0},      {0, 0, 35, 0, 0},       {0, 0, 50, 0, 0},        {0, 0, 50, 10, 10000},
    {0, 0, 50, 30, 50000}, {0, 0, 50, 50, 100000}, {10, 0, 50, 50, 200000}, {20, 0, 50, 50, 400000},
};

// The two pets don't identify a row: 2 and 3 share 141 and 157 but differ in petget.
constexpr CombinTZRow kCombinations[] = {
    {1, 141, 43, 152, 43, 1005}, {2, 141, 43, 157, 43, 1006}, {3, 141, 43, 157, 43, 1013},
    {4, 151, 50, 158, 50, 1007}, {5, 151, 50, 158, 50, 1004}, {6, 149, 50, 158, 50, 1017},
    {7, 158, 60, 180, 60, 1008}, {8, 181, 70, 182, 70, 1009}, {9, 185, 80, 187, 80, 1010},
};

constexpr ShenShouPeiYangRow kGoals[] = {
    {1, 6, 1, "拥有10个初级技能1"},  {2, 7, 1, "拥有10个初级技能2"},  {3, 8, 1, "拥有10个初级技能3"},
    {4, 9, 1, "拥有10个初级技能4"},  {5, 10, 2, "拥有10个高级技能1"}, {6, 11, 2, "拥有10个高级技能2"},
    {7, 12, 2, "拥有10个高级技能3"}, {8, 13, 2, "拥有10个高级技能4"},
};
// These goals all keep the default summonerId 403, so fosterId sets their order; goals of another
// beast must stand together, as findAll returns one span.
static_assert(Table::isSorted(kGoals, [](const auto& row) { return std::pair(row.summonerId, row.fosterId); }));

}  // namespace

const PetQiLingRow* PetQiLingConf::getInfoByPos(int position) { return Table::numbered(kAwakening, position); }

const CombinTZRow* CombinTZConf::getInfo(int index) { return Table::numbered(kCombinations, index); }

std::span<const ShenShouPeiYangRow> ShenShouPeiYangConf::getInfo(int summonerId) {
    return Table::findAll(kGoals, summonerId, &ShenShouPeiYangRow::summonerId);
}

}  // namespace vuro
