#pragma once

#include <functional>

// A cut-scene that falls due while a task runs by itself waits for somebody to watch it.
namespace vuro::stage {

// Veils all but the windows until the player touches it. Whoever is waited for already keeps his place.
void awaitViewer(std::function<void()> then);
bool awaitsViewer();
std::function<void()> forgetViewer();  // what was to follow his touch, if he was waited for

}  // namespace vuro::stage
