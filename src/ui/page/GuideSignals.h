#pragma once

#include "base/Signal.h"

namespace vuro {

// What the layers below the features have to tell the tutorial. Features use features/guide/Guide.h.
struct GuideSignals {
    Signal<> stepWanted;      // what was in its way has gone
    Signal<bool> screenFree;  // false: a fight, its verdict or a question takes the screen and its touches
    Signal<> declined;        // a question was answered with no
};

inline GuideSignals guideSignals;

}  // namespace vuro
