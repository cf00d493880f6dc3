/*
 * Paints a ground's repeating square: the plain colour, then stones, then the recipe's layers,
 * then grain. Stones join up across the edges because their random numbers wrap around with the
 * grid. Layers join up because they are painted on a larger canvas and drawn four times, a
 * square's side apart.
 */
#include "art/maps/Pattern.h"

#include <algorithm>

#include "art/Noise.h"
#include "art/paint/Filters.h"
#include "art/paint/Painter.h"
#include "base/Geometry.h"

namespace vuro::art {
namespace {

constexpr int kOverhang = 128;  // how far layers may reach over the right and the lower side

struct Stone {
    Vec2 offset;  // from the point to its middle
    float tone = 0;
};

// The two stones nearest to a point, which is measured in stones. Every second row is shifted by half a stone.
std::pair<Stone, Stone> stonesAround(Vec2 point, int columns, int rows) {
    // Starts farther off than any real candidate, so the first stones tried replace both.
    Stone first{{9, 9}}, second = first;
    const auto isNearer = [](Vec2 a, Vec2 b) { return a.x * a.x + a.y * a.y < b.x * b.x + b.y * b.y; };
    for (int row = int(point.y) - 1; row <= int(point.y) + 1; ++row) {
        // Row -1 leaves a remainder of -1 and counts as odd, like the last row of an even count
        // that it stands for.
        const float shift = row % 2 ? 0.5f : 0;
        const int middle = int(std::floor(point.x - shift));
        for (int column = middle - 1; column <= middle + 1; ++column) {
            const auto chance = [&](int seed) {
                // The column can go down to -2, so adding `columns` gives a valid index only from
                // two columns up.
                return randomAt((column + columns) % columns, (row + rows) % rows, seed);
            };
            Stone stone{Vec2(column + shift + 0.15f + 0.7f * chance(1), row + 0.15f + 0.7f * chance(2)) - point,
                        chance(3)};
            // After the swap `stone` holds the former nearest, which then competes for second
            // place.
            if (isNearer(stone.offset, first.offset)) std::swap(stone, first);
            if (isNearer(stone.offset, second.offset)) second = stone;
        }
    }
    return {first, second};
}

// Stones that fit together, lit from above. What lies under them shows in the joints.
Picture paintStones(const Value& stones, const Palette& palette) {
    const int columns = stones["count"][1].toInt(), rows = stones["count"][2].toInt();
    if (std::min(columns, rows) < 2 || rows % 2) throw RecipeError("stones need columns and an even count of rows");
    const Color dark = palette.color(stones["colors"][1].toText()), light = palette.color(stones["colors"][2].toText());
    const auto joint = float(stones["joint"].toNumber(0.06)), bevel = float(stones["bevel"].toNumber(0.3));
    const float pixelsPerStone = float(kPatternSide) / float(rows);
    const Picture picture(kPatternSide, kPatternSide);
    for (int index = 0; Pixel & pixel : picture.pixels()) {
        const Vec2 point = Vec2(index % kPatternSide * columns, index / kPatternSide * rows) * (1.f / kPatternSide);
        ++index;
        const auto [own, next] = stonesAround(point, columns, rows);
        // Roughly the way to the seam between both stones, measured in stones. Lengths of 0.3 and
        // 0.5 with a joint of 0.06 give 0.07; at 8 rows a stone is 64 pixels high, so that is
        // about 4.5 pixels and fully covered.
        const float inward = (next.offset.length() - own.offset.length()) / 2 - joint / 2;
        const float cover = std::clamp(inward * pixelsPerStone + 0.5f, 0.f, 1.f);
        // The offset points to the stone's middle, so it is positive above and left of it: those
        // edges get lighter, the opposite ones darker. The effect ends 0.16 stones inward.
        const float slope = std::max(0.f, 1 - inward / 0.16f) * (own.offset.y + 0.4f * own.offset.x);
        const auto channel = [&](float from, float to) {
            return uint8_t(std::clamp((from + (to - from) * own.tone) * (1 + bevel * slope), 0.f, 255.f) * cover);
        };
        pixel = {channel(dark.b, light.b), channel(dark.g, light.g), channel(dark.r, light.r), uint8_t(255 * cover)};
    }
    return picture;
}

}  // namespace

Picture paintPattern(const Value& ground, const Palette& palette) {
    Picture pattern(kPatternSide, kPatternSide, palette.color(ground["color"].toText()));
    if (ground.has("stones")) pattern.draw(paintStones(ground["stones"], palette), 0, 0);
    const Picture layers = paint(ground["layers"], kPatternSide + kOverhang, kPatternSide + kOverhang, palette);
    // What reaches over the right or lower side comes back at the opposite one: x = 600 shows up
    // at 88. Beyond kOverhang it is cut off.
    for (const int y : {-kPatternSide, 0}) {
        for (const int x : {-kPatternSide, 0}) pattern.draw(layers, x, y);
    }
    addGrain(pattern, ground["grain"].toNumber(0.05));
    return pattern;
}

void makePattern(Job& job) { job.write(job.path(), paintPattern(job.recipe(), job.palette()).png()); }

}  // namespace vuro::art
