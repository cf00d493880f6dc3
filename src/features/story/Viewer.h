#pragma once

#include <functional>

// Cut-scenes that wait for somebody to watch them: those that fall due while a task runs by itself or the player
// follows a leader, and those that have been cut off. Each waits for its own role.
namespace vuro::stage {

void awaitViewer(std::function<void()> story, bool goesFirst = false);
bool awaitsViewer();  // the veil is up

// Veils all but the windows, if anything waits, until the player touches it.
void callViewer();
void dismissViewer();

}  // namespace vuro::stage
