#pragma once

#include <string>
#include <vector>

#include "art/figures/Figure.h"

namespace vuro::art {

// How far each bone is moved from its rest.
struct Pose {
    std::vector<Vec3> shifts;
    std::vector<Quaternion> turns;
};

struct Motion {
    float seconds = 0;
    std::vector<Pose> keys;  // evenly spread, the first at 0 and the last at the end
};

// A clip, by its name, in the manner of the recipe's "motion" ("person" or "creature"), "stance" and "floats".
Motion makeMotion(const Figure& figure, const Value& recipe, const std::string& clip);

// The figure with its surfaces turned as in the pose; it stays on its spot.
Figure posed(Figure figure, const Pose& pose);

}  // namespace vuro::art
