/*
 * Computes the coarse fields that steer the painting of a map: distances to a ground's border,
 * clouds, and a field that is inside everywhere. Each one fills samples that lie eight pixels
 * apart, and at() blends between them. The outermost samples lie off the map, so that its edge
 * pixels have neighbours to blend with.
 */
#include "art/maps/Field.h"

#include <numbers>

#include "art/Noise.h"

namespace vuro::art {
namespace {

// Also the cap on distances. roughen() leaves levels this high alone, which keeps everywhere()
// free of holes.
constexpr float kFar = 400;

// Lowers each level to the length of the shortest way to a level of 0.
void spreadDistances(Plane& plane) {
    constexpr float kStraight = Field::kStep, kSlanted = kStraight * std::numbers::sqrt2_v<float>;
    // One sweep carries distances only right and down. Reversing the levels turns the plane by
    // half a circle, so the second sweep covers the other directions, and the second reversal
    // restores the order.
    for (int sweep = 0; sweep < 2; ++sweep) {
        for (int y = 0; y < plane.height; ++y) {
            for (int x = 0; x < plane.width; ++x) {
                plane.at(x, y) =
                    std::min({plane.at(x, y), plane.nearest(x - 1, y) + kStraight, plane.nearest(x, y - 1) + kStraight,
                              plane.nearest(x - 1, y - 1) + kSlanted, plane.nearest(x + 1, y - 1) + kSlanted});
            }
        }
        std::ranges::reverse(plane.levels);
    }
}

}  // namespace

template <class Change>
void Field::forEach(Change change) {
    for (int y = 0; y < samples_.height; ++y) {
        for (int x = 0; x < samples_.width; ++x) change(samples_.at(x, y), Vec2(x - 0.5f, y - 0.5f) * kStep);
    }
}

Field Field::distanceTo(const MapGround& ground, uint8_t name, double rounding) {
    const float side = ground.size.width / float(ground.columns);
    Field inside(ground.size);
    inside.forEach([&](float& level, Vec2 pixel) {
        const int column = std::clamp(int(pixel.x / side), 0, ground.columns - 1);
        const int row = std::clamp(int(pixel.y / side), 0, ground.rows - 1);
        level = ground.squares[size_t(row) * ground.columns + column] == name ? kFar : 0;
    });
    Plane outside = inside.samples_;
    for (float& level : outside.levels) level = kFar - level;
    spreadDistances(inside.samples_);
    spreadDistances(outside);
    // Samples on either side of a border are each one step from the other side. Taking off half a
    // step gives 4 and -4, so 0 falls midway between them.
    std::ranges::transform(inside.samples_.levels, outside.levels, inside.samples_.levels.begin(),
                           [](float in, float out) { return in > 0 ? in - kStep / 2 : kStep / 2 - out; });
    blurPlane(inside.samples_, rounding / kStep);
    return inside;
}

Field Field::everywhere(Size map) {
    Field field(map);
    std::ranges::fill(field.samples_.levels, kFar);
    return field;
}

Field Field::clouds(Size map, Vec2 puff, int seed) {
    Field field(map);
    field.forEach([&](float& level, Vec2 pixel) { level = cloudNoise(pixel.x / puff.x, pixel.y / puff.y, seed); });
    return field;
}

void Field::roughen(float pixels, int seed) {
    forEach([&](float& level, Vec2 pixel) {
        if (level < kFar) level += 2 * pixels * (cloudNoise(pixel.x / 70, pixel.y / 50, seed, 3) - 0.5f);
    });
}

}  // namespace vuro::art
