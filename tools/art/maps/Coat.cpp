/*
 * Blends one ground over the map's picture, pixel by pixel, led by the distance to the ground's
 * border. The constructor of Coat prepares the pattern, the patches and the two colour ramps;
 * paint() then lays surface, rim and drop over each pixel in reach. Rows must be walked from the
 * top down, because the drop is measured from the last row outside the border, which is remembered
 * for each column.
 */
#include "art/maps/Coat.h"

#include "art/Job.h"
#include "art/Noise.h"
#include "art/maps/Pattern.h"

namespace vuro::art {
namespace {

// Colours from 0 to 255, multiplied by the opacity, which runs from 0 to 1.
struct Ink {
    float r = 0, g = 0, b = 0, a = 0;

    Ink operator*(float share) const { return {r * share, g * share, b * share, a * share}; }
    Ink operator+(const Ink& other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    // Both sides are already multiplied by their opacity, so no division is needed: a top with an
    // opacity of 0.25 keeps 0.75 of what lies below.
    void cover(const Ink& top) { *this = top + *this * (1 - top.a); }
};

Ink inkOf(Pixel pixel) { return {float(pixel.r), float(pixel.g), float(pixel.b), 1}; }
Ink inkOf(Color color) { return Ink{float(color.r), float(color.g), float(color.b), 1} * (float(color.a) / 255); }
float share(float value) { return std::min(std::max(value, 0.f), 1.f); }

// [[pixels, colour], …]. Before the first stop there is nothing; the last one holds.
class Ramp {
public:
    Ramp(const Value& stops, const Palette& palette) : first_(float(stops[1][1].toNumber())) {
        Ink before;
        for (const Value& stop : stops.items()) {
            const Ink ink = inkOf(palette.color(stop[2].toText()));
            // Counts the steps still lacking up to this stop. Stops at 0 and 10 add 1 and then 40
            // entries, and the last of them has the stop's full colour. A second stop at the same
            // place adds none but changes `before`, which makes a hard edge. Stops have to be in
            // rising order.
            const int count = int((stop[1].toNumber() - first_) * kStepsPerPixel) + 1 - int(inks_.size());
            for (int step = 1; step <= count; ++step) {
                const float part = float(step) / float(count);
                inks_.push_back(before * (1 - part) + ink * part);
            }
            before = ink;
        }
    }

    float first() const { return first_; }
    Ink at(float pixels) const {
        if (inks_.empty() || pixels < first_) return {};
        return inks_[std::min(size_t(int((pixels - first_) * kStepsPerPixel)), inks_.size() - 1)];
    }

private:
    static constexpr int kStepsPerPixel = 4;

    float first_;
    std::vector<Ink> inks_;
};

struct Patch {
    Field level;
    Ink ink;
    float from, steepness;
};

std::vector<Patch> patchesOf(const Value& ground, Size map, const Palette& palette) {
    std::vector<Patch> patches;
    for (const Value& patch : ground["patches"].items()) {
        const std::string color = patch["color"].toText();
        const auto from = float(patch["from"].toNumber(0.5)), to = float(patch["to"].toNumber(0.7));
        const Vec2 puff(patch["size"][1].toNumber(300), patch["size"][2].toNumber(200));
        // The patch's index goes into the seed, so that two patches of the same size get different
        // clouds.
        const int seed = int(puff.x) + 7 * int(patches.size());
        // From 0.5 to 0.7 the steepness is 5, so a level of 0.6 shows half of the patch. The two
        // limits must differ, or this divides by zero.
        patches.push_back({Field::clouds(map, puff, seed), inkOf(palette.color(color)), from, 1 / (to - from)});
    }
    return patches;
}

// Dabs of a brush, from -0.5 to 0.5: they fray what would be a smooth line.
float dabAt(int x, int y) {
    // A power of two, so that negative coordinates wrap without a jump when they turn unsigned: -1
    // becomes 511.
    constexpr unsigned kSide = 512;
    static const Plane dabs = [] {
        Plane plane(kSide, kSide);
        for (int row = 0; row < plane.height; ++row) {
            for (int column = 0; column < plane.width; ++column) {
                plane.at(column, row) = cloudNoise(float(column) / 9, float(row) / 5, 5, 2) - 0.5f;
            }
        }
        return plane;
    }();
    return dabs.levels[unsigned(y) % kSide * kSide + unsigned(x) % kSide];
}

class Coat {
public:
    // `fray` is doubled because a dab reaches only 0.5 either way. The rows in lastOutside_ start
    // a whole map height above the picture, so a ground that already covers the top row gets the
    // far end of its drop there, not the beginning.
    Coat(const Value& ground, Size map, const Palette& palette)
        : pattern_(paintPattern(ground, palette)),
          texels_(pattern_.pixels()),
          patches_(patchesOf(ground, map, palette)),
          rim_(ground["rim"], palette),
          drop_(ground["drop"], palette),
          soft_(float(ground["soft"].toNumber(1))),
          fray_(2 * float(ground["fray"].toNumber())),
          grow_(float(ground["grow"].toNumber())),
          lastOutside_(size_t(map.width), -int(map.height)) {}

