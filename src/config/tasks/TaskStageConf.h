#pragma once

#include <cstdint>
#include <span>

namespace vuro {

// Accepting the task plays the story.
struct TaskStageRow {
    int taskid = 0, stage = 0;
};

namespace TaskStageConf {
std::span<const TaskStageRow> data();
const TaskStageRow* getStage(int64_t taskId);
}  // namespace TaskStageConf

}  // namespace vuro
