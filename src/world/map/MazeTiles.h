#pragma once

#include <string_view>

#include "base/Geometry.h"

// A maze is a map whose walls the server decides. It is loaded with all cells blocked.
namespace vuro::MapManager {

void loadFixMapTile();  // after the scene has loaded the maze's ground: the exit, and the limit of the path search
void pushMapTeleports();
// One byte a cell, row after row from the lower left; all but 1 opens it. Each open block gets a floor.
void setMapBlockData(std::string_view cells);

// "floor.png" is read from "floor_000.a16" …, row by row from the top left, and centred on a background of that size.
// Without a path, or with a background under one tile, the tiles only go. False when one can't be loaded.
bool loadFixMapBG(std::string_view path, Size background, Size area);

void releaseFixMapTile();
void releaseFixMapPassTile();

}  // namespace vuro::MapManager
