/*
 * Holds one float per pixel, row after row, starting at zero or filled from one channel of a
 * picture, for blurPlane to change in place.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "art/paint/Picture.h"

namespace vuro::art {

// A number for each pixel; from a channel of a picture, 0..255.
struct Plane {
    int width, height;
    std::vector<float> levels;

    Plane(int width, int height) : width(width), height(height), levels(size_t(width) * height) {}
    Plane(const Picture& picture, uint8_t Pixel::*channel) : Plane(picture.width(), picture.height()) {
        std::ranges::transform(picture.pixels(), levels.begin(), [&](Pixel pixel) { return pixel.*channel; });
    }
    float& at(int x, int y) { return levels[size_t(y) * width + x]; }
    // Coordinates outside take the closest edge pixel, so x = -3 reads column 0; at() does not
    // clamp.
    float nearest(int x, int y) const {
        return levels[size_t(std::clamp(y, 0, height - 1)) * width + std::clamp(x, 0, width - 1)];
    }
};

void blurPlane(Plane& plane, double radius);

}  // namespace vuro::art
