#pragma once

#include <optional>

#include "engine/render/ColorMatrix.h"

namespace vuro {

// Colour ids 1 to 359 turn the hue by as many degrees, 360 is grey; any other id has no matrix.
std::optional<ColorMatrix> getColorSwitchMat3(int colorId);

}  // namespace vuro
