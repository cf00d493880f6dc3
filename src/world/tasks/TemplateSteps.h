#pragma once

#include "config/tasks/TaskTempConf.h"
#include "model/tasks/TaskRecord.h"

// The steps of generated tasks.
namespace vuro::StoryTaskData {

const TaskTempRow* templateOf(const TaskTemplateBlock& block);
bool hasMapStep(const TaskTemplateBlock& block);  // done at a place, and not by a talk with the begin NPC

void pursueTemplateGoal(int taskId, const TaskTemplateBlock& block);
bool openTemplateHandIn(int taskId, const TaskTemplateBlock& block);  // false: the template has no hand-in window

}  // namespace vuro::StoryTaskData
