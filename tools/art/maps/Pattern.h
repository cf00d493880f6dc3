#pragma once

#include "art/Palette.h"
#include "art/paint/Picture.h"
#include "base/Value.h"

namespace vuro::art {

inline constexpr int kPatternSide = 512;

// A ground's "color", "stones" and "layers" as a square that repeats without a seam.
Picture paintPattern(const Value& ground, const Palette& palette);

}  // namespace vuro::art
