/*
 * Holds the potion recipes as a compile-time table, looked up by potion id or by position. The
 * rows are ordered by id, which is not the order given by sortIndex.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"
#include "config/items/RowRules.h"

namespace vuro {

struct DrugFormulaRow {
    int id = 0;  // the potion's item id
    std::string_view name, desc;
    int cost = 0, sortIndex = 0;
    SmallList<MaterialNeed, 3> stuff;
    // No row below sets this, so every recipe takes the default.
    MaterialNeed spStuff = {610, 1};
};

namespace DrugFormulaConf {

// Potion 90005 is fifth by position, but its sortIndex of 307 puts it after 90006 and 90007.
inline constexpr DrugFormulaRow kRows[] = {
    {90001, "金创药配方", "提炼金创药的配方", 10000, 301, {{80000, 1}, {80001, 1}}},
    {90002, "补气丹配方", "提炼补气丹的配方", 15000, 302, {{80000, 1}, {80001, 1}}},
    {90003, "金刚丸配方", "提炼金刚丸的配方", 18000, 303, {{80000, 1}, {80001, 1}, {80002, 1}}},
    {90004, "还灵丹配方", "提炼还灵丹的配方", 21000, 304, {{80000, 1}, {80001, 1}, {80002, 1}}},
    {90005, "行军丹配方", "提炼行军丹的配方", 24000, 307, {{80008, 10}, {80009, 10}, {80412, 2}}},
    {90006, "还魂丹配方", "提炼还魂丹的配方", 27000, 305, {{80000, 1}, {80001, 1}, {80004, 1}}},
    {90007, "九花玉露配方", "提炼九花玉露的配方", 30000, 306, {{80000, 1}, {80001, 1}, {80004, 1}}},
};
// Keeps the ids in order for the lookup by id; a misplaced row stops the build.
static_assert(Table::isSorted(kRows));

constexpr std::span<const DrugFormulaRow> getTbData() { return kRows; }
constexpr const DrugFormulaRow* getDataById(int id) { return Table::find(kRows, id); }
constexpr const DrugFormulaRow* getTbDataByIndex(int position) { return Table::numbered(kRows, position); }  // from 1

}  // namespace DrugFormulaConf

}  // namespace vuro
