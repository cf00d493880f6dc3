#pragma once

#include "base/Value.h"

namespace vuro::StoryTaskData {

void s2cTaskRewards(const Value& reward);  // a notice for each amount
void showTaskRewardUI(int taskId);

}  // namespace vuro::StoryTaskData
