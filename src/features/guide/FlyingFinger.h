#pragma once

namespace vuro::Guide {

// From the task's entry in the home screen's list to the free highlight, which waits for it.
void flyFingerFromTask(int taskId);
void removeFlyingFinger();

}  // namespace vuro::Guide
