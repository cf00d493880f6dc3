/*
 * Gives the lowest and highest value of a special attribute for a quality, level and key, all
 * worked out at compile time. Two short tables are unfolded into one row per combination, sorted
 * by those three values, and getInfo() searches the rows by the same key.
 */
#pragma once

#include <span>
#include <tuple>

#include "config/Table.h"
#include "config/items/RowRules.h"

namespace vuro {

// The range of a special attribute of equipment.
struct EquipSpecialAttrRow {
    int qua = 0, lv = 0, mykey = 0;
    int minvalue = 0, maxvalue = 0;
};

namespace EquipSpecialAttrConf {

inline constexpr int kLevels[] = {45, 55, 65, 75, 85, 95, 105, 115, 125, 135, 145, 150};
inline constexpr int kLevelCount = std::size(kLevels), kQualities = 4, kKeys = 5;  // the five base attributes are alike

inline constexpr int kLowest[kLevelCount] = {1, 1, 2, 2, 3, 3, 3, 4, 5, 5, 6, 6};
inline constexpr int kHighest[kQualities][kLevelCount] = {{2, 3, 3, 4, 5, 5, 6, 7, 8, 9, 10, 11},
                                                          {2, 3, 4, 4, 6, 6, 8, 8, 10, 11, 12, 13},
                                                          {3, 4, 5, 6, 7, 8, 9, 10, 12, 13, 15, 16},
                                                          {3, 5, 6, 7, 9, 10, 11, 12, 14, 16, 18, 19}};

inline constexpr auto kRows = Table::make<kQualities * kLevelCount * kKeys>([](int i) {
    // The key changes fastest, then level, then quality: i = 67 gives quality 2, level 55 and key
    // 2, with the range 1 to 3.
    const int quality = i / kKeys / kLevelCount, level = i / kKeys % kLevelCount;
    return EquipSpecialAttrRow{quality + 1, kLevels[level], i % kKeys, kLowest[level], kHighest[quality][level]};
});
inline constexpr auto kKey = [](const EquipSpecialAttrRow& row) { return std::tuple(row.qua, row.lv, row.mykey); };
static_assert(Table::isSorted(kRows, kKey));

constexpr std::span<const EquipSpecialAttrRow> data() { return kRows; }

// The level must be one of kLevels: 60 finds no row, not the one for 55.
constexpr const EquipSpecialAttrRow* getInfo(int qua, int lv, int mykey) {
    return Table::find(kRows, std::tuple(qua, lv, mykey), kKey);
}

}  // namespace EquipSpecialAttrConf

}  // namespace vuro
