#pragma once

#include <functional>
#include <map>
#include <string>

#include "base/Signal.h"
#include "model/tasks/TaskRecord.h"

// The story tasks and errands that the player holds. What he does about them stands in world/tasks.
namespace vuro::StoryTaskData {

// Pointers last until the next record or removal.
const std::map<int, TaskRecord>& task();
const TaskRecord* find(int taskId);
inline bool holds(int taskId) { return find(taskId) != nullptr; }
std::vector<const TaskRecord*> tbTaskSortData();  // as lists show them

std::optional<int> getTaskByType(int taskClass);
const TaskRecord* getTaskInfoByNpcId(int npcId);  // whose row begins or ends at him
int getUiFlg(int taskId);

void store(TaskRecord record);  // in place of an older one
void remove(int taskId);
void init();

// Those that the server says can be accepted.
const std::vector<int>& offered();
void AddAcceptData(std::vector<int> taskIds);

// The one task that talks without a task id are about.
struct CurrentTask {
    int taskId = 0, status = 0, process = 0;
    int64_t currTalkNpcOid = 0;
};
CurrentTask& current();

struct Events {
    Signal<const TaskRecord&> stored;
    Signal<const TaskRecord&> leaving;  // while it is still held
    Signal<> changed;                   // after either, and after new offers

    Signal<int> acting;  // the player, or the idle driver, is about to take the task's next step
};
Events& events();

// True while the tutorial lets the player do one thing only.
inline std::function<bool()> isStepForced;

}  // namespace vuro::StoryTaskData
