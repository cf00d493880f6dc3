#pragma once

#include <optional>

#include "engine/render/ColorMatrix.h"

namespace vuro {

// Colour ids 1 to 359 turn the hue by as many degrees, 360 is grey; any other id has no matrix.
std::optional<ColorMatrix> getColorSwitchMat3(int colorId);

// The same, by the name that the map uses: opacity is never changed, so a fourth row and column would say nothing.
inline std::optional<ColorMatrix> getColorSwitchMat4(int colorId) { return getColorSwitchMat3(colorId); }

}  // namespace vuro
