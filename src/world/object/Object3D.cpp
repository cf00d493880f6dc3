/*
 * Runs the 3D body of an object: it follows changes of body, facing, place, scale and light, and
 * hands them to the main sprite. A new body id releases the old model, requests the new one and
 * sets scale, shadow and angle before anything is shown. Angle, tilt, scale and light mask are
 * stored even while there is no main sprite to take them. Height, centre and attack length come
 * from the config rows, so they don't wait for the model; the reach used for the bounds is
 * measured on the shown meshes.
 */
#include "world/object/Object3D.h"

#include <utility>

#include "config/world/effects/BodyEffect3DInfoConf.h"
#include "core/constants/NodeTags.h"
#include "core/constants/Screen.h"
#include "engine/Director.h"
#include "engine/sprite/Sprite.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/ObjectSurroundings.h"
#include "world/object/PartSprite.h"

namespace vuro {

namespace {

constexpr int kTurnSteps = 5;
constexpr unsigned kLightsAlwaysOn = 15;

}  // namespace

Object3D::Object3D(BaseObject& object) : ObjectBody(object) {}

Object3D::~Object3D() = default;

// Clothes in the body's slot change the model, but not the measures.
const BodyRow* Object3D::bodyRow() const {
    return exists() ? Object3DBodyConf::getConfig(BodyClips::convert3DBody(object_.m_iBodyId)) : nullptr;
}

void Object3D::OnObjectSetBodyCallback(const ObjectEvent::BodyInfo& change) {
    if (change.oldBodyId == change.newBodyId) return;
    // The old body goes first, so an id of 0 or a failed request leaves the object without one.
    releaseObject();
    if (change.newBodyId <= 0 || !request(OBJECTBODY_BODY, BodyClips::convert3DBody(change.newBodyId))) return;
    // Marks the frame of the change: a facing set in the same frame is then taken at once, without
    // a turn.
    bodyFrame_ = Director::frameCount();
    // The base must be set before setObjectScale, which multiplies it with the asked scale. The
    // object must hold the new id by now, as bodyRow reads it from there.
    object_.mfScaleBase = bodyRow()->scale;
    object_.setObjectScale(object_.mObjectScale);
    object_.AddNotifyObjMsg(EMessageObjectMove);
    dressShadow(*bodyRow());
    updateObject3DFace();
    showWhatHasArrived();
}

void Object3D::dressShadow(const BodyRow& row) {
    object_.mShadowScaleBase = row.shadowscale;
    // Set before the sprite is made, because createShadowSprite reads the offset.
    object_.mShadowOffset = row.shadowoffset;
    if (row.shadowscale < kLeastShadowScale) return;
    if (Sprite* shadow = object_.createShadowSprite()) shadow->setScale(row.shadowscale);
}

void Object3D::setScale(float scale) {
    scale_ = scale;
    if (PartSprite* main = mSprite3D()) main->setScale(mainScale());
}

// While it rides, the object's base scale holds the mount row's, which takes the place of the body row's.
float Object3D::mainScale() const { return riding_ ? object_.mObjectScale : scale_; }

void Object3D::setColor(int mode, int value, int slot) {
    // Clothes are worn as the model in the body's slot, so their colour goes there.
    if (slot == OBJECTBODY_CLOTHES) slot = OBJECTBODY_BODY;
    for (const auto& [own, record] : slots_) {
        if (slot == -1 || slot == own) record.latest()->setSpriteColorTexture(mode, value);
    }
}

float Object3D::wantedAngle() const {
    const BodyRow* row = bodyRow();
    return row && row->lockAngle ? *row->lockAngle : object_.m_fFaceAngle;
}

void Object3D::setAngle(float degrees) {
    angle_ = degrees;
    if (PartSprite* main = mSprite3D()) main->setFaceDirByAngle(degrees);
}

void Object3D::updateObject3DFace() {
    // A turn still under way would overwrite the angle at its next step.
    object_.stopActionsByTag(SPRITETURN_TAG);
    setAngle(wantedAngle());
}

// Only a figure that has been seen turns by steps, the short way round.
void Object3D::OnObjectSetFaceDirCallback() {
    // With no body shown, a body set in this very frame, or an object outside the scene, there is
    // no turn to watch, and the angle is set directly.
    if (!shown(OBJECTBODY_BODY) || bodyFrame_ == Director::frameCount() || !object_.isInScene()) {
        return updateObject3DFace();
    }
    object_.stopActionsByTag(SPRITETURN_TAG);
    // The remainder lies between -180 and 180. From 350 to 10 it is 20, so the steps are 354, 358,
    // 362, 366 and 370; the next turn brings 370 back to 10.
    const float from = std::fmod(angle_, 360.f), turn = std::remainder(wantedAngle() - from, 360.f);
    if (turn == 0) return;
    // The counter is shared because the step is copied into the action, while the first step is
    // called directly.
    const auto step = [this, from, turn, taken = std::make_shared<int>(0)] {
        // The fifth step ends the repetition and still sets the final angle below.
        if (++*taken == kTurnSteps) object_.stopActionsByTag(SPRITETURN_TAG);
        setAngle(from + turn * static_cast<float>(*taken) / kTurnSteps);
        resetEffects(BoneEffectRow::kRestartsOnTurn);
    };
    object_.runAction(act::forever(act::sequence({act::delay(0.01), act::call(step)})), SPRITETURN_TAG);
    // The first fifth of the turn happens now, and the action does the other four.
    step();
}

void Object3D::setDefRotationX(float degrees) {
    tilt_ = degrees;
    if (PartSprite* main = mSprite3D()) main->setDefRotationX(degrees);
}

void Object3D::OnObjectPositionChanged() {
    if (!exists()) return;
    // The exchange comes before the test for hiding, so the first move uses up the one chance even
    // while hidden; setObjectHide then restores the opacity. Figures on screens don't reach the
    // flag.
    if (!object_.mbUIObject && !std::exchange(madeOpaque_, true) && !object_.mHideValue) object_.setAllNodeOpacity(255);
    if (object_.mLightCanEffect) checkMapPointLight();
}

void Object3D::checkMapPointLight() {
    const auto& pointLightAt = objectSurroundings().getActivePointLightMask;
    // Without a lookup for the map's lights just the four lowest bits remain; a light on bit 16
    // would make it 31.
    const unsigned mask = kLightsAlwaysOn | (pointLightAt ? pointLightAt(object_.position()) : 0);
    // Moves come often, so the sprite is touched just when the mask differs.
    if (mask != lightMask_) setAllLightMask(mask);
}

void Object3D::setAllLightMask(unsigned mask) {
    lightMask_ = mask;
    if (PartSprite* main = mSprite3D()) main->setAllLightMask(mask);
}

void Object3D::resetEffects(int mask) const {
    for (PartSprite* part : partSprites()) BodyEffect3D::resetBody3DEffect(*part, mask);
}

float Object3D::getObjectHeight() const {
    const PartSprite* mount = partSprite(OBJECTBODY_MOUNT);
    // On a mount the height is the mount's alone; the rider's isn't added.
    const BodyRow* row = mount ? &mount->row() : bodyRow();
    return row ? row->height : 0;
}

// A mount that is still loading counts already, so that names needn't move when it arrives.
float Object3D::drawnHeight() const {
    const PartSprite* mount = partSprite(OBJECTBODY_MOUNT);
    return getObjectHeight() * (mount ? object_.mObjectScale * scaleBaseOn(mount->row()) : scale_);
}

float Object3D::scaleBaseOn(const BodyRow& mount) {
    return g_SceneManager_ScaleBase * g_SceneManager_ScaleMountBase * mount.scale;
}

float Object3D::getObjectAttackLength() const {
    const PartSprite* mount = partSprite(OBJECTBODY_MOUNT);
    const BodyRow* row = mount ? &mount->row() : bodyRow();
    return row ? row->attacklen : 0;
}

BaseObject::Point3 Object3D::GetObjectCenterPoint() const {
    const BodyRow* row = bodyRow();
    return row ? BaseObject::Point3{row->center.x, row->center.y, row->center.z} : BaseObject::Point3{};
}

// Whichever way it turns, no point is farther from the feet than the farthest corner of the two meshes' boxes.
void Object3D::measure() {
    reach_ = 0;
    for (const PartSprite* sprite : {shown(OBJECTBODY_BODY), riding_ ? shown(OBJECTBODY_MOUNT) : nullptr}) {
        float farthest = 0;
        for (int mesh = 0; sprite && mesh < sprite->getMeshCount(); ++mesh) {
            for (int corner = 0; corner < 8; ++corner) {
                const Vec3 point = sprite->getMeshAABB(mesh).corner(corner);
                // A box from (-1, 0, -2) to (1, 2, 2) has its farthest corner at a distance of 3.
                farthest = std::max(farthest, std::hypot(point.x, point.y, point.z));
            }
        }
        // Body and mount are added, not compared, as the rider sits up on the mount: 3 and 4 give
        // 7.
        reach_ += farthest;
    }
}

// The reach is in the model's own units and is scaled here, so a new scale needs no new measuring.
Rect Object3D::bounds() const { return Rect().grown(reach_ * mainScale()); }

}  // namespace vuro
