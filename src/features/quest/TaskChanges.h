#pragma once

#include "model/tasks/TaskRecord.h"

// What the client does when the server gives, changes or takes a task.
namespace vuro::StoryTaskData {

void setTaskInfo(const TaskRecord& record);
void taskAccepted(int taskId);
void taskHandedIn(int taskId);
void taskAbandoned(int taskId);

void actOnTaskSoon(int taskId);  // unless the player follows a leader by then
void checkRemoveGuide();         // takes the tutorial's highlight away when its step no longer fits
void forgetTasks();

}  // namespace vuro::StoryTaskData
