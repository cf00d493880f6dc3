#pragma once

#include "server/Player.h"

// What NPCs offer of flying, the maze and the house.
namespace vuro::server {

void toggleFlyingMount(Player& player);  // gets on, or off
void enterMaze(Player& player);
void enterHouse(Player& player);

}  // namespace vuro::server
