#pragma once

#include "config/world/BodyIds.h"
#include "config/world/Object3DBodyConf.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// For cloaks and seats, which go with their owner in everything. Locked until their offsets are set.
inline constexpr int kBoundLikeOwner = EBindObjectType_Dir | EBindObjectType_Act | EBindObjectType_MaskDraw |
                                       EBindObjectType_ZOrder | EBindObjectType_LockUpdate;

// The tables name a bound body by its number: its model if it has one, else its frames.
inline int boundBodyOf(int number) {
    return number < kBody3DBase && Object3DBodyConf::getConfig(kBody3DBase + number) ? kBody3DBase + number : number;
}

}  // namespace vuro
