#pragma once

#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// What the improvement tips offer and take for granted.
namespace vuro {

namespace ImprovementTipsBtnConfig {

struct Row {
    int index;
    std::string_view funcName;  // the window to which the button leads
    std::string_view iconName;  // without ".png"
    std::string_view txtName;
};

inline constexpr Row data[] = {
    {1, "SkillsUI", "godui/tisheng/jn", "技能升级"},
    {2, "Mount", "godui/tisheng/zq", "坐骑进阶"},
    {3, "WingUI", "godui/tisheng/fq", "法器进阶"},
    {4, "RoleAddPropertyUI", "godui/tisheng/zj", "主角加点"},
    {5, "PointSetUI", "godui/tisheng/zhs", "宠物加点"},
    {6, "BackpackUI", "godui/tisheng/zb", "装备更换"},
    {7, "FactionDiscipline", "godui/tisheng/bp", "帮派修炼"},
    {8, "EquipUpStarUI", "godui/tisheng/zb", "装备升星"},
    {9, "QiHunUI", "godui/tisheng/qh", "器魂提升"},
    {10, "RewardUI", "godui/tisheng/jl", "等级礼包"},
    {11, "MountRiding", "godui/tisheng/zq", "骑术升级"},
};

constexpr std::span<const Row> getBtnConfig() { return data; }

}  // namespace ImprovementTipsBtnConfig

namespace improvementTipsFactionTypeLimitConf {

struct Row {
    int index;
    int jobId;                                // a job class
    SmallList<std::string_view, 5> typeName;  // the guild cultivation skills that suit it
};

inline constexpr Row data[] = {
    {1, 1, {"物伤加成", "物伤减免", "魔伤减免", "封印抗性"}},
    {2, 2, {"魔伤加成", "物伤减免", "魔伤减免", "封印抗性"}},
    {3, 3, {"物伤加成", "物伤减免", "魔伤减免", "封印抗性"}},
    {4, 4, {"治疗能力", "物伤减免", "魔伤减免", "封印抗性"}},
    {5, 5, {"封印概率", "物伤减免", "魔伤减免", "封印抗性"}},
    {6, 7, {"治疗能力", "封印概率", "物伤减免", "魔伤减免", "封印抗性"}},
};
static_assert(Table::isSorted(data, &Row::jobId));

constexpr const SmallList<std::string_view, 5>* getFactionTypeArrayLimitByJobId(int jobClass) {
    const Row* row = Table::find(data, jobClass, &Row::jobId);
    return row ? &row->typeName : nullptr;
}

}  // namespace improvementTipsFactionTypeLimitConf

namespace improvementTipsRidingLevelLimitConf {

struct Row {
    int index;
    int roleLevel;  // the highest of the band
    int ridingLevel;
};

inline constexpr Row data[] = {{1, 25, 1},   {2, 40, 2},   {3, 50, 3},   {4, 55, 4},   {5, 60, 5},
                               {6, 62, 6},   {7, 64, 7},   {8, 68, 8},   {9, 70, 9},   {10, 72, 10},
                               {11, 74, 11}, {12, 76, 12}, {13, 78, 13}, {14, 80, 14}, {15, 82, 15},
                               {16, 84, 16}, {17, 86, 17}, {18, 88, 18}, {19, 90, 20}};
static_assert(Table::isSorted(data, &Row::roleLevel));

// The last band also serves the levels above it.
constexpr int getRidingLevelLimitByLevel(int level) {
    return std::ranges::lower_bound(data, std::end(data) - 1, level, {}, &Row::roleLevel)->ridingLevel;
}

}  // namespace improvementTipsRidingLevelLimitConf

}  // namespace vuro
