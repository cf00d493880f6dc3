#pragma once

#include "server/Player.h"

// What NPCs offer of flying, the maze, the house and the apothecary.
namespace vuro::server {

void toggleFlyingMount(Player& player);  // gets on, or off
void enterMaze(Player& player);
void enterHouse(Player& player);
void haveBrewed(Player& player);  // lets him hand in a herb, or tells where it grows

}  // namespace vuro::server
