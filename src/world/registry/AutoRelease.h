#pragma once

#include "world/object/BaseObject.h"

namespace vuro {

// Ends a registered object with its animation: `miLoopLeftNum` more passes follow the one that plays.
struct AutoRelease final : ObjectComponent {
    explicit AutoRelease(BaseObject&) {}

    bool mbAutoRelease = false;
    int miLoopLeftNum = 0;
};

namespace ObjectMng {

void onAnimationLoop(KMBaseObject& looped, const ObjectEvent::AnimationLoop&);

}  // namespace ObjectMng

}  // namespace vuro
