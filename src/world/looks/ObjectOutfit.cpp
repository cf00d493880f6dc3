/*
 * Puts wings, cloak and a transformed shape on an object. SetWing, SetCloak and ChangeShape are
 * the ways in. The wing's body id stays in mRealWingId, so setWingId can run again after a change
 * of body or mount and choose anew between a body part and a slot effect. A cloak is a bound
 * object that SetCloak removes and builds afresh. ChangeShape goes back through SetMount and
 * SetCloak, then refits wings and speed.
 */
#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "config/world/CloakBodyOffConf.h"
#include "config/world/WingConf.h"
#include "config/world/WingFitInfoConf.h"
#include "config/world/effects/BodyEffect2DConf.h"
#include "world/looks/BoundBodies.h"
#include "world/looks/ObjectEffects.h"
#include "world/looks/ObjectRiding.h"
#include "world/object/Object3D.h"

namespace vuro {

namespace {

constexpr int kPlainCloak = 30000;
constexpr int kEquipmentSlots[] = {OBJECTBODY_WING1, OBJECTBODY_WEAPON, OBJECTBODY_HAIR, OBJECTBODY_CLOTHES};

bool facesViewer(int dir) { return dir >= 1 && dir <= 3; }

}  // namespace

// An id without a row stays in wingId but shows no wing, as setWingId then gets 0.
void ObjectRiding::SetWing(int wing) {
    object_.wingId = std::max(wing, 0);
    const WingRow* row = WingConf::getDataById(wing);
    setWingId(row ? row->body[0] : 0);
    object_.checkHideAllPart();
}

void ObjectRiding::setWingId(int wingBody) {
    mRealWingId = wingBody;
    const int shown = isChangeShape() ? shapeBody : object_.m_iBodyId;
    const int body = object_.body3D() ? BodyClips::convert3DBody(shown) : shown;
    const int mountPart = object_.GetBodyPartId(OBJECTBODY_MOUNT);
    // Bodies from kFirstCreatureBody up show no wings; mRealWingId still keeps the id for a later
    // body.
    int wing = wingBody > 0 && body < kFirstCreatureBody ? wingBody : 0;
    if (wing > 0) wing = WingFitInfoConf::getRealWingId(body, mountPart, wing).value_or(wing);

    // Tested after the fitting, because the fitted id may lie on the other side of kFirst3DBody.
    // Lower ids play as frames in the slot effect, and the body part is then emptied so that the
    // two don't show together.
    const bool hasFrames = wing > 0 && wing < kFirst3DBody;
    object_.SetBodyPartId(OBJECTBODY_WING1, hasFrames ? 0 : wing);
    if (hasFrames) {
        const BodyEffect2DInfoRow* row = BodyEffect2DInfoConf::getConfigInfo(body, mountPart, wing);
        const EffectPlace place = row ? EffectPlace{{row->offsetX, row->offsetY}, row->scale} : EffectPlace{};
        object_.effects().setObjectEffect(OBJECTBODY_WING1, wing, 0, place);
    } else if (auto* effects = object_.findComponent<ObjectEffects>()) {
        // Drops the frames of an earlier wing. An object without an effects component has none, so
        // none is created here.
        effects->setObjectEffect(OBJECTBODY_WING1, 0);
    }
}

void ObjectRiding::SetCloak(int item) {
    // While transformed, an item counts as 0. showOwnLook passes object_.ck later, so nothing has
    // to be remembered here.
    cloakId = isChangeShape() ? 0 : std::max(item, 0);
    object_.DelBindEffect(OBJECTBODY_CLOAK);
    if (cloakId > 0) bindCloak(cloakId);
    object_.checkHideAllPart();
}

void ObjectRiding::bindCloak(int item) {
    const CloakOffsetRow* fit = CloakBodyOffConf::getDataByBody(object_.mRealBodyId);
    if (!fit) return cclog("披风数据 错误 ");
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item);
    const int body = boundBodyOf(row ? row->cloakPart() : kPlainCloak);
    // Entries 0 to 7 of the offsets belong to the directions; entry 8 is the one given at binding.
    if (!object_.SetBindEffect(OBJECTBODY_CLOAK, body, kBoundLikeOwner, {fit->offX[8], fit->offY[8]})) return;
    object_.SetBindEffectDirChange(OBJECTBODY_CLOAK, fit->faceChange);
    for (int dir = 0; dir < 8; ++dir) {
        object_.SetBindEffectDirOffset(OBJECTBODY_CLOAK, dir, {fit->offX[dir], fit->offY[dir]},
                                       {fit->runOffX[dir], fit->runOffY[dir]});
        // A cloak is a picture of its own, so no depth test hides it behind a body that faces the viewer.
        const int deep = fit->deepOffset[dir];
        // With a table value of 0, directions 1 to 3 get -1 and the others 0; a value other than 0
        // is kept for any direction.
        object_.SetBindEffectDeepChange(OBJECTBODY_CLOAK, dir, deep == 0 && facesViewer(dir) ? -1 : deep);
    }
    object_.SetBindEffectLockUpdate(OBJECTBODY_CLOAK, false);
    // A new cloak hasn't heard of earlier scale changes, so it gets the present scale now.
    onScaleChanged(object_.mObjectScale);
}

