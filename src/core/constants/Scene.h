#pragma once

#include "engine/world/WorldConstants.h"

namespace vuro {

// Tile looks.
inline constexpr int ESprite2DRenderTypeBase = 0;    // plain
inline constexpr int ESprite2DRenderTypeColor0 = 1;  // colour matrix
inline constexpr int ESprite2DRenderTypeMap0 = 2;    // light mask and colour
inline constexpr int ESprite2DRenderTypeMap1 = 3;    // light mask

// Skeleton events.
inline constexpr int SP_ANIMATION_START = 0;
inline constexpr int SP_ANIMATION_INTERRUPT = 1;
inline constexpr int SP_ANIMATION_END = 2;
inline constexpr int SP_ANIMATION_COMPLETE = 3;
inline constexpr int SP_ANIMATION_DISPOSE = 4;
inline constexpr int SP_ANIMATION_EVENT = 5;

// Engine numbers.
inline constexpr int INVALID_AUDIO_ID = -1;  // no sound

}  // namespace vuro
