#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// A guide of the tutorial.
struct GuideRow {
    int guideid = 0;
    int id = 0;  // of its set of steps; the lower one goes first
    std::string_view name;
    int taskid = 0;    // starts it
    int bindtask = 0;  // 1: it ends with that task
    int chick = 0;     // 1: it waits at step 2, and only the task's link shows step 1
    std::string_view checkfun;
    SmallList<int, 2> funparam;
    int level = 0;  // above 0: reaching it starts the guide at the next login
    int fight = 0;
};

namespace GuideConf {

inline constexpr GuideRow kRows[] = {
    {1, 1, "导航栏", 0, 0, 0, "GuideCheckStart"},
    {2, 2, "穿戴装备", 2005},
    {3, 4, "宠物出战", 2011, 0, 0, "GuideCheckFightPet"},
    {4, 5, "升级技能", 2019, 0, 0, "GuideCheckSkill"},
    {5, 6, "宠物洗练", 0, 0, 0, "GuideCheckPetXL", {142}},
    {6, 7, "锻造装备", 20057, 1, 1, "GuideCheckEquip", {100004, 602}},
    {7, 11, "赏金任务"},
    {8, 12, "坐骑解锁", 20069, 0, 1, "GuideCheckMount", {101}},
    {9, 13, "学习阵法", 20023, 1, 1, "GuideCheckZhenFa", {5}},
    {10, 14, "启用阵法", 20035, 1, 0, "CheckSelectOpen"},
    {11, 18, "分配潜力点", 0, 0, 1, "GuideCheckProperty", {5}},
    {12, 19, "上阵星将", 20129, 0, 0, "GuideCheckXingJiang", {2}},
    {13, 20, "选择活动", 0, 0, 1},
    {14, 21, "星石镶嵌", 0, 0, 1, "GuideCheckXingShi", {100004, 2025}},
    {15, 22, "技能潜修", 0, 0, 1},
    {16, 23, "选择活动", 0, 0, 1},
    {17, 33, "导航栏", 20130, 0, 0, "GuideCheckStart"},
    {18, 34, "升级技能II", 20075, 0, 1, "GuideCheckSkill"},
    {100, 24, "驯养召唤兽", 0, 0, 0, "GuideCheckHasPet"},
    {101, 25, "领取礼包"},
    {102, 26, "炼魂", 20051, 0, 1},
    {103, 27, "领取礼包"},
    {104, 28, "领取礼包"},
    {105, 29, "快捷组队"},
    {106, 30, "召唤兽加点"},
    {107, 31, "玲珑塔3层", 20070, 0, 1},
    {108, 32, "玲珑塔6层", 20071, 0, 1},
};
static_assert(Table::isSorted(kRows, &GuideRow::guideid));

constexpr std::span<const GuideRow> data() { return kRows; }

constexpr const GuideRow* getGuideInfo(int guideid) { return Table::find(kRows, guideid, &GuideRow::guideid); }

inline const GuideRow* getInfoByTaskId(int taskId) {
    const GuideRow* found = std::ranges::find(kRows, taskId, &GuideRow::taskid);
    return taskId == 0 || found == std::end(kRows) ? nullptr : found;
}

inline std::vector<int> getGuideByLevel(int level) {
    std::vector<int> guides;
    for (const GuideRow& row : kRows) {
        if (row.level > 0 && row.level <= level) guides.push_back(row.guideid);
    }
    return guides;
}

}  // namespace GuideConf

}  // namespace vuro
