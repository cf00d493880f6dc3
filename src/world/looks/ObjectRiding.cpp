/*
 * Gets an object on and off mounts, dresses its body to match, and works out its speed, flight and
 * cloud. SetMount first tries for a seat on a shared mount; failing that, wearViewBody sets body,
 * mount part and equipment in this order. fitToMount follows, because wings, marks, effects and
 * cloud depend on the mount on show. mountId is the mount the object has and mBodyMountId its
 * part, while the part in the slot may be 0 when mounts are hidden.
 */
#include "world/looks/ObjectRiding.h"

#include "config/world/BodyIds.h"
#include "config/world/MountConf.h"
#include "config/world/SpeedInfoConf.h"
#include "core/state/GlobalValues.h"
#include "engine/sprite/Sprite.h"
#include "ui/figure/EquipShapes.h"
#include "ui/page/HomeSignals.h"
#include "world/fly/FlyManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/object/Object3D.h"
#include "world/registry/ObjectMng.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

constexpr int64_t kLastPlayerOid = 0xFFFFFFFF;
constexpr float kSlowestFactor = 0.00001f, kFlyingFactor = 1.2f;

bool isBodyIdCanRide(int body) { return roleNumber(body) > 0 || body > ObjectRiding::kFirstCreatureBody; }

bool namesOtherRider(const std::optional<RideRecord>& record) {
    return record && record->mount > 0 && record->otherOid != 0;
}

}  // namespace

ObjectRiding& BaseObject::riding() { return component<ObjectRiding>(); }

ObjectRiding::ObjectRiding(BaseObject& object) : object_(object) {
    object.SetHideAllPart.connect([this](bool parts, bool riders) { hideBoundObjects(parts, riders); });
}

// With `keep` the argument `mount` isn't looked at: the object gets off and mountId stays.
void ObjectRiding::SetMount(int mount, bool keep) {
    if (!keep) object_.mountId = std::max(mount, 0);
    mount > 0 && !keep ? getOn(mount) : getOff();

    const MountRow* row = MountConf::getDataById(object_.mountId);
    // Goes by mountId, so it stays true for a flying mount that is kept but not shown. That is why
    // updateCloud also asks for the part.
    bOnFlyMount = row && row->flies();
    if (object_.isOwnPlayer() && !keep) homeSignals.flightChanged();
    fitToMount();
}

void ObjectRiding::getOn(int mount) {
    if (takeSeat(mount)) return;
    leaveSharedMount();
    const MountRow* row = MountConf::getDataById(mount);
    // A missing row or a body that can't ride gives part 0, but body and equipment are still
    // refreshed.
    wearViewBody(row && isBodyIdCanRide(GetViewBodyId()) ? row->body[0] : 0, true);
}

void ObjectRiding::getOff() {
    if (keepSeat()) return;
    leaveSharedMount();
    wearViewBody(0, false);
}

// rideMultiMount takes mount, driver and passenger. For an object 5, an asPassenger record naming
// 9 and no asDriver give driver 9 and passenger 5; an asDriver record alone, naming 7, gives
// driver 5 and passenger 7. Without either it asks as a driver with no passenger.
bool ObjectRiding::takeSeat(int mount) {
    const int64_t self = object_.m_ullOid;
    if (namesOtherRider(asPassenger)) {
        const int64_t passenger = asDriver && asDriver->otherOid != 0 ? asDriver->otherOid : self;
        return MultiRiderMng::rideMultiMount(asPassenger->mount, asPassenger->otherOid, passenger);
    }
    if (namesOtherRider(asDriver)) return MultiRiderMng::rideMultiMount(asDriver->mount, self, asDriver->otherOid);
    return MultiRiderMng::rideMultiMount(mount, self);
}

// A passenger needs no mount of its own. One that comes into view after its driver finds its seat kept for it.
bool ObjectRiding::keepSeat() {
    const int64_t self = object_.m_ullOid;
    int64_t driverOid = m_rider1Oid;
    if (driverOid == 0 && namesOtherRider(asPassenger)) {
        BaseObject* driver = ObjectMng::getObject(asPassenger->otherOid);
        // The record alone isn't enough: the driver must hold this object as its passenger too.
        if (driver && driver->riding().m_rider2Oid == self) driverOid = asPassenger->otherOid;
    }
    const auto& record = asDriver && asDriver->mount > 0 ? asDriver : asPassenger;
    // A driver fails the test against `self`, so getOff goes on and takes it off the shared mount.
    return driverOid != 0 && driverOid != self && record &&
           MultiRiderMng::rideMultiMount(record->mount, driverOid, self);
}

void ObjectRiding::leaveSharedMount() {
    if (m_rider1Oid != 0) MultiRiderMng::downMultiMount(object_);
}

// The body comes first: a new one drops all parts.
void ObjectRiding::wearViewBody(int mountPart, bool onlyWhatDiffers) {
    const int body = GetViewBodyId();
    // Compared as 3D bodies: two ids that convert to the same one count as the same body, which
    // spares setBodyId and the loss of all parts.
    const bool shownAlready = object_.body3D() && object_.m_iBodyId > 0 &&
                              BodyClips::convert3DBody(body) == BodyClips::convert3DBody(object_.m_iBodyId);
    if (!shownAlready) object_.setBodyId(body);
    setBodyMountPart(mountPart);
    // A shape may have a mount, but the weapon, hair and clothes of the own look stay off.
    if (isChangeShape()) return;
    if (object_.weaponbody > 0) {
        object_.SetBodyPartId(OBJECTBODY_WEAPON, object_.weaponbody);
        object_.setBodyPartEffect(OBJECTBODY_WEAPONEFF, GetEquipWeaponEffBody(body, object_.wq));
    } else {
        object_.restoreBodyPartId(OBJECTBODY_WEAPON);
    }
    // After setBodyId the parts are gone, so the short way is open only when the body stayed.
    dress(body, onlyWhatDiffers && shownAlready);
}

