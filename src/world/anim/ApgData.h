#pragma once

#include "ui/effects/ResData.h"

namespace vuro {

enum class ApgMode { Whole = 0, BeforeAttack = 1, FromAttack = 2 };

struct AnimationCallbacks {
    std::function<void()> onStart, onAttack, onEnd;
};

std::string_view getApgPath(int type);
std::string apgFileOf(const AnimationRequest& request);

// An action from a frame package, where each frame has its own time. Body 1 stands in for a missing human, monster or
// pet. `totalUnits` is the package's number of frames; only the whole has an attack time.
AnimationResult ApgCreate(const AnimationRequest& request, ApgMode mode = ApgMode::Whole,
                          const AnimationCallbacks& callbacks = {});

}  // namespace vuro
