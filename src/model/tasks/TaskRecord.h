#pragma once

#include <optional>
#include <vector>

#include "base/Value.h"
#include "config/ItemAmount.h"
#include "config/tasks/StoryTaskConf.h"

namespace vuro {

// The parameters of a task that was generated from a row of TaskTempConf.
struct TaskTemplateBlock {
    struct Place {
        int mapId = 0, x = 0, y = 0;
    };

    std::optional<int> id;
    std::optional<int> p1, p2, p3;
    std::optional<int> count;
    int beginNpcId = 0, endNpcId = 0;
    std::optional<Place> place;

    static TaskTemplateBlock read(const Value& block);
};

struct PatrolBlock {
    struct Point {
        int x = 0, y = 0;
    };

    int id = 0;  // of the map
    std::vector<Point> pt;
    bool flag = false;  // start where the player stands

    static PatrolBlock read(const Value& block);
};

struct TaskReward {
    int64_t exp = 0, petexp = 0, money = 0, gold = 0, coin = 0;
    std::vector<ItemAmount> item;
};

struct TaskRecord {
    int taskID = 0, taskType = 0;
    int status = 0;  // 0: under way, 1: to be handed in
    int cur = 0, total = 0, cnt = 0, t_cnt = 0, over20 = 0;
    bool autoClk = false;  // to be acted on once, by itself
    std::optional<TaskReward> rwd;
    std::optional<TaskTemplateBlock> block;
    std::vector<Value> npcs;  // that exist for this task only, as ObjectMng::AddTaskNpc takes them
    bool hasOwnNpc = false;   // the first of them is the one that the task is about
    std::optional<PatrolBlock> ptrl;
    bool del = false;

    int pIndex = 0;  // higher for a record that came later
    int weight = kDefaultTaskWeight;

    static TaskRecord read(const Value& named);
    const StoryTaskRow* row() const { return StoryTaskConf::getDataById(taskID); }
    bool isReached() const { return status != 0; }
};

}  // namespace vuro
