#include "config/tasks/StoryTaskConf.h"

#include "core/constants/Tasks.h"

namespace vuro {

std::vector<ItemAmount> StoryTaskRow::itemsFor(int jobClass) const {
    std::vector<ItemAmount> items;
    for (const Reward& reward : rewards) {
        if (reward.job == 0 || reward.job == jobClass) items.push_back({reward.itemId, reward.count});
    }
    return items;
}

const StoryTaskRow* StoryTaskConf::getDataById(int64_t taskId) {
    for (const auto rows : {mainStory(), errands(), eventTasks()}) {
        if (const auto row = std::ranges::find(rows, taskId, &StoryTaskRow::taskId); row != rows.end()) return &*row;
    }
    return nullptr;
}

std::string_view GetTaskTypeByClass(int taskClass) {
    switch (taskClass) {
        case kMainStoryClass: return "剧情";
        case kSideTaskClass: return "支线";
        case kMountainTaskClass: return "西岐山";
        case kArmyTaskClass: return "军务";
        case g_TaskType_RenShengYingJia: return "人生赢家";
        case g_TaskType_BanWoChengZhang: return "伴我成长";
        default: return "任务";
    }
}

}  // namespace vuro
