#pragma once

#include <span>

#include "features/battle/records/FightResultItem.h"

namespace vuro {

// Reads in the background what the steps will show, so that no frame waits for an effect's first use.
void preloadEffects(std::span<const FightStep> steps);

}  // namespace vuro
