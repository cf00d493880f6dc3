/*
 * Keeps the sprites of a 3D body by slot and decides when and where they are shown. A request puts
 * a new sprite into a slot's coming field, loaded at once or in the background. Once no slot is
 * loading, showWhatHasArrived moves the new sprites to shown together, assemble hangs them where
 * they belong, the old ones go and the action starts again. A body has to be asked for before
 * other parts are accepted.
 */
#include <utility>

#include "config/world/BodyIds.h"
#include "config/world/MountActionTypeConf.h"
#include "core/Settings.h"
#include "core/constants/NodeTags.h"
#include "core/constants/Screen.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"

namespace vuro {

namespace {

void hang(Node& holder, const Ref<PartSprite>& sprite) {
    if (sprite->parent() != &holder) holder.add(sprite);
}

}  // namespace

PartSprite* Object3D::shown(int slot) const {
    const auto found = slots_.find(slot);
    return found == slots_.end() ? nullptr : found->second.shown.get();
}

PartSprite* Object3D::partSprite(int slot) const {
    const auto found = slots_.find(slot);
    return found == slots_.end() ? nullptr : found->second.latest();
}

std::vector<PartSprite*> Object3D::partSprites() const {
    std::vector<PartSprite*> sprites;
    for (const auto& [slot, record] : slots_) sprites.push_back(record.latest());
    return sprites;
}

PartSprite* Object3D::mSprite3D() const {
    if (riding_) return shown(OBJECTBODY_MOUNT);
    return shown(OBJECTBODY_BODY) ? shown(OBJECTBODY_BODY) : partSprite(OBJECTBODY_BODY);
}

int Object3D::shownPartId(int slot) const {
    const PartSprite* sprite = shown(slot);
    return sprite && sprite->parent() ? sprite->mBodyId() : 0;
}

// Relies on no record being empty: latest() is dereferenced without a check, so a slot that loses
// its last sprite must leave slots_.
bool Object3D::isLoading() const {
    return std::ranges::any_of(slots_, [](const auto& entry) { return entry.second.latest()->isLoading(); });
}

bool Object3D::loadsInBackground() const {
    return object_.m_iLoadAniType == ELoadAni_Async && (!object_.isOwnPlayer() || settings().g_tester_local_run);
}

void Object3D::releaseObject() {
    playing_.reset();
    object_.stopActionsByTag(SPRITETURN_TAG);
    object_.removeShadowSprite();
    for (const auto& [slot, record] : std::exchange(slots_, {})) {
        if (record.shown) record.shown->remove();
    }
    if (std::exchange(riding_, false)) object_.setScaleBase(g_SceneManager_ScaleBase);
    reach_ = 0;
    stopped_ = false;
}

void Object3D::OnSetBodypartIdCallback(int slot, int id) {
    if (!exists() || id < 0) return;
    if (id == 0) return slot == OBJECTBODY_BODY ? releaseObject() : clearSlot(slot);
    // Parts may come as a bare number, so 7 for a weapon means model kBody3DBase + 7; a body id is
    // taken as it is.
    const bool hasNumberOnly = slot != OBJECTBODY_BODY && id < kBody3DBase;
    if (request(slot, hasNumberOnly ? id + kBody3DBase : id)) showWhatHasArrived();
}

// False, and no change, for a model that is unknown or can't be read.
bool Object3D::request(int slot, int model) {
    if (const PartSprite* latest = partSprite(slot); latest && latest->mBodyId() == model) return true;
    // Back to the shown model while another loads: with A shown and B coming, asking for A drops
    // B. The true result matters, as the other slots may have waited only for B.
    if (const PartSprite* old = shown(slot); old && old->mBodyId() == model) {
        slots_[slot].coming.reset();
        return true;
    }
    const BodyRow* row = Object3DBodyConf::getConfig(model);
    if (!row || row->modPath.empty()) return false;

    auto sprite = make<PartSprite>(*row);
    if (loadsInBackground()) {
        const auto firstClip = BodyClips::actionOrIdle(*row, object_.mActionId, getActionPrevKey());
        // The owner is checked first because the object, and this body with it, may be gone by
        // then. The pointer arriving is only compared, and no longer matches if another model was
        // asked for meanwhile.
        sprite->loadInBackground(firstClip.path, [this, arriving = sprite.get(), slot, owner = Weak(&object_)] {
            // Someone else may hold a sprite that its slot has let go.
            if (owner && owner->body3D() == this && partSprite(slot) == arriving) onArrived(slot);
        });
    } else if (!sprite->loadNow()) {
        return false;
    }
    slots_[slot].coming = std::move(sprite);
    return true;
}

void Object3D::onArrived(int slot) {
    if (Slot& record = slots_.at(slot); !record.coming->isLoaded()) {
        record.coming.reset();
        if (!record.shown) slots_.erase(slot);
    }
    if (exists()) return showWhatHasArrived();
    // The body itself failed and nothing is shown. An object that is to go when its action ends
    // would wait forever, so it is destroyed here.
    releaseObject();
    if (object_.m_bPlayEndToRelease) object_.destroy();
}

void Object3D::clearSlot(int slot) {
    const auto record = slots_.extract(slot);
    if (!record) return;
    if (const Ref<PartSprite> leaving = record.mapped().shown) {
        // The slot has left the map already, so assemble moves a rider from the seat to the body
        // node before the mount is removed; the other way round the rider would go with it.
        assemble();
        leaving->remove();
        if (slot == OBJECTBODY_MOUNT) replayOnNewParts();
    }
    // The dropped sprite may have been the last one the others waited for.
    showWhatHasArrived();
}

void Object3D::showWhatHasArrived() {
    if (isLoading()) return;
    std::vector<Ref<PartSprite>> arrived, leaving;
    for (auto& [slot, record] : slots_) {
        if (!record.coming) continue;
        arrived.push_back(record.coming);
        if (record.shown) leaving.push_back(record.shown);
        record.shown = std::exchange(record.coming, nullptr);
    }
    if (arrived.empty()) return;
    assemble();
    for (const auto& sprite : leaving) sprite->remove();
    for (const auto& sprite : arrived) BodyEffect3D::autoBindBody3DEffect(*sprite);
    replayOnNewParts();
    if (loadsInBackground()) object_.NotifyPositionChanged();
}

// Hangs every shown sprite where it belongs now. One that finds no bone stays in its slot, unseen, for a later mount.
void Object3D::assemble() {
    const Ref<PartSprite> body = slots_.at(OBJECTBODY_BODY).shown;
    if (!body) return;
    const Ref<PartSprite> mount = shown(OBJECTBODY_MOUNT) ? slots_.at(OBJECTBODY_MOUNT).shown : nullptr;
    AttachNode* seat = mount ? mount->getSprite3DAttachNode(OBJECTBODY_MOUNT) : nullptr;
    // A mount without a seat node isn't ridden: the body stays the main sprite and the mount keeps
    // its slot without being hung.
    const bool rode = std::exchange(riding_, seat != nullptr);

    const Ref<PartSprite>& main = riding_ ? mount : body;
    hang(object_.bodyNode(), main);
    if (riding_) {
        hang(*seat, body);
        // The rider takes tilt, turn and scale from the mount, so its own are made neutral.
        body->setDefRotationX(0);
        body->setRotation3D({});
        body->setScale(1);
        object_.setScaleBase(scaleBaseOn(mount->row()));
    } else if (rode) {
        object_.setScaleBase(g_SceneManager_ScaleBase);
    }
    for (const auto& [slot, record] : slots_) {
        if (record.shown && slot != OBJECTBODY_BODY && slot != OBJECTBODY_MOUNT) attachPart(slot, record.shown);
    }
    main->setDefRotationX(tilt_);
    main->setFaceDirByAngle(angle_);
    main->setScale(mainScale());
    main->setAllLightMask(lightMask_);
    if (riding_ || rode) object_.setObjectScale(object_.mObjectScale);  // what floats over it follows the new base
    measure();
    for (PartSprite* part : partSprites()) {
        BodyEffect3D::updateBody3DEffect(*part);
        BodyEffect3D::checkUpdateBody3DEffect(*part);
    }
}

void Object3D::attachPart(int slot, const Ref<PartSprite>& part) {
    const bool hangs = slot == OBJECTBODY_WEAPON || slot == OBJECTBODY_HAIR || slot == OBJECTBODY_WING1;
    const PartSprite* mount = riding_ ? shown(OBJECTBODY_MOUNT) : nullptr;
    // A floating part hangs on the mount's riding bone, unless isRiderRoot holds for that mount;
    // otherwise the body's own bone serves.
    const bool onMount = mount && part->floats() && !MountActionTypeConf::isRiderRoot(mount->mBodyId());
    AttachNode* node = (onMount ? mount : shown(OBJECTBODY_BODY))->getSprite3DAttachNode(slot, onMount);
    if (hangs && node) {
        hang(*node, part);
    } else {
        part->detach();
    }
}

}  // namespace vuro
