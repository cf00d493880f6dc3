#pragma once

#include <cstdint>

// What the player's fingers do on the map: pick an object, walk, drag furniture, fold the home screen.
namespace vuro::ObjectMng {

void listenToTouches();
void resetTouches();

int64_t movedFurnitureOid();  // of the piece that is being arranged; 0 for none

}  // namespace vuro::ObjectMng
