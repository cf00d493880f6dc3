#pragma once

#include "model/tasks/TaskRecord.h"

// The NPCs that stand on the map only while their task is held.
namespace vuro::StoryTaskData {

void AddTaskNpcByTask(const TaskRecord& task);
void ChangeMapAddNpc();
void DelTaskNpc(const TaskRecord& task);  // in a moment, unless the task is held again by then

}  // namespace vuro::StoryTaskData
