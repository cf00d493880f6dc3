#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "config/SmallList.h"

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

std::span<const GuideRow> data();
const GuideRow* getGuideInfo(int guideid);
const GuideRow* getInfoByTaskId(int taskId);
std::vector<int> getGuideByLevel(int level);

}  // namespace GuideConf

}  // namespace vuro
