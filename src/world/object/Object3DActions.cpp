/*
 * Plays the object's action on the shown 3D models. One sprite, the mount while riding and else
 * the body, sets the pace: its clip counts loops and raises attack events, while the attached
 * parts play the same action or their idle without events. An action passes through
 * setObjectAction, which picks the clip file, stops what ran before and starts the parts first and
 * the pacing sprite last. The record in playing_ belongs to one start of an action, so a changed
 * pointer tells the end-of-loop code that another action has taken over.
 */
#include "base/Log.h"
#include "config/world/MountActionTypeConf.h"
#include "config/world/effects/BodyEffect3DInfoConf.h"
#include "engine/model/KMAnimate3D.h"
#include "world/object/Object3D.h"
#include "world/object/ObjectSurroundings.h"
#include "world/object/PartSprite.h"

namespace vuro {

namespace {

void run(PartSprite& sprite, const Action& pass, int loops, std::function<void()> onEnd = {}) {
    sprite.resetAllAttachNode();
    Action whole = loops > 0 ? act::repeat(pass, loops) : act::forever(pass);
    if (onEnd && loops > 0) whole = act::sequence({whole, act::call(std::move(onEnd))});
    sprite.play(whole, Object3D::ACTIONTAGID);
}

}  // namespace

std::string_view Object3D::getActionPrevKey() const { return riding_ ? shown(OBJECTBODY_MOUNT)->row().actionKey : ""; }

void Object3D::OnObjectSetActionCallback() {
    // Cleared even while the body still loads, when updateAction returns early: otherwise
    // replayOnNewParts would freeze the body on arrival.
    stopped_ = false;
    if (updateAction()) resetEffects(BoneEffectRow::kRestartsOnAction);
}

bool Object3D::updateAction() { return setObjectAction(object_.mActionId, object_.m_iMaxLoopCount, animationSpeed()); }

// A stopped figure only takes the first pose.
void Object3D::replayOnNewParts() {
    // Read first, because setObjectAction clears the flag once a body is shown.
    const bool wasStopped = stopped_;
    updateAction();
    if (wasStopped) stopAction();
}

void Object3D::stopAction() {
    stopped_ = true;
    playing_.reset();
    for (const auto& [slot, record] : slots_) {
        if (record.shown) record.shown->stopActionsByTag(ACTIONTAGID);
    }
}

bool Object3D::setObjectAction(const ActionKey& wanted, int loops, float speedFactor) {
    if (!shown(OBJECTBODY_BODY)) return false;
    PartSprite& acting = *mSprite3D();
    const ActionKey action = objectSurroundings().convertActionId(object_.m_ullOid, wanted);
    const auto file = BodyClips::actionOrIdle(acting.row(), action, getActionPrevKey());
    actionPath_ = file.path;
    stopAction();
    stopped_ = false;
    auto animate = animateOf(file, speedFactor, true);
    if (!animate) {
        cclogex("Object3D.setAction fail:", file.path);
        return false;
    }

    // On such a mount the rider and the other parts idle whatever the mount does; a forced action
    // overrules this.
    const bool riderRests = riding_ && !isForced() && MountActionTypeConf::isRiderActionIdle(acting.mBodyId());
    for (const auto& [slot, record] : slots_) {
        if (!record.shown || record.shown.get() == &acting || !record.shown->parent()) continue;
        followAction(*record.shown, riderRests ? EAction_IDLE : action, loops, speedFactor);
    }

    // Last, since its first step may already raise an event.
    playing_ = std::make_shared<Playing>();
    if (file.entry && file.entry->number >= 1 && !holdsForcedFrame()) {
        playing_->attackMax = static_cast<int>(file.entry->attacks.size());
    }
    playing_->keyFrames = acting.keyFrameDisplayed.subscribe([this](int, const Value&) { triggerAttack(); });
    run(acting, act::sequence({animate->action(), act::call([this] { onLoopEnded(); })}), loops, [this] {
        if (object_.m_bPlayEndToRelease) object_.destroyObject();
    });
    return true;
}

void Object3D::followAction(PartSprite& part, const ActionKey& action, int loops, float speedFactor) {
    // A numbered action falls back by itself.
    const bool lacksIt = action.isNamed() && !part.row().actions().find(action.name);
    const auto file = BodyClips::actionOrIdle(part.row(), lacksIt ? EAction_IDLE : action, getActionPrevKey());
    if (const auto animate = animateOf(file, speedFactor, false)) run(part, animate->action(), loops);
}

bool Object3D::isForced() const { return objectSurroundings().isForceActionId() && object_.isOwnPlayer(); }

bool Object3D::holdsForcedFrame() const { return isForced() && objectSurroundings().isForceActionFrame(); }

std::optional<KMAnimate3D> Object3D::animateOf(const BodyClips::ActionFile& file, float speedFactor,
                                               bool withHits) const {
    const auto clip = BodyClips::createAnimation3D(file.path);
    if (!clip) return std::nullopt;
    // A held step ignores speed and hits: index 3 of 12 steps in a clip of duration 2 gives the
    // time 3 * 2 / 12 = 0.5.
    if (holdsForcedFrame()) {
        return KMAnimate3D::createWithTime(clip, objectSurroundings().getForceActionFrameTime(clip->getDuration()));
    }
    // A speedFactor of zero or less counts as 1. With a duration of 2, a file speed of 2 and a
    // factor of 2, speed is 4 and length 0.5; an entry number of 15 then gives a frame rate of 15
    // / 0.5 = 30.
    const double speed = file.speed() * (speedFactor > 0 ? speedFactor : 1), length = clip->getDuration() / speed;
    const bool counted = withHits && file.entry && file.entry->number >= 1;
    auto animate = counted ? KMAnimate3D::createWithFrames(clip, length > 0 ? file.entry->number / length : 30)
                           : KMAnimate3D::create(clip);
    if (counted) {
        for (const int frame : file.entry->attacks) animate.setKeyFrameUserInfo(frame);
    }
    animate.setQuality(file.entry && file.entry->quality == 2 ? 2 : 1);
    animate.setSpeed(speed);
    return animate;
}

void Object3D::triggerAttack() {
    // Counted before the event goes out, since a listener that starts or stops an action replaces
    // or drops playing_.
    ++playing_->attackIndex;
    object_.sendObjectEvent(ObjectEvent::Attack{});
}

// Hits whose frames were never shown land now. Any of these events may start another action.
void Object3D::onLoopEnded() {
    // The copy keeps this record alive through the events. With attackMax 3 and attackIndex 1, two
    // more attacks go out before the loop event, unless one of them changes playing_.
    const auto playing = playing_;
    while (playing && playing == playing_ && playing->attackIndex < playing->attackMax) triggerAttack();
    if (playing && playing == playing_) object_.sendObjectEvent(ObjectEvent::AnimationLoop{++playing->loopNumber});
}

double Object3D::getObjectAnimationInfo(int kind, const ActionKey& action) const {
    if (kind != 2 || !bodyRow()) return 0;
    return BodyClips::getActionTime(bodyRow()->id, action, getActionPrevKey()).value_or(0) * 1000;
}

}  // namespace vuro
