#pragma once

#include "art/Job.h"

namespace vuro::art {

// Paints the ground of a map file, as tiles and as a small whole. The recipe is described in res/art/maps/README.md.
void makeGround(Job& job);

}  // namespace vuro::art
