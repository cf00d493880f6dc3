/*
 * Counts down an object's animation passes at each loop end, then stops and destroys it: with
 * miLoopLeftNum at 2, it goes at the third loop end.
 */
#include "world/registry/AutoRelease.h"

#include "world/registry/ObjectMng.h"

namespace vuro::ObjectMng {

void onAnimationLoop(KMBaseObject& looped, const ObjectEvent::AnimationLoop&) {
    BaseObject* const object = cObjectToScriptObject(looped);
    AutoRelease* const release = object ? object->findComponent<AutoRelease>() : nullptr;
    if (!release || !release->mbAutoRelease) return;
    if (release->miLoopLeftNum > 0) {
        --release->miLoopLeftNum;
        return;
    }
    object->StopAnimation();
    destroyObject(object);
}

}  // namespace vuro::ObjectMng
