#pragma once

#include "engine/io/KMIniConfig.h"

// The particle systems of a map. They stand in the object layer, so that they sort with the figures.
namespace vuro::MapManager {

void loadMapParticle(const KMIniConfig& reader);
void releaseMapParticle();
void showMapParticles(bool shown);

}  // namespace vuro::MapManager
