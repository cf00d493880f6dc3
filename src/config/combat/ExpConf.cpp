/*
 * Computes the experience for a level from linear stretches, so a curve is described by its break
 * points alone.
 */
#include "config/combat/ExpConf.h"

#include <ranges>

#include "core/constants/Player.h"

namespace vuro::expConf {

namespace {

// From `level` on, until the curve's next stretch, each level needs `step` more than the one before.
struct Stretch {
    int curve, level;
    int64_t exp, step;
};

constexpr Stretch kStretches[] = {
    {kPlayerCurve, 0, 0, 0},         {kPlayerCurve, 1, 500, 100},      {kPlayerCurve, 20, 2800, 500},
    {kPlayerCurve, 30, 11100, 3800}, {kPlayerCurve, 40, 60000, 20000}, {kPetCurve, 0, 200, 60},
    {kPetCurve, 20, 1500, 300},      {kPetCurve, 30, 6000, 2000},      {kPetCurve, 40, 30000, 10000},
    {kBabyCurve, 0, 100, 50},        {kBabyCurve, 30, 1800, 200},
};

constexpr int kLastBabyLevel = 60;

}  // namespace

std::optional<int64_t> getMaxExp(int level, int curve) {
    if (level > (curve == kBabyCurve ? kLastBabyLevel : g_MaxLevel)) return std::nullopt;
    // Going backwards meets the highest start first, so each curve's stretches must stay in
    // ascending order. Player level 25 uses the stretch from 20: 2800 + 500 * 5 = 5300.
    for (const Stretch& stretch : kStretches | std::views::reverse) {
        if (stretch.curve == curve && stretch.level <= level)
            return stretch.exp + stretch.step * (level - stretch.level);
    }
    // Reached by a negative level or an unknown curve.
    return std::nullopt;
}

}  // namespace vuro::expConf
