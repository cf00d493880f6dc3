/*
 * Changes pictures in place or derives one-colour pictures from them. Blurs and shapes lift a
 * channel into a Plane of float levels, work on it there and write it back, while grain and
 * saturation go pixel by pixel. silhouette, surroundings and paintClouds each build a coverage and
 * end in colored, which does their clamping. Pixels stay premultiplied, so no colour channel may
 * end up above its pixel's opacity.
 */
#include "art/paint/Filters.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "art/Noise.h"
#include "art/paint/Plane.h"

namespace vuro::art {
namespace {

Plane grown(const Plane& source, double spread) {
    Plane result = source;
    const int reach = int(std::ceil(spread));
    for (int down = -reach; down <= reach; ++down) {
        for (int across = -reach; across <= reach; ++across) {
            // The weight is full within the spread and fades over one more pixel. With a spread of
            // 1.5 the reach is 2: a neighbour 2 pixels away counts 0.5, while the corner at 2.83
            // falls below 0 and is skipped.
            const auto weight = float(std::min(1., spread + 1 - std::hypot(across, down)));
            for (int y = 0; y < source.height && weight > 0; ++y) {
                for (int x = 0; x < source.width; ++x) {
                    result.at(x, y) = std::max(result.at(x, y), weight * source.nearest(x + across, y + down));
                }
            }
        }
    }
    return result;
}

Picture colored(const Plane& coverage, Color color, double strength) {
    Picture picture(coverage.width, coverage.height);
    const float gain = float(strength) / 255, opacity = float(color.a) / 255;
    std::ranges::transform(coverage.levels, picture.pixels().begin(), [&](float level) {
        // The clamp comes before the opacity, so a strength above 1 widens the full area but can't
        // exceed the colour's own opacity.
        const float cover = std::clamp(level * gain, 0.f, 1.f) * opacity;
        const auto covered = [&](float channel) { return uint8_t(channel * cover + 0.5f); };
        return Pixel{covered(color.b), covered(color.g), covered(color.r), covered(255)};
    });
    return picture;
}

template <class Change>
void changeColors(Pixel& pixel, Change change) {
    // Capping at the opacity keeps the pixel premultiplied when a change brightens it.
    for (uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b}) {
        *channel = uint8_t(std::clamp<float>(change(*channel) + 0.5f, 0, pixel.a));
    }
}

}  // namespace

void blur(Picture& picture, double radius) {
    // Opacity goes first, because the colours are then capped by the blurred opacity already in
    // the pixel.
    for (const auto channel : {&Pixel::a, &Pixel::r, &Pixel::g, &Pixel::b}) {
        Plane plane(picture, channel);
        blurPlane(plane, radius);
        const float* level = plane.levels.data();
        for (Pixel& pixel : picture.pixels()) {
            pixel.*channel = uint8_t(std::clamp<float>(*level++ + 0.5f, 0, channel == &Pixel::a ? 255 : pixel.a));
        }
    }
}

Picture silhouette(const Picture& picture, Color color, double spread, double blurRadius, double strength) {
    Plane coverage(picture, &Pixel::a);
    if (spread > 0) coverage = grown(coverage, spread);
    blurPlane(coverage, blurRadius);
    return colored(coverage, color, strength);
}

Picture surroundings(const Picture& picture, Color color, double blurRadius, double strength) {
    Plane coverage(picture, &Pixel::a);
    for (float& level : coverage.levels) level = 255 - level;
    blurPlane(coverage, blurRadius);
    return colored(coverage, color, strength);
}

void addGrain(Picture& picture, double amount) {
    int index = 0;
    for (Pixel& pixel : picture.pixels()) {
        const float factor = 1 + float(amount) * (randomAt(index++, 0, 7) - 0.5f);
        changeColors(pixel, [&](float channel) { return channel * factor; });
    }
}

void saturate(Picture& picture, double saturation) {
    for (Pixel& pixel : picture.pixels()) {
        // The weights add up to 1, so the grey of premultiplied colours stays within the opacity
        // too.
        const float grey = 0.3f * pixel.r + 0.59f * pixel.g + 0.11f * pixel.b;
        changeColors(pixel, [&](float channel) { return grey + (channel - grey) * float(saturation); });
    }
}

Picture paintClouds(int width, int height, const Clouds& clouds) {
    Plane coverage(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const float level = cloudNoise(float(x) / clouds.width, float(y) / clouds.height, clouds.seed);
            // With from 0.4 and to 0.8, a level of 0.6 gives 127.5; results outside 0 to 255 are
            // clamped in colored.
            coverage.at(x, y) = 255 * (level - clouds.from) / (clouds.to - clouds.from);
        }
    }
    return colored(coverage, clouds.color, 1);
}

}  // namespace vuro::art
