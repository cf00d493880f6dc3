#pragma once

#include "art/Palette.h"
#include "art/maps/Field.h"
#include "base/Value.h"

namespace vuro::art {

// Lays one ground onto the map's picture where `distance` is positive, with its patches, rim and drop.
void paintCoat(Picture& canvas, const Value& ground, const Field& distance, const Palette& palette);

}  // namespace vuro::art
