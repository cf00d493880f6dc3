#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

// Calls from the frame loop. An entry added during a pass starts next frame; a cancelled one no longer fires in it.
namespace vuro::Scheduler {

using Handle = uint64_t;  // never 0, never reused

Handle everyFrame(std::function<void(double delta)> call);

// First after `seconds`; at most once a frame, and missed periods are not caught up.
Handle every(double seconds, std::function<void()> call);

void cancel(Handle handle);
size_t entryCount();

// The frame loop's step.
void update(double delta);

}  // namespace vuro::Scheduler
