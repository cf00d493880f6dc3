/*
 * Builds the star-up table in memory and answers lookups by item id, quality and star. makeRows()
 * lays down the rows item by item, and confData() keeps them in one static vector. getData() then
 * maps each item id to a span into that vector, which works because an item's rows stand side by
 * side and the vector isn't changed once made. The narrower lookups cut that span down by quality
 * and then by star, so a new kind of row must keep to that order within its item.
 */
#include "config/items/equipment/EquipShengXingConf.h"

#include <algorithm>
#include <vector>

#include "config/Table.h"
#include "config/items/ItemsConf.h"
#include "config/items/equipment/EquipLines.h"

namespace vuro {
namespace {

using EquipShengXingConf::Rows;
using ByStar = std::array<int, g_EQUIP_MAX_STAR + 1>;  // from star 0

constexpr int kFirstTier = 6, kTopQuality = 4, kSkillStar = 8;
constexpr int kHelmetMaterial = 611, kAccessoryMaterial = 618, kRefiningStone = 204;

constexpr ByStar kDownStuffCnt{0, 0, 1, 1, 2, 3, 4, 6, 8, 10, 12};
constexpr ByStar kDownStuffMoney{0, 10000, 26000, 50000, 80000, 120000, 160000, 220000, 280000, 350000, 420000};

// Entry 0 only fills the place of star 0, which addEquipment() skips, so that `star` can serve as
// the index unshifted.
constexpr ByStar kEquipUpRate{0, 100, 85, 70, 60, 50, 40, 30, 30, 20, 10};
constexpr ByStar kEquipStuffCnt{0, 1, 5, 10, 15, 20, 25, 30, 30, 30, 30};
// One line for each quality from 1, hence `quality - 1` when read: quality 3 with 5 stars gives
// 21.
constexpr ByStar kEquipStarRate[kTopQuality] = {{0, 4, 7, 10, 13, 16, 19, 22, 25, 29, 33},
                                                {0, 4, 7, 10, 13, 16, 19, 23, 27, 31, 35},
                                                {0, 4, 8, 12, 16, 21, 26, 31, 36, 41, 46},
                                                {0, 4, 8, 13, 18, 23, 28, 33, 38, 43, 48}};

constexpr ByStar kAccessoryUpRate{0, 100, 90, 80, 70, 60, 50, 45, 40, 30, 20};
constexpr ByStar kAccessoryStuffCnt{0, 1, 2, 3, 5, 10, 15, 20, 30, 40, 50};
constexpr ByStar kAccessoryStarRate{0, 12, 16, 20, 24, 28, 32, 36, 40, 44, 48};

constexpr StarUpAttribute kRingAttributes[] = {{0, {2, 20, 150, 50}},  {4, {2, 15, 120, 50}},  {2, {1, 10, 150, 50}},
                                               {9, {3, 30, 150, 50}},  {11, {3, 25, 120, 50}}, {13, {1, 10, 150, 50}},
                                               {23, {1, 10, 100, 70}}, {25, {1, 10, 100, 70}}, {30, {1, 10, 100, 70}},
                                               {22, {1, 10, 100, 70}}, {18, {1, 10, 100, 70}}};
constexpr StarUpAttribute kNecklaceAttributes[] = {
    {1, {2, 20, 150, 50}},   {3, {2, 20, 150, 50}},   {12, {5, 40, 150, 60}},
    {10, {3, 30, 150, 50}},  {6, {20, 120, 100, 50}}, {24, {1, 10, 100, 120}},
    {26, {1, 10, 100, 120}}, {17, {1, 10, 100, 120}}, {19, {1, 10, 100, 120}}};

struct AccessorySkills {
    int id, always, fromSkillStar;
};
// Kept in ascending id order for Table::find. A 0 in the second column means there is no skill
// from the start, so addAccessory() then adds only the one that star 8 switches on.
constexpr AccessorySkills kSkills[] = {{200000, 9000, 9004}, {200001, 9002, 9005}, {200002, 9003, 9007},
                                       {200003, 0, 9010},    {201003, 0, 9009},    {201004, 0, 9012}};
static_assert(Table::isSorted(kSkills));

StarUpRow step(int id, const RowText& name, int material, int quality, int star) {
    return {.downStuffCnt = kDownStuffCnt[star],
            .downStuffId = material,
            .downStuffMoney = kDownStuffMoney[star],
            .id = id,
            .name = name,
            .quality = quality,
            .starLv = star,
            .stuffId = material};
}

void addEquipment(std::vector<StarUpRow>& rows, EquipKind kind) {
    const RowText name = EquipLines::nameOf(kind);
    for (int quality = 1; quality <= kTopQuality; ++quality) {
        for (int star = 1; star <= g_EQUIP_MAX_STAR; ++star) {
            // Materials are numbered by slot from kHelmetMaterial, so a piece of slot 2 takes item
            // 613.
            StarUpRow& row = rows.emplace_back(step(kind.itemId(), name, kHelmetMaterial + kind.slot, quality, star));
            row.upRate = kEquipUpRate[star];
            row.stuffCnt = kEquipStuffCnt[star];
            row.starRate = kEquipStarRate[quality - 1][star];
        }
    }
}

void addAccessory(std::vector<StarUpRow>& rows, int slot, int number) {
    const int id = EquipLines::accessoryId(slot, number);
    const AccessorySkills* skills = Table::find(kSkills, id);
    // Star 0 gets a row as well, so refining data and skills can be looked up before the first
    // step. g_SHIPIN_MAX_STAR must not exceed g_EQUIP_MAX_STAR, which sizes the ByStar tables read
    // here.
    for (int star = 0; star <= g_SHIPIN_MAX_STAR; ++star) {
        StarUpRow& row = rows.emplace_back(
            step(id, EquipLines::kAccessoryNames[slot][number], kAccessoryMaterial, kTopQuality, star));
        row.upRate = kAccessoryUpRate[star];
        row.stuffCnt = kAccessoryStuffCnt[star];
        row.starRate = kAccessoryStarRate[star];
        row.attr = slot == 0 ? std::span<const StarUpAttribute>(kRingAttributes) : kNecklaceAttributes;
        row.xlid = {kRefiningStone};
        row.xlcnt = {1};
        if (skills && skills->always != 0) row.skills.push_back({skills->always, 1});
        // Listed at every star, with `active` 0 below star 8 and 1 from there on: 200000 at star 7
        // holds {9000, 1} and {9004, 0}.
        if (skills) row.skills.push_back({skills->fromSkillStar, star >= kSkillStar});
    }
}

std::vector<StarUpRow> makeRows() {
    std::vector<StarUpRow> rows;
    const auto addLine = [&](int job, int slot) {
        for (int tier = kFirstTier; tier < EquipLines::kTiers; ++tier) addEquipment(rows, {job, slot, tier});
    };
    // These slots are made once, under job 0; weapons and clothes get a line for each job class.
    for (int slot : {g_EQUIP_CAP, g_EQUIP_BELT, g_EQUIP_ARMGUARD, g_EQUIP_SHOE}) addLine(0, slot);
    for (int slot : {g_EQUIP_WEAPON, g_EQUIP_CLOTH}) {
        for (int job = 1; job <= EquipLines::kJobClasses; ++job) addLine(job, slot);
    }
    for (int slot : {0, 1}) {
        for (int number = 0; number < EquipLines::kAccessoriesASlot; ++number) addAccessory(rows, slot, number);
    }
    return rows;
}

}  // namespace

Rows EquipShengXingConf::confData() {
    static const std::vector<StarUpRow> rows = makeRows();
    return rows;
}

const std::map<int, Rows>& EquipShengXingConf::getData() {
    static const std::map<int, Rows> index = [] {
        std::map<int, Rows> byId;
        for (const StarUpRow& row : confData()) {
            Rows& run = byId[row.id];
            // Starts the span at the item's first row and lengthens it by one for each further
            // row. If an item's rows were split up, the span would take in rows of other items.
            run = Rows(run.empty() ? &row : run.data(), run.size() + 1);
        }
        return byId;
    }();
    return index;
}

Rows EquipShengXingConf::getDataByType(int id) {
    const auto found = getData().find(id);
    return found == getData().end() ? Rows() : found->second;
}

Rows EquipShengXingConf::getDataByType(int id, int quality) {
    return Table::findAll(getDataByType(id), quality, &StarUpRow::quality);
}

const StarUpRow* EquipShengXingConf::getDataByType(int id, int quality, int starLv) {
    return Table::find(getDataByType(id, quality), starLv, &StarUpRow::starLv);
}

// Adds 20 for each quality above the item's own, and nothing for a lower one, to the star rate at
// the worn quality. Equipment of quality 2 worn at quality 4 with 3 stars gets 40 + 13 = 53. Where
// no row matches, as for equipment with 0 stars, the star part is 0.
int EquipShengXingConf::percentOnTop(const ItemRow& item, int quality, int stars) {
    constexpr int kPercentAQuality = 20;
    const StarUpRow* row = getDataByType(item.id, quality, stars);
    return kPercentAQuality * std::max(quality - item.quality, 0) + (row ? row->starRate : 0);
}

}  // namespace vuro
