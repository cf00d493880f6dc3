#pragma once

#include "art/Job.h"
#include "art/figures/Portrait.h"

namespace vuro::art {

// A model with its textures, clips and portraits, as res/art/figures/README.md describes them.
void makeFigure(Job& job);

// The figure of such a recipe, standing at ease. The shot is measured before the recipe's "size".
Picture figurePicture(const Value& recipe, Shot shot, const Palette& palette);

}  // namespace vuro::art
