/*
 * Attaches other objects to this one under slot numbers, with bindings_ mapping each slot to the
 * attached object, its flags and its per-direction offsets. The setters change one entry and then
 * call updateBinding, which brings the attached object in line with the owner's facing and action.
 * show() runs updateBindings whenever it passes on a change, so bound objects follow a turn or a
 * new action. Lookups treat a destroyed object as absent. The shadow is created here too, but is
 * held outside the slots.
 */
#include "engine/world/KMBaseObject.h"

namespace vuro {

namespace {

constexpr std::string_view kShadowAnimation = "res/resdata/shadow.pg2";

bool isDirection(int dir) { return dir >= 0 && dir < 8; }

}  // namespace

// The slot is emptied first, so a body of 0 or less simply unbinds what was there.
KMBaseObject* KMBaseObject::SetBindEffect(int slot, int body, int flags, Vec2 offset) {
    DelBindEffect(slot);
    if (body <= 0 || destroyed_) return nullptr;
    const auto bound = createUIObject();
    bound->bindOwner_ = this;
    bound->m_ulDrawSceneType = kDrawEverywhere;
    bound->m_bNoMaskDraw = !(flags & EBindObjectType_MaskDraw);
    bound->m_iLoadAniType = m_iLoadAniType;
    bound->setPosition(offset);
    figure_->add(bound, flags & EBindObjectType_BGEffect ? -1 : 1);
    bound->SetBodyInfo(body, flags & EBindObjectType_Act ? m_iActionId : kKeep,
                       flags & EBindObjectType_Dir ? m_iFaceDir : kKeep);
    // Checked before the entry is made, so a body that could not be shown leaves no binding
    // behind.
    if (!bound->hasBody()) {
        bound->destroy();
        return nullptr;
    }
    Binding& entry = bindings_[slot] = {.object = bound, .flags = flags};
    entry.standing.fill(offset);
    entry.running.fill(offset);
    updateBinding(slot);
    // Looked up again because the update may raise events whose handlers unbind or destroy the
    // object.
    return GetBindEffect(slot);
}

KMBaseObject* KMBaseObject::GetBindEffect(int slot) const {
    const auto found = bindings_.find(slot);
    KMBaseObject* bound = found == bindings_.end() ? nullptr : found->second.object.get();
    return bound && !bound->destroyed_ ? bound : nullptr;
}

void KMBaseObject::DelBindEffect(int slot) {
    if (KMBaseObject* bound = GetBindEffect(slot)) bound->destroy();
    bindings_.erase(slot);
}

KMBaseObject::Binding* KMBaseObject::binding(int slot) { return GetBindEffect(slot) ? &bindings_.at(slot) : nullptr; }

void KMBaseObject::SetBindEffectDirChange(int slot, int eighths) {
    // Brings negative turns into 0 to 7: -1 becomes 7, which updateBinding turns into 315 degrees.
    if (Binding* entry = binding(slot)) entry->dirChange = (eighths % 8 + 8) % 8;
    updateBinding(slot);
}

void KMBaseObject::SetBindEffectDirOffset(int slot, int dir, Vec2 standing, Vec2 running) {
    Binding* entry = binding(slot);
    if (!entry || !isDirection(dir)) return;
    entry->standing[dir] = standing;
    entry->running[dir] = running;
    updateBinding(slot);
}

void KMBaseObject::SetBindEffectDeepChange(int slot, int dir, int change) {
    Binding* entry = binding(slot);
    if (!entry) return;
    // kKeep sets all eight directions. A change of 0 gives the order back to the BGEffect flag.
    if (dir == kKeep) entry->deepChange.fill(change);
    if (isDirection(dir)) entry->deepChange[dir] = change;
    updateBinding(slot);
}

void KMBaseObject::SetBindEffectLockUpdate(int slot, bool locked) {
    Binding* entry = binding(slot);
    if (!entry) return;
    // Unlocking catches up at once through updateBinding; locking makes that same call return
    // early.
    entry->flags = (entry->flags & ~EBindObjectType_LockUpdate) | (locked ? EBindObjectType_LockUpdate : 0);
    updateBinding(slot);
}

void KMBaseObject::updateBinding(int slot) {
    const Binding* entry = binding(slot);
    if (!entry || entry->flags & EBindObjectType_LockUpdate) return;
    KMBaseObject& bound = *entry->object;
    const int flags = entry->flags, deep = entry->deepChange[m_iFaceDir];
    // May exceed 360, since setFaceAngle wraps it: 90 with a dirChange of 7 gives 405, shown as
    // 45.
    const float angle = m_fFaceAngle + static_cast<float>(45 * entry->dirChange);
    bound.setPosition((m_iActionId == EAction_RUN ? entry->running : entry->standing)[m_iFaceDir]);
    bound.setOrder(deep != 0 ? deep : flags & EBindObjectType_BGEffect ? -1 : 1);
    if (flags & EBindObjectType_Dir) bound.setFaceAngle(angle);
    if (flags & EBindObjectType_Act && bound.m_iActionId != m_iActionId) bound.setActionId(m_iActionId);
}

// The events of a bound object may bind and unbind others.
void KMBaseObject::updateBindings() {
    for (auto next = bindings_.begin(); next != bindings_.end();) {
        const int slot = next->first;
        updateBinding(slot);
        // Searching by number works even if the handled entry was erased meanwhile. A binding
        // added under a lower slot is not visited in this round.
        next = bindings_.upper_bound(slot);
    }
}

void KMBaseObject::CheckShadow() {
    // A destroyed shadow counts as none, so a later call replaces it.
    if ((shadow_ && !shadow_->destroyed_) || destroyed_ || !isOnMap()) return;
    const auto shadow = create();
    shadow->SetAnimationInfo(kShadowAnimation);
    shadow->bindOwner_ = this;
    shadow_ = shadow;
    shadow->SetBaseDeep(KMZ_SHADOW_DEFZORDER);
}

}  // namespace vuro
