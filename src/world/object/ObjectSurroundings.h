#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "base/Geometry.h"
#include "base/Signal.h"
#include "model/player/OwnOid.h"
#include "world/object/ActionKey.h"

namespace vuro {

// What world objects need to know of the world around them. Each entry is filled by its owner.
struct ObjectSurroundings {
    // The map's
    std::function<bool()> isMapLoading;
    std::function<unsigned(Vec2 mapPixel)> getActivePointLightMask;
    Signal<Vec2> playerPositionChanged;

    // The viewer's, in the offline test mode: the own player plays this action only, or holds that step of it.
    std::optional<ActionKey> mForceActionId;
    int mForceFrameNumber = 0, mForceFrameIndex = -1;

    bool isForceActionId() const { return mForceActionId && (mForceActionId->isNamed() || mForceActionId->id > 0); }
    ActionKey convertActionId(int64_t oid, const ActionKey& action) const {
        return oid == ownOid && isForceActionId() ? *mForceActionId : action;
    }
    bool isForceActionFrame() const { return mForceFrameIndex >= 0 && mForceFrameIndex < mForceFrameNumber; }
    double getForceActionFrameTime(double duration) const {
        return isForceActionFrame() ? mForceFrameIndex * duration / mForceFrameNumber : 0;
    }
};

inline ObjectSurroundings& objectSurroundings() {
    static auto* const surroundings = new ObjectSurroundings;
    return *surroundings;
}

}  // namespace vuro
