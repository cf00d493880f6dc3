#pragma once

#include "base/Geometry.h"
#include "engine/io/KMIniConfig.h"

// The lights of a map, which shine on its 3D figures.
namespace vuro::MapManager {

void loadMapLight(const KMIniConfig& reader);
void releaseMapLight();

// The ambient light has its own colour at its centre, shades towards the edge of its range, and is white outside.
void OnPlayerPositionChanged(Vec2 pixel);

unsigned getActivePointLightMask(Vec2 pixel);  // the flag of the nearest point light that reaches there, or 0

}  // namespace vuro::MapManager
