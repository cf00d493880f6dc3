/*
 * Shows a skeleton as an object's body and turns its playback into the object's attack and loop
 * events. createBoneSprite loads by path and must come before an action can be seen; an action
 * then sets one play and queues the rest. A release forgets the paths and the action, so the same
 * files load afresh next time.
 */
#include "world/object/ObjectSpine.h"

#include <utility>

#include "core/constants/NodeTags.h"
#include "engine/anim/KMAnimationSpine.h"

namespace vuro {

std::string ObjectSpine::getActionName(const ActionKey& action) {
    const std::string name = action.clipName();
    return action.id == EAction_IDLE || name.empty() ? "animation" : name;
}

KMAnimationSpine* ObjectSpine::createBoneSprite(std::string_view skeletonPath, std::string_view atlasPath,
                                                float shadowScale) {
    // Empty paths leave a skeleton that is already there untouched.
    if (skeletonPath.empty() || atlasPath.empty()) return nullptr;
    if (skeletonPath != skeletonPath_ || atlasPath != atlasPath_) {
        releaseObject();
        load(skeletonPath, atlasPath);
    }
    // Runs for a kept skeleton too, so the shadow follows the latest call; the default scale of 0
    // removes it.
    if (skeleton_ && shadowScale >= kLeastShadowScale) {
        object_.createShadowSprite();
    } else {
        object_.removeShadowSprite();
    }
    return skeleton_.get();
}

void ObjectSpine::load(std::string_view skeletonPath, std::string_view atlasPath) {
    if (skeletonPath.find(".json") != std::string_view::npos) {
        skeleton_ = KMAnimationSpine::createWithJsonFile(skeletonPath, atlasPath);
    } else if (skeletonPath.find(".skel") != std::string_view::npos) {
        skeleton_ = KMAnimationSpine::createWithBinaryFile(skeletonPath, atlasPath);
    }
    // On failure the paths stay empty, so the next call with them tries to load again.
    if (!skeleton_) return;
    skeletonPath_ = skeletonPath;
    atlasPath_ = atlasPath;
    skeleton_->setName("ObjectSpineSprite");
    skeleton_->setScale(object_.mObjectScale);
    object_.bodyNode().add(skeleton_, 0, REALBODY_TAG);
    if (!object_.mHideValue) object_.setVisible(true);
    events_ = skeleton_->events.subscribe([this](const KMAnimationSpine::Event& event) {
        using Type = KMAnimationSpine::EventType;
        if (event.type == Type::Complete) object_.sendObjectEvent(ObjectEvent::AnimationLoop{++loopNum_});
        if (event.type == Type::Named && event.name == "attack") object_.sendObjectEvent(ObjectEvent::Attack{});
    });
}

void ObjectSpine::releaseObject() {
    if (!skeleton_) return;
    // Cancelled first, so that removing the skeleton can't send the object further events.
    events_.cancel();
    object_.removeShadowSprite();
    std::exchange(skeleton_, nullptr)->remove();
    skeletonPath_ = atlasPath_ = action_ = {};
}

// The loops count on through the queued plays of one action.
void ObjectSpine::OnObjectSetActionCallback() {
    stopped_ = false;
    if (!skeleton_) return;
    const int loops = object_.m_iMaxLoopCount;
    action_ = getActionName(object_.mActionId);
    skeleton_->setSpeed(animationSpeed());
    if (!skeleton_->setAnimation(action_, loops <= 0)) return;
    loopNum_ = 0;
    skeleton_->resume();
    // With loops 3 setAnimation gives the first play and two more are queued; with 0 it repeats by
    // itself and nothing is queued.
    for (int queued = 1; queued < loops; ++queued) skeleton_->addAnimation(action_, false);
}

void ObjectSpine::stopAction() {
    stopped_ = true;
    if (skeleton_) skeleton_->pause();
}

void ObjectSpine::setScale(float scale) {
    if (skeleton_) skeleton_->setScale(scale);
}

}  // namespace vuro
