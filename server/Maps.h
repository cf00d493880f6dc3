#pragma once

#include <optional>

#include "server/Role.h"

// What the server knows of the maps, from the client's tables and map files.
namespace vuro::server {

inline constexpr int kHouseMap = 2049;
inline constexpr int kCampWarMap = 2201, kInnerDemonMap = 2204;

const BlockGrid& blocksOf(int mapId);  // without cells for a map that can't be read
Place freePlaceNear(Place place);
// The nearest cell that can be walked to from the map's entrance, which itself answers for places beyond the map.
// Nothing for a map without one.
std::optional<Place> reachablePlaceNear(Place place);

// Where a traveller arrives; nothing for a map that is unknown, the maze or someone's house.
std::optional<Place> entranceOf(int mapId);

// Each role has an instance to itself, but for the few that are played together.
bool isInstance(int mapId);
int64_t mapIndexOf(const Role& role);  // equal for those who share a map
Value instanceInfoOf(int mapId);
Value withMazeFields(Value enterMapRecord, int mapId);  // as it was for any other map
Place exitOf(int instanceMapId);

}  // namespace vuro::server
