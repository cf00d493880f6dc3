#pragma once

#include "art/Job.h"
#include "art/paint/Picture.h"

namespace vuro::art {

inline constexpr int kPatternSide = 512;

// A ground's "color", "stones" and "layers" as a square that repeats without a seam.
Picture paintPattern(const Value& ground, const Palette& palette);

void makePattern(Job& job);  // that square alone

}  // namespace vuro::art
