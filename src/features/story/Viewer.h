#pragma once

#include <cstdint>

// Cut-scenes that wait for somebody to watch them: those that fall due while a task runs by itself or the player
// follows a leader, and those that have been cut off, be it by the end of the program.
namespace vuro::stage {

bool awaitViewer(int64_t id);  // false if there is no such story
bool awaitsViewer();           // the veil is up

// Veils all but the windows, if anything waits, until the player touches it.
void callViewer();
void dismissViewer();

}  // namespace vuro::stage
