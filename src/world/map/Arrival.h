#pragma once

#include "world/map/MapManager.h"

namespace vuro {

// Stands the player, the members who came along and their pets on their cells, and gives the player the camera.
// Those who have no object yet are left out.
void placeArrivals(const EnterMapRecord& record);

}  // namespace vuro
