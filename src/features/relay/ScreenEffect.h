#pragma once

#include "base/Value.h"

namespace vuro {

// A rain of petals over the whole window, in place of one that runs. `changes` are parameters of ShowerSettings.h.
void ShowScreenEffect(const Value& changes = {});

}  // namespace vuro