void ObjectRiding::dress(int body, bool onlyWhatDiffers) {
    const auto putOn = [&](int slot, int64_t part, int64_t dye) {
        // A part already in place is skipped together with its dye.
        if (onlyWhatDiffers && object_.GetBodyPartId(slot) == part) return;
        object_.SetBodyPartId(slot, static_cast<int>(part));
        if (part > 0) SetObjectColorSwitch(&object_, body, dye, slot);
    };
    const HairDress parts = GetHairDressByBody(body, object_.pmClothes);
    putOn(OBJECTBODY_HAIR, parts.hair, object_.hc);
    putOn(OBJECTBODY_CLOTHES, parts.clothes, object_.cc);
}

void ObjectRiding::fitToMount() {
    if (mRealWingId > 0) setWingId(mRealWingId);
    if (auto* decorations = object_.findComponent<ObjectDecorations>()) decorations->placeOverHead();
    if (auto* effects = object_.findComponent<ObjectEffects>()) effects->mountCheckObjectEffect();
    object_.checkHideAllPart();
    updateCloud();
}

// Spares the mounts of the own player, of team members and of figures in windows. Ids above
// kLastPlayerOid keep theirs as well.
bool ObjectRiding::isMountHidden() const {
    return g_globalValues.hideMount && object_.m_ullOid <= kLastPlayerOid && !object_.isOwnPlayer() &&
           !object_.mbUIObject && !Team::getInstance().checkIsTeamMember(object_.m_ullOid);
}

void ObjectRiding::setBodyMountPart(int part) {
    // Remembered even while hidden, so that updateBodyMountPart can bring the part back.
    object_.mBodyMountId = std::max(part, 0);
    object_.SetBodyPartId(OBJECTBODY_MOUNT, isMountHidden() ? 0 : object_.mBodyMountId);
}

void ObjectRiding::updateBodyMountPart() {
    const int wanted = isMountHidden() ? 0 : object_.mBodyMountId;
    // Leaves early when the slot already holds what is wanted, which spares refitting wings and
    // effects.
    if (object_.mBodyMountId == 0 || object_.GetBodyPartId(OBJECTBODY_MOUNT) == wanted) return;
    setBodyMountPart(object_.mBodyMountId);
    fitToMount();
}

void ObjectRiding::setSpeedChange(std::optional<float> factor) {
    // A factor of 1 is stored as none. 0 or less becomes 0.00001, so the speed doesn't drop to
    // zero or turn negative.
    mSpeedChange = factor && *factor != 1 ? std::optional(*factor > 0 ? *factor : kSlowestFactor) : std::nullopt;
}

void ObjectRiding::updateSpeed(const SpeedInputs& inputs) {
    const int mount = std::max(inputs.mount.value_or(object_.mountId), 0);
    const int body = std::max(inputs.body.value_or(object_.m_iBodyId), 0);
    const bool flying = inputs.flying.value_or(object_.m_bFlyObject);
    // Bounded here and once more below: a factor of 0 becomes 0.00001, a change of 0.8 makes it
    // 0.000008, and the second bound lifts it to 0.00001 again. With neither mount nor body the
    // speed table isn't asked, and flying alone counts 1.2.
    const float asked = std::max(inputs.factor, kSlowestFactor) * mSpeedChange.value_or(1);
    const double byLook =
        mount == 0 && body == 0 ? (flying ? kFlyingFactor : 1) : SpeedInfoConf::getConfigSpeed(mount, body, flying);
    object_.m_fSpeed = static_cast<float>(getObjectSpeed() * std::max(asked, kSlowestFactor) * byLook);
}

void ObjectRiding::setObjectFly(bool fly, bool zoom) {
    // A new record of a flyer has cleared the reasons for which he was hidden.
    const bool fliesAlready = fly && object_.m_bFlyObject;
    fliesAlready ? FlyManager::checkObjectFly(object_) : FlyManager::setObjectFly(object_, fly, zoom);
    fly ? updateCloud() : showCloud(false);
    if (Sprite* shadow = object_.mShadowSprite()) shadow->setPosition(object_.mShadowOffset);
}

// Also for one whose flying mount isn't shown.
void ObjectRiding::updateCloud() {
    const bool isCarried = bOnFlyMount && object_.GetBodyPartId(OBJECTBODY_MOUNT) > 0;
    showCloud(object_.m_bFlyObject && !isCarried && FlyManager::isShowFlySky());
}

void ObjectRiding::showCloud(bool show, int effect) {
    if (show) {
        object_.SetBindEffect(OBJECTBODY_CLOUD, effect, EBindObjectType_BGEffect | EBindObjectType_Dir);
    } else {
        object_.DelBindEffect(OBJECTBODY_CLOUD);
    }
    // Taking the cloud away also unlocks the action, even when there was no cloud. As fitToMount
    // ends in updateCloud, a change of mount without a cloud clears a lock set elsewhere.
    lockActionId(show ? std::optional(EAction_IDLE) : std::nullopt);
}

void ObjectRiding::lockActionId(std::optional<int> action) {
    // Set before the new lock, so that this lock doesn't bear on it.
    if (action) object_.setActionId(*action);
    object_.actionLocked = action.has_value();
}

void ObjectRiding::onReset() {
    leaveSharedMount();
    setWingId(0);
}

// The pet is an object of its own in the registry and has to be destroyed with its owner; a mere
// reset leaves it.
void ObjectRiding::onDestroyed() {
    leaveSharedMount();
    removeViewPet();
}

}  // namespace vuro
