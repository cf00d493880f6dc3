/*
 * Holds the battle formations with their effects, and works out where a member stands and how one
 * formation fares against another. ZhenfaConf reads the formation rows for positions and
 * restraint, and getKZInfo words the result of restraint. ZhenFaEffectConf lists the effects that
 * a formation gives to one position.
 */
#include "config/combat/fight/ZhenfaConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// The last four lists mirror each other across rows: what stands in the first list of one row
// stands in the third of the other, and likewise for the second and fourth. Formation 1 has 2 in
// its second list, and formation 2 has 1 in its fourth. Change both sides together.
constexpr ZhenfaRow kFormations[] = {
    {1, "鱼鳞阵", 900000, 900, "5", {3, 6, 2, 8, 4}, {6, 7}, {2, 5}, {4}, {3, 8}},
    {2, "锋矢阵", 900001, 901, "2", {9, 6, 1, 8, 5}, {5, 8}, {7, 6}, {4}, {1, 3}},
    {3, "鹤翼阵", 900002, 902, "3", {7, 6, 1, 8, 5}, {8}, {1, 2}, {4, 5}, {6, 7}},
    {4, "偃月阵", 900003, 903, "4", {7, 2, 1, 4, 5}, {1, 2, 3}, {7}, {6}, {5, 8}},
    {5, "方圆阵", 900004, 904, "1", {7, 6, 9, 3, 8}, {3, 8}, {4}, {2, 6, 7}, {1}},
    {6, "雁行阵", 900005, 905, "6", {3, 6, 1, 8, 5}, {4, 5}, {3, 8}, {1, 7}, {2}},
    {7, "长蛇阵", 900006, 906, "7", {7, 6, 9, 4, 8}, {5, 6}, {3}, {1, 8}, {2, 4}},
    {8, "云龙阵", 900007, 907, "8", {9, 6, 8, 2, 4}, {7}, {1, 4}, {2, 3, 5}, {6}},
};
static_assert(Table::isSorted(kFormations));

constexpr SmallList<int, 5> kAll = {1, 2, 3, 4, 5};
constexpr SmallList<std::string_view, 5> kStrong = {"15%", "16%", "17%", "18.5%", "20%"};
constexpr SmallList<std::string_view, 5> kMild = {"10%", "11%", "12%", "13.5%", "15%"};

// A formation has a row for each effect and group of positions, so ids repeat.
constexpr ZhenFaEffectRow kEffects[] = {
    {1, "物伤减免", "+", kAll, kStrong}, {2, "灵巧", "+", {1}, kStrong},      {2, "物伤加成", "+", {2}, kStrong},
    {2, "魔伤加成", "+", {3}, kStrong},  {2, "物伤减免", "+", {4}, kStrong},  {2, "魔伤减免", "+", {5}, kStrong},
    {3, "物伤加成", "+", {3, 5}, kMild}, {3, "魔伤加成", "+", {3, 5}, kMild}, {3, "灵巧", "+", {2, 4}, kMild},
    {3, "物伤减免", "+", {1}, kStrong},  {3, "魔伤减免", "+", {1}, kStrong},  {4, "物伤加成", "+", {3, 5}, kMild},
    {4, "魔伤加成", "+", {3, 5}, kMild}, {4, "物伤减免", "+", {2, 4}, kMild}, {4, "魔伤减免", "+", {2, 4}, kMild},
    {4, "封印概率", "+", {1}, kMild},    {5, "伤害加成", "+", kAll, kStrong}, {5, "灵巧", "-", kAll, kMild},
    {6, "灵巧", "+", kAll, kMild},       {7, "魔伤减免", "+", kAll, kStrong}, {8, "封印抵抗", "+", kAll, kStrong},
};

}  // namespace

std::span<const ZhenfaRow> ZhenfaConf::data() { return kFormations; }

const ZhenfaRow* ZhenfaConf::getInfo(int id) { return Table::find(kFormations, id); }

// An unknown formation and a position without an entry both give nothing, since 0 is no slot.
std::optional<int> ZhenfaConf::getPos(int id, int position) {
    const ZhenfaRow* row = getInfo(id);
    const int slot = row ? row->pos.entry(position) : 0;
    return slot != 0 ? std::optional(slot) : std::nullopt;
}

// Takes 1 to 9, the range of the numbers in the pos lists; 2 gives 4, and anything outside gives
// 0.
int ZhenfaConf::changePos(int position) {
    constexpr int kSlots[] = {10, 4, 2, 6, 12, 3, 1, 5, 16};
    return position >= 1 && position <= std::ssize(kSlots) ? kSlots[position - 1] : 0;
}

// The result is seen from the side of id, in per cent. An unknown id, or an otherId in none of the
// three lists, gives 5.
int ZhenfaConf::restraint(int id, int otherId) {
    const ZhenfaRow* row = getInfo(id);
    if (row && row->kz2.contains(otherId)) return 10;
    if (row && row->kz3.contains(otherId)) return -5;
    if (row && row->kz4.contains(otherId)) return -10;
    return 5;
}

// The percentages are written out in the texts, so a new value in restraint needs a change here
// too.
std::string_view ZhenfaConf::getKZInfo(int id, int otherId) {
    switch (restraint(id, otherId)) {
        case 10: return "#green克制 +10%";
        case -5: return "#coral被克制 -5%";
        case -10: return "#coral被克制 -10%";
        default: return "#green克制 +5%";
    }
}

// The number is a row's place in the table, not a formation's id.
const ZhenFaEffectRow* ZhenFaEffectConf::getInfo(int number) { return Table::numbered(kEffects, number); }

std::vector<const ZhenFaEffectRow*> ZhenFaEffectConf::getInfoByPos(int id, int position) {
    auto effects = Table::select(kEffects, [&](const auto& row) { return row.id == id && row.pos.contains(position); });
    // The character "-" sorts above "+", so drawbacks come first: formation 5 lists its minus row
    // before the plus row. Within a sign the stable sort keeps the order it was given.
    std::ranges::stable_sort(effects, std::greater(), &ZhenFaEffectRow::addflag);
    return effects;
}

}  // namespace vuro
