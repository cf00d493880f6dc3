#pragma once

#include <optional>

#include "model/tasks/TaskRecord.h"

// The player walks from point to point by himself while the server counts.
namespace vuro::StoryTaskData {

void beginRound(std::optional<int> taskId);  // from where he stands
void endRound();

void s2c_pt_enter_patrol(const PatrolBlock& block);  // brings him to one of its points first
void s2c_show_patrol(bool patrolling);

}  // namespace vuro::StoryTaskData
