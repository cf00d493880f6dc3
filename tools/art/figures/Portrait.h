#pragma once

#include "art/figures/Figure.h"
#include "art/paint/Picture.h"

namespace vuro::art {

struct Shot {
    enum class Shows { All, Face, Hair };  // hair is all else that the head carries

    Vec3 center;
    float span = 0;  // points
    int side = 0;    // pixels
    Shows shows = Shows::All;
};

// The figure at rest, a little from the side and shaded as the game shades it, on a clear ground.
Picture portrait(const Figure& figure, const Picture& bodyTexture, const Picture& faceTexture, const Shot& shot);

}  // namespace vuro::art