void ObjectRiding::onScaleChanged(float) {
    if (auto* cloak = BaseObject::of(object_.GetBindEffect(OBJECTBODY_CLOAK))) {
        cloak->setObjectScale(object_.mObjectScale);
    }
}

// A cloak hangs at the height of one who stands: a rider shows none.
void ObjectRiding::hideBoundObjects(bool parts, bool riders) {
    object_.SetHidePart(OBJECTBODY_CLOAK, parts || object_.GetBodyPartId(OBJECTBODY_MOUNT) > 0);
    for (int slot = OBJECTBODY_MLRDMOUNTPART; slot <= OBJECTBODY_MULTIRIDER5; ++slot) object_.SetHidePart(slot, riders);
}

int ObjectRiding::GetViewBodyId() const {
    return isChangeShape() ? shapeBody : object_.mRealBodyId > 0 ? object_.mRealBodyId : object_.m_iBodyId;
}

bool ObjectRiding::ChangeShape() {
    mbInChangeShape = true;
    hideEquipment(isChangeShape());
    isChangeShape() ? showShape() : showOwnLook();
    setWingId(mRealWingId);
    updateSpeed();
    updateObject3DFace();
    mbInChangeShape = false;
    return isChangeShape();
}

void ObjectRiding::hideEquipment(bool hide) {
    for (const int slot : kEquipmentSlots) {
        int& reasons = object_.mHideBodyPart[slot];
        // The reasons are bits of one number. Changing just this bit leaves the other reasons for
        // hiding the slot in force.
        reasons = hide ? reasons | OBJECT_HIDE_CHANGESHAPE : reasons & ~OBJECT_HIDE_CHANGESHAPE;
        if (hide) object_.setTempBodypartId(slot, 0);
    }
}

void ObjectRiding::showShape() {
    SetMount(object_.mountId);
    SetCloak(0);
}

void ObjectRiding::showOwnLook() {
    // With ck 5 and mountId 7, an sc of 1 shows mount 7 and no cloak; any other sc shows cloak 5
    // and takes the mount off, while `keep` leaves mountId at 7 for the next choice. Without a
    // mount sc doesn't matter.
    const bool showsCloak = object_.ck > 0 && !(object_.mountId > 0 && object_.sc == 1);
    SetMount(showsCloak ? 0 : object_.mountId, showsCloak);
    SetCloak(showsCloak ? object_.ck : 0);
    if (isDriving()) return;
    // The wing slot is left out, since ChangeShape calls setWingId afterwards.
    for (const int slot : {OBJECTBODY_WEAPON, OBJECTBODY_HAIR, OBJECTBODY_CLOTHES}) object_.restoreBodyPartId(slot);
}

void ObjectRiding::updateObject3DFace() {
    if (Object3D* body = object_.body3D()) body->updateObject3DFace();
}

}  // namespace vuro
