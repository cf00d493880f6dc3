#pragma once

#include <string>

#include "model/tasks/TaskRecord.h"

namespace vuro::StoryTaskData {

// In the old markup.
struct TaskTexts {
    std::string title, goal, detail;
};

TaskTexts GetTitleInfo(const TaskRecord& task);
TaskTexts ChangeTaskTxt(const TaskTemplateBlock& block);

std::string progressText(const StoryTaskRow& row, int progress);  // "3/5"; empty for a task without a count
std::string homeLine(const TaskRecord& task);                     // the goal, with how far it has come

}  // namespace vuro::StoryTaskData
