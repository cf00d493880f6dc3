#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"

// Asking the player for a number.
namespace vuro::NumberPad {

using Listener = std::function<void(int number)>;

// Only the digit pad, that far from the middle of the screen. The listener hears of every key, always with a number
// within the bounds.
void edit(Vec2 offset, int least, int most, Listener onChange);

// A dialog with a prompt in rich text. The listener runs only when the player confirms.
void showInput(std::string prompt, int least, int most, Listener onChosen);

}  // namespace vuro::NumberPad
