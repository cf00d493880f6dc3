#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/world/RowText.h"

// The target-welfare event: goals, grouped by level, give points, and points give rewards.
namespace vuro::MuBiaoFuLiConf {

inline constexpr int kPoints = 1, kGroup = 2, kTask = 3;

struct Award {
    int id = 0, count = 0;
    int flag = 1;

    constexpr int kind() const { return id >= 100000 ? 3 : 0; }
};

struct Row {
    int cType = 0;
    int id = 0, group = 0, level = 0;
    RowText name, desc;
    int weight = 0;               // order of a group, or of a task in its group
    int jifen = 0, totalCnt = 0;  // a task's points and its target
    std::string_view url;         // link key; may be empty
    SmallList<int, 5> jiFenList;  // the points row's thresholds, one for each award
    SmallList<Award, 5> awardList;
    SmallList<RowText, 2> icons;  // a group's tab
};

std::span<const Row> data();
const Row& getJiFenData();
std::span<const Row> getGroupData();  // by group
std::span<const Row> getTaskData();   // by id
const Row* getTaskInfoById(int id);

}  // namespace vuro::MuBiaoFuLiConf
