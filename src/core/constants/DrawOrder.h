#pragma once

#include "engine/world/WorldConstants.h"

namespace vuro {

// Global draw orders of the world and the battle.
inline constexpr int VAL_OBJECT_DEFZORDER = KMZ_OBJECT_DEFZORDER;
inline constexpr int VAL_OBJECT_SKYZORDER = KMZ_SKYCLOUD_ZORDER;
inline constexpr int VAL_OBJECT_SKYOBJZORDER = KMZ_SKY_ZORDER;
inline constexpr int maxOrder = 1200000;  // above all fighters

}  // namespace vuro
