#include "world/tasks/TaskNpcs.h"

#include <utility>

#include "core/KMTimer.h"
#include "model/tasks/StoryTaskData.h"
#include "world/registry/ClientObjects.h"

namespace vuro::StoryTaskData {

namespace {

constexpr double kRemovalSeconds = 0.1;

std::vector<int> delTask;

void removeLeftNpcs() {
    for (const int taskId : std::exchange(delTask, {})) {
        if (!holds(taskId)) ObjectMng::DelTaskNpc(taskId);
    }
}

}  // namespace

void AddTaskNpcByTask(const TaskRecord& task) { ObjectMng::AddTaskNpcList(task.taskID, task.npcs); }

void ChangeMapAddNpc() {
    for (const auto& [id, record] : task()) AddTaskNpcByTask(record);
}

// Also for a record without NPCs: an earlier one of the task may have placed some.
void DelTaskNpc(const TaskRecord& task) {
    delTask.push_back(task.taskID);
    KMTimer::delayCall("DelTaskNpc", kRemovalSeconds, removeLeftNpcs);
}

}  // namespace vuro::StoryTaskData
