/*
 * Keeps what the object shows (body, action, direction and angle) in shown_ and turns changes into
 * pictures and events. SetBodyInfo and setFaceAngle edit a copy and hand it to show(), which
 * stores it, works out the differences, refreshes the frame body, then the bindings, and sends the
 * event last. The frame body is created on first need, and the getters answer with zero, null or
 * an empty value while there is none.
 */
#include <utility>

#include "engine/render/HueMatrix.h"
#include "engine/world/FrameBody.h"
#include "engine/world/KMBaseObject.h"

namespace vuro {

namespace {

// Angle 0 is direction 2 and each 45 degrees adds one: 90 gives 4, and 350 rounds up to 8 steps
// and wraps to 2. Expects an angle that is not negative, as setFaceAngle provides.
int dirOfAngle(float degrees) { return static_cast<int>(std::lround(degrees / 45) + 2) % 8; }

}  // namespace

// A negative argument keeps the present value. A given direction also sets the angle, so that the
// two agree.
void KMBaseObject::SetBodyInfo(int body, int action, int dir) {
    Shown next = shown_;
    if (body >= 0) next.body = body;
    if (action >= 0) next.action = action;
    if (dir >= 0) {
        next.dir = dir % 8;
        next.angle = angleOfDir(next.dir);
    }
    // Asking for the action already shown restarts it only if it was started or stopped by hand,
    // or has a loop limit. Otherwise it plays on undisturbed.
    show(next, action >= 0 && (actionStale_ || m_iMaxLoopCount > 0), false);
}

void KMBaseObject::setFaceAngle(float degrees) {
    if (!std::isfinite(degrees)) return;
    Shown next = shown_;
    // The inner fmod leaves a value between -360 and 360, and the outer one brings the shifted sum
    // below 360 again: -90 becomes 270, 725 becomes 5.
    next.angle = std::fmod(std::fmod(degrees, 360.f) + 360, 360.f);
    next.dir = dirOfAngle(next.angle);
    show(next, false, true);
}

void KMBaseObject::faceTowards(Vec2 mapPixel) {
    const Vec2 way = mapPixel - position();
    // Angle 0 points towards negative y and grows towards positive x, so a way of (10, 0) gives
    // 90. With no distance there is no angle, and the facing stays.
    if (way != Vec2()) setFaceAngle(toDegrees(std::atan2(way.x, -way.y)));
}

void KMBaseObject::show(Shown next, bool restartsAction, bool byAngle) {
    if (destroyed_) return;
    // Stored before anything is told, so a handler that calls back in is compared with the new
    // state.
    const Shown old = std::exchange(shown_, next);
    const bool newBody = old.body != next.body, newDir = old.dir != next.dir;
    const ObjectEvent::BodyInfo change{
        .bodyupdate = newBody,
        .actionUpdate = newBody || restartsAction || old.action != next.action,
        .faceUpdate = newDir,
        .updateAngle = old.angle != next.angle && (byAngle || !newDir),
        .oldBodyId = old.body,
        .newBodyId = next.body,
        .oldActionId = old.action,
        .newActionId = next.action,
        .oldFaceDir = old.dir,
        .newFaceDir = next.dir,
        .newFaceAngle = next.angle,
    };
    // A new body needs no test of its own, as it sets actionUpdate.
    if (!change.actionUpdate && !change.faceUpdate && !change.updateAngle) return;
    if (change.actionUpdate) actionStale_ = false;
    updateFrameBody(change);
    updateBindings();
    sendObjectEvent(change);
}

FrameBody& KMBaseObject::frameBody() {
    if (!frameBody_) bodyHolder_->add(frameBody_ = make<FrameBody>(*this));
    return *frameBody_;
}

void KMBaseObject::updateFrameBody(const ObjectEvent::BodyInfo& change) {
    if (m_iBodyId > 0 && drawsFrameBody()) {
        // The look depends on action and direction, so every filled slot is looked up anew. Slot 0
        // takes the body id, not parts_[0].
        for (int slot = 0; slot < kPartSlots; ++slot) {
            const int id = slot == 0 ? m_iBodyId : parts_[slot];
            if (id > 0) frameBody().show(slot, FrameBody::lookOf(id, m_iActionId, m_iFaceDir));
        }
    } else if (change.bodyupdate && frameBody_) {
        // Reached only on a change of body: an animation from SetAnimationInfo has body id 0 and
        // must survive later turns and actions.
        std::exchange(frameBody_, nullptr)->remove();
    }
    if (frameBody_ && change.actionUpdate) frameBody_->play();
}

// The id is kept even without a frame body, and updateFrameBody picks it up later. An id of 0
// clears the slot.
void KMBaseObject::SetBodyPartId(int slot, int id) {
    if (slot < 0 || slot >= kPartSlots || id < 0 || destroyed_) return;
    parts_[slot] = id;
    if (frameBody_ && slot != 0) {
        if (id > 0) {
            frameBody_->show(slot, FrameBody::lookOf(id, m_iActionId, m_iFaceDir));
        } else {
            frameBody_->clear(slot);
        }
    }
    sendObjectEvent(ObjectEvent::BodyPart{slot, id});
}

int KMBaseObject::GetBodyPartId(int slot) const { return slot >= 0 && slot < kPartSlots ? parts_[slot] : 0; }

void KMBaseObject::setColorSwitch(int mode, int value, int slot) {
    if (frameBody_) frameBody_->recolor(slot, matrixOfColorMode(mode, value));
}

void KMBaseObject::StartAnimation(int mode, int, bool removeAtEnd) {
    m_iMaxLoopCount = mode == 0 ? 0 : 1;
    m_bPlayEndToRelease = mode != 0 && removeAtEnd;
    // Lets SetBodyInfo restart the same action later.
    actionStale_ = true;
    if (frameBody_) frameBody_->play();
    onStartAnimation();
}

void KMBaseObject::StopAnimation() {
    actionStale_ = true;
    if (frameBody_) frameBody_->stop();
}

bool KMBaseObject::SetAnimationInfo(std::string_view path) {
    setBodyId(0);
    // setBodyId(0) changes nothing if the id was already 0, so an earlier animation has to be
    // cleared here. An empty path stops at that and counts as success.
    if (frameBody_) frameBody_->clear(0);
    return path.empty() || frameBody().show(0, {.path = std::string(path)});
}

void KMBaseObject::PreLoadResource(int action) {
    if (m_iBodyId <= 0 || !drawsFrameBody()) return;
    KMResourceManager::loadPG2Animation(FrameBody::lookOf(m_iBodyId, action, m_iFaceDir).path, [](auto) {});
}

void KMBaseObject::setScaleBase(float scale) {
    shown_.scaleBase = scale;
    figure_->setScale(scale);
}

bool KMBaseObject::hasBody() const { return frameBody_ && frameBody_->bodyLook(); }

bool KMBaseObject::isBodyAt(Vec2 windowPoint) const { return frameBody_ && frameBody_->isTouchedAt(windowPoint); }

Rect KMBaseObject::bodyBounds() const { return frameBody_ ? frameBody_->bounds() : Rect(); }

Vec2 KMBaseObject::GetCenterPoint() const { return frameBody_ ? frameBody_->bounds().center() : Vec2(); }

Vec2 KMBaseObject::GetBasePoint() const { return frameBody_ ? frameBody_->position() : Vec2(); }

// The qualified call picks this class's own test, which ensures that bodyLook() is not null.
float KMBaseObject::GetTopPos() const { return KMBaseObject::hasBody() ? frameBody_->bodyLook()->height : 0; }

float KMBaseObject::getAttackLen() const { return KMBaseObject::hasBody() ? frameBody_->bodyLook()->attackLen : 0; }

double KMBaseObject::GetAnimationInfo(int kind, int action) const {
    if (kind != 2 || !KMBaseObject::hasBody()) return 0;
    // Without a body id the action is ignored and the look on show is measured. A duration of 0.5
    // with a timeScale of 2 gives 1000.
    const FrameLook look = m_iBodyId > 0 ? FrameBody::lookOf(m_iBodyId, action, m_iFaceDir) : *frameBody_->bodyLook();
    const auto animation = KMResourceManager::createPG2Animation(look.path);
    return animation ? animation->duration() * look.timeScale * 1000 : 0;
}

Node* KMBaseObject::GetAnimationRoot() const { return KMBaseObject::hasBody() ? frameBody_.get() : nullptr; }

Node* KMBaseObject::GetBodyPart(int slot) const { return frameBody_ ? frameBody_->sprite(slot) : nullptr; }

}  // namespace vuro
