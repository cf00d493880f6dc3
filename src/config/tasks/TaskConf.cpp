/*
 * Keeps the achievements and daily goals in one table built at compile time and hands it out whole
 * or row by row. Both ways give views of static data, so callers may keep a span or a pointer for
 * as long as the program runs. A row lists its fields by position, in the order in which GoalRow
 * declares them.
 */
#include "config/tasks/TaskConf.h"

#include "config/Table.h"
#include "core/constants/Tasks.h"

namespace vuro {
namespace {

constexpr int kAchievement = g_TASK_TYPE_CHENG_JIU, kDaily = g_TASK_TYPE_RI_CHANG;
constexpr std::string_view kLevel = "res/ui/task/type/1.png", kGeneral = "res/ui/task/type/2.png",
                           kGear = "res/ui/task/type/3.png", kStone = "res/ui/task/type/4.png",
                           kErrand = "res/ui/task/type/5.png", kFight = "res/ui/task/type/6.png";

// clang-format off
constexpr GoalRow kRows[] = {
    {1, "初出茅庐", "角色达到20级", kAchievement, 1, 20, kLevel, {{4000, 2}}},
    {2, "小有所成", "角色达到30级", kAchievement, 1, 30, kLevel, {{4000, 2}, {10001, 50}}},
    {3, "名动一方", "角色达到40级", kAchievement, 1, 40, kLevel, {{4000, 2}, {10001, 50}, {10000, 5000}}},
    {4, "初识星将", "拥有1名绿色或更高品质的星将", kAchievement, 0, 1, kGeneral, {{4000, 2}}},
    {5, "左膀右臂", "拥有2名绿色或更高品质的星将", kAchievement, 0, 2, kGeneral, {{4000, 4}}},
    {6, "群星来朝", "拥有3名绿色或更高品质的星将", kAchievement, 0, 3, kGeneral, {{4001, 1}}},
    {7, "利器在手", "拥有1件蓝色或更高品质的装备", kAchievement, 0, 1, kGear, {{1000, 1}}},
    {8, "披坚执锐", "拥有2件蓝色或更高品质的装备", kAchievement, 0, 2, kGear, {{1001, 1}}},
    {9, "全副武装", "拥有3件蓝色或更高品质的装备", kAchievement, 0, 3, kGear, {{1002, 1}}},
    {10, "星石初现", "获得1颗1级星石", kAchievement, 0, 1, kStone, {{2001, 1}}},
    {g_TASK_DAILY, "勤修不辍", "完成10个任务，领取后可再次完成", kDaily, 0, 10, kErrand, {{10000, 2000}}},
    {1001, "三战三捷", "今日在任务中赢得3场战斗", kDaily, 1, 3, kFight, {{301, 3}, {10000, 1000}}},
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const GoalRow> TaskConf::data() { return kRows; }
// Null for an id without a row; 1001, for example, gives the goal of three fights won, with max 3.
const GoalRow* TaskConf::getDataById(int64_t id) { return Table::find(kRows, id); }

}  // namespace vuro
