#pragma once

#include "art/figures/Figure.h"
#include "art/paint/Picture.h"

namespace vuro::art {

// The figure at rest, a little from the side, shaded as the game shades it: a square of `span` points around
// `center`, `side` pixels wide, on a clear ground.
Picture portrait(const Figure& figure, const Picture& bodyTexture, const Picture& faceTexture, Vec3 center, float span,
                 int side);

}  // namespace vuro::art
