#pragma once

#include <functional>

namespace vuro {

// The one call that the task code has pending. When it falls due in a battle, it waits for resumeDelayedTask().
void DelayCallTask(std::function<void()> call, double seconds);
void DelDelayCallTask();
void resumeDelayedTask();

}  // namespace vuro
