/*
 * Holds the festival food recipes as a compile-time table, looked up by food id or by position.
 * Both festivals share the one table, so a caller that wants a single festival has to filter by
 * actType.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"
#include "config/items/RowRules.h"

namespace vuro {

// A festival food.
struct ItemsMakeRecipeRow {
    int id = 0;  // the food's item id
    std::string_view name;
    int actType = 0;  // 1 mid-autumn, 2 dragon-boat
    int sortIndex = 0;
    // Only 6273 to 6276 use the fourth; in the other rows it keeps MaterialNeed's default.
    MaterialNeed stuffId_1, stuffId_2, stuffId_3, stuffId_4;
};

namespace ItemsMakeRecipeConf {

using Row = ItemsMakeRecipeRow;

// Position and sortIndex agree here, so position 9 is 6269, the first row with actType 2. A row
// inserted in the middle shifts the positions after it, and the sortIndex values need to follow.
inline constexpr Row kRows[] = {
    {6097, "豆沙月饼", 1, 1, {6090, 2}, {6091, 1}, {6095, 1}},
    {6098, "莲蓉月饼", 1, 2, {6090, 2}, {6092, 1}, {6095, 1}},
    {6099, "五仁月饼", 1, 3, {6090, 2}, {6093, 1}, {6095, 1}},
    {6100, "水果月饼", 1, 4, {6090, 2}, {6094, 1}, {6095, 1}},
    {6101, "冰皮豆沙月饼", 1, 5, {6096, 1}, {6091, 1}, {6095, 2}},
    {6102, "冰皮莲蓉月饼", 1, 6, {6096, 1}, {6092, 1}, {6095, 2}},
    {6103, "冰皮五仁月饼", 1, 7, {6096, 1}, {6093, 1}, {6095, 2}},
    {6104, "冰皮水果月饼", 1, 8, {6096, 1}, {6094, 1}, {6095, 2}},
    {6269, "红豆粽子", 2, 9, {6262, 2}, {6265, 1}, {6264, 1}},
    {6270, "瓜仁粽子", 2, 10, {6262, 2}, {6266, 1}, {6264, 1}},
    {6271, "红枣粽子", 2, 11, {6262, 2}, {6267, 1}, {6264, 1}},
    {6272, "香菇粽子", 2, 12, {6262, 2}, {6268, 1}, {6264, 1}},
    {6273, "咸肉红豆粽子", 2, 13, {6262, 2}, {6265, 1}, {6264, 1}, {6263, 1}},
    {6274, "咸肉瓜仁粽子", 2, 14, {6262, 2}, {6266, 1}, {6264, 1}, {6263, 1}},
    {6275, "咸肉红枣粽子", 2, 15, {6262, 2}, {6267, 1}, {6264, 1}, {6263, 1}},
    {6276, "咸肉香菇粽子", 2, 16, {6262, 2}, {6268, 1}, {6264, 1}, {6263, 1}},
};
// New rows go where their id belongs, whatever their actType, or the build fails.
static_assert(Table::isSorted(kRows));

constexpr std::span<const ItemsMakeRecipeRow> getTbData() { return kRows; }
constexpr const ItemsMakeRecipeRow* getDataById(int id) { return Table::find(kRows, id); }
// From 1.
constexpr const ItemsMakeRecipeRow* getTbDataByIndex(int position) { return Table::numbered(kRows, position); }

}  // namespace ItemsMakeRecipeConf

}  // namespace vuro
