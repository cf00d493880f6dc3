#pragma once

#include "art/paint/Picture.h"

namespace vuro::art {

// Nearly Gaussian; a pixel reaches as far as the radius.
void blur(Picture& picture, double radius);

// The picture's shape in one colour, grown by `spread` pixels, blurred, and with its opacity times `strength`.
Picture silhouette(const Picture& picture, Color color, double spread, double blurRadius, double strength);
// The same for all that the picture leaves free.
Picture surroundings(const Picture& picture, Color color, double blurRadius, double strength);

void addGrain(Picture& picture, double amount);
void saturate(Picture& picture, double saturation);  // 0 is grey, 1 changes nothing

struct Clouds {
    Color color;
    float width, height;  // of one puff
    float from, to;       // the noise levels at which it begins to show and is fully there
    int seed;
};
Picture paintClouds(int width, int height, const Clouds& clouds);

}  // namespace vuro::art
