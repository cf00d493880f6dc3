#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"

namespace vuro {

// An achievement or a daily goal.
struct GoalRow {
    int id = 0;
    std::string_view name, des;
    int mtype = 0;  // g_TASK_TYPE_…
    int top = 0;    // lists put smaller ones first
    int max = 0;    // the count to reach
    std::string_view url;
    SmallList<ItemAmount, 3> reward;
    int exp = 0;
    std::string_view key;
};

namespace TaskConf {
std::span<const GoalRow> data();
const GoalRow* getDataById(int64_t id);
}  // namespace TaskConf

}  // namespace vuro
