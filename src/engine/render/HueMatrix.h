#pragma once

#include <optional>

#include "engine/render/ColorMatrix.h"

namespace vuro {

inline constexpr int kHueColorMode = 1, kGreyColorMode = 2, kGreyColorId = 360;

// Colour ids 1 to 359 turn the hue by as many degrees, 360 is grey; any other id has no matrix.
std::optional<ColorMatrix> getColorSwitchMat3(int colorId);

// The same, by the name that the map uses: opacity is never changed, so a fourth row and column would say nothing.
inline std::optional<ColorMatrix> getColorSwitchMat4(int colorId) { return getColorSwitchMat3(colorId); }

// The matrix of a body's colour mode; the value counts in the hue mode only.
inline std::optional<ColorMatrix> matrixOfColorMode(int mode, int value) {
    return getColorSwitchMat3(mode == kGreyColorMode ? kGreyColorId : mode == kHueColorMode ? value : 0);
}

}  // namespace vuro
