#pragma once

#include "features/battle/fight/StepPlayback.h"

namespace vuro {

enum ShowType { kMelee = 1, kInPlace, kRanged, kMeleeInTurn, kInPlaceInTurn, kRangedInTurn };

namespace TCombat {

// A skill's attack type in the form for all targets together (variant 0), or for one after another.
constexpr int ChangeSkp(int variant, int atkType) {
    if (variant == 0) return atkType > kRanged ? atkType - kRanged : atkType;
    return atkType <= kRanged ? atkType + kRanged : atkType;
}

}  // namespace TCombat

double playAttack(const result::Attack& attack, const StepContext& context, double wait);  // as playItem

}  // namespace vuro