    void paint(Picture& canvas, const Field& distance) {
        // Pixels farther outside than this are skipped. With a rim from -6, a softness of 1, a
        // fray_ of 4 and no growth, the limit is -10.
        const float reach = std::min(rim_.first(), -soft_) - fray_ - grow_;
        Pixel* pixel = canvas.pixels().data();
        for (int y = 0; y < canvas.height(); ++y) {
            for (int x = 0; x < canvas.width(); ++x, ++pixel) {
                if (const float inside = distance.at(x, y); inside > reach) paintPixel(*pixel, x, y, inside);
            }
        }
    }

private:
    void paintPixel(Pixel& pixel, int x, int y, float inside) {
        const float dab = dabAt(x, y);
        inside += grow_ + fray_ * dab;
        // Has to happen before dropAt(), which reads this row.
        if (inside < 0) lastOutside_[x] = y;
        // Half covered right at the border: with a softness of 4, the cover rises from 0 at -2 to
        // 1 at 2.
        const float cover = share(inside / soft_ + 0.5f);
        Ink ink = inkOf(pixel);
        if (cover > 0) ink.cover(surfaceAt(x, y, dab) * cover);
        // Not multiplied by the cover, so that a rim may also lie outside the border.
        ink.cover(rim_.at(inside));
        if (cover > 0) ink.cover(dropAt(x, y) * cover);
        const auto channel = [](float level) { return uint8_t(std::min(level, 255.f)); };
        pixel = {channel(ink.b), channel(ink.g), channel(ink.r), 255};
    }

    Ink surfaceAt(int x, int y, float dab) const {
        Ink ink = inkOf(texels_[y % kPatternSide * kPatternSide + x % kPatternSide]);
        for (const Patch& patch : patches_) {
            ink.cover(patch.ink * share((patch.level.at(x, y) + 0.1f * dab - patch.from) * patch.steepness));
        }
        return ink;
    }

    // The face of the bank or cliff under the upper border.
    Ink dropAt(int x, int y) const {
        const Ink face = drop_.at(float(y - lastOutside_[x]));
        if (face.a == 0) return face;
        // Stretching the coordinates by 2 and 9 turns the flat dabs into upright streaks; the
        // second, weaker term adds fine grain. The light can exceed 1, which is why paintPixel()
        // caps the channels.
        const float light = 1 + 0.7f * dabAt(x / 2, y / 9) + 0.25f * dabAt(x, y);
        return {face.r * light, face.g * light, face.b * light, face.a};
    }

    Picture pattern_;
    // Looks into pattern_, which therefore has to be declared, and so built, before it.
    std::span<const Pixel> texels_;
    std::vector<Patch> patches_;
    Ramp rim_, drop_;
    float soft_, fray_, grow_;
    std::vector<int> lastOutside_;  // for each column, the row
};

}  // namespace

void paintCoat(Picture& canvas, const Value& ground, const Field& distance, const Palette& palette) {
    Coat(ground, Size(canvas.width(), canvas.height()), palette).paint(canvas, distance);
}

}  // namespace vuro::art
