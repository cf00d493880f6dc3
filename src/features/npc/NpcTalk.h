#pragma once

#include <string_view>

// The open NPC talk window, for one who answers in the player's place.
namespace vuro::NpcTalk {

bool hasBeenHeard(double seconds);  // it has been open that long, and its voice has ended

// Takes the only option, or of several the first whose label holds `wanted`; without any it closes the window.
// False when the choice is left to the player.
bool answer(std::string_view wanted);

}  // namespace vuro::NpcTalk
