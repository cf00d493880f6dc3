#pragma once

#include "art/Job.h"

namespace vuro::art {

// A model with its textures, clips and portraits, as res/art/figures/README.md describes them.
void makeFigure(Job& job);

}  // namespace vuro::art
