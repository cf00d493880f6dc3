/*
 * Describes each guild boss by its look, size, skills and rewards in a constant table, looked up
 * by an id that is also the row's place from 1.
 */
#pragma once

#include <iterator>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/Table.h"

// The bosses that a guild fights together.
namespace vuro::FactionBossConf {

inline constexpr int kResetLiveness = 20;  // what the day's second boss costs the guild

struct Row {
    int id;
    std::string_view name;
    int body;
    int scale;  // per cent
    SmallList<int, 5> skill;
    // No row below sets this, so each boss gives one of item 10005 and one of 10006. A boss with
    // rewards of its own adds them after its skills.
    SmallList<ItemAmount, 2> rewards = {{10005, 1}, {10006, 1}};
};

inline constexpr Row data[] = {
    {1, "灯笼怪", 1000210, 250, {1002, 300166, 300164, 300165, 30061}},
    {2, "树妖", 1000211, 250, {300167, 300168, 300169, 30061}},
    {3, "伞妖", 1000212, 250, {300170, 300171, 300172, 30061}},
    {4, "雪女", 1000213, 200, {80400, 300173, 300174, 300175, 30061}},
    {5, "啸天萌", 1000215, 250, {1001, 300176, 300177, 1004, 30061}},
    {6, "大狐狸", 1000216, 250, {300189, 300179, 300178, 300180, 30061}},
    {7, "巨风蛇", 1000218, 250, {300181, 300182, 300183, 30061}},
};
static_assert(Table::isNumbered(data));

constexpr const Row* getData(int id) { return Table::numbered(data, id); }
// As the ids run from 1 without a gap, this count is also the highest id.
constexpr int getMaxNum() { return std::ssize(data); }

}  // namespace vuro::FactionBossConf
