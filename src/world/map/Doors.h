#pragma once

#include <optional>
#include <vector>

#include "engine/map/BlockGrid.h"

// The doors of the current map, and the request to pass one.
namespace vuro::MapManager {

// Where a door leads is the table's word only: the server decides.
struct Teleporter {
    int teleportX = 0, teleportY = 0;
    int teleportMapId = 0, playerX = 0, playerY = 0, playerDre = 0;
};

inline std::vector<Teleporter> teleportersArr;

void processMapTeleports(int mapId);  // from the table, with their markers
void addMapTeleports();               // a marker for each teleporter

void CheckDoor(int cellX, int cellY);  // at each change of the walking player's cell
void sendChangeMap();                  // at most one in half a second

// A free cell 5 to `range` cells away on both axes; nothing when a hundred tries found none.
std::optional<Cell> GetRandomPos(Cell around, int range = 50);

}  // namespace vuro::MapManager
