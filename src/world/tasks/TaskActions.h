#pragma once

#include "base/Value.h"
#include "model/tasks/TaskRecord.h"

namespace vuro::StoryTaskData {

// Takes the next step of a held task: walks to its NPC, follows its link, opens its hand-in window or hands it in.
void doTaskAction(int taskId);
void doTalkAction();  // walks to the NPC of the current task

bool checkConfirmItem(int taskId);  // true when the task is handed in by an item, and that has begun
void commitTask(int taskId);
bool isPaidOnTheSpot(const TaskRecord& task);  // once reached: no NPC waits for it, and nothing is to be picked

Value actionParts(std::string_view action);  // split at "_"; they count from 1

}  // namespace vuro::StoryTaskData
