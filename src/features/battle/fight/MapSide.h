#pragma once

// What the world does when a fight takes the screen, and when it gives it back.
namespace vuro {

void leaveMapForFight();
void returnToMap();

}  // namespace vuro
