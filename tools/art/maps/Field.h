#pragma once

#include "art/paint/Plane.h"
#include "engine/map/MapFile.h"

namespace vuro::art {

// A value that changes slowly over a map: kept for every eighth pixel, and blended in between.
class Field {
public:
    static constexpr int kStep = 8;

    // Pixels to the border of the squares of one ground: positive inside. `rounding` smooths their corners.
    static Field distanceTo(const MapGround& ground, uint8_t name, double rounding);
    static Field everywhere(Size map);  // far inside
    static Field clouds(Size map, Vec2 puff, int seed);

    void roughen(float pixels, int seed);

    // From the map's top left.
    float at(int x, int y) const {
        const int fromLeft = x + kStep / 2, fromTop = y + kStep / 2;
        const float* above = &samples_.levels[size_t(fromTop / kStep) * samples_.width + fromLeft / kStep];
        const float* below = above + samples_.width;
        const float across = (float(fromLeft % kStep) + 0.5f) / kStep, down = (float(fromTop % kStep) + 0.5f) / kStep;
        const float upper = above[0] + (above[1] - above[0]) * across;
        return upper + (below[0] + (below[1] - below[0]) * across - upper) * down;
    }

private:
    explicit Field(Size map) : samples_(int(map.width) / kStep + 2, int(map.height) / kStep + 2) {}

    template <class Change>
    void forEach(Change change);

    Plane samples_;  // at the middles of the steps, with one more all round
};

}  // namespace vuro::art
