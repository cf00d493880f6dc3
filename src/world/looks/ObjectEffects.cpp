/*
 * Plays two kinds of effects on an object. Those kept by id are sprites added straight to the
 * object, and some of them count as marks over the head, so adding or removing one restacks the
 * decorations. Those kept by slot live in a front and a back layer, created on first use, which
 * follow the object's scale and mount. The effect belonging to a body takes one such slot and is
 * chosen again whenever the body changes.
 */
#include "world/looks/ObjectEffects.h"

#include "config/world/effects/BodyEffect2DConf.h"
#include "config/world/effects/EffectConf.h"
#include "core/constants/NodeTags.h"
#include "ui/effects/ResData.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/SlotEffect.h"

namespace vuro {

namespace {

constexpr float kLiftOnMount = 102, kLiftOnMountInWindow = 120;

// With a top of 160 the head is at 160, the heart at 80 and the feet at -10; any other seat is at
// 0.
float heightOfSeat(EffectSeat seat, float top) {
    switch (seat) {
        case EffectSeat::Head: return top;
        case EffectSeat::Heart: return top / 2;
        case EffectSeat::Feet: return -10;
        default: return 0;
    }
}

void rearrangeMarks(const BaseObject& object, int changedEffect) {
    auto* decorations = object.findComponent<ObjectDecorations>();
    if (decorations && std::ranges::count(ObjectEffects::kMarkEffects, changedEffect) > 0) decorations->placeOverHead();
}

}  // namespace

ObjectEffects& BaseObject::effects() { return component<ObjectEffects>(); }

void ObjectEffects::addObjectEffect(int id, bool inFront, bool forever) {
    // Comes before the lookups, so an id without a row or a playable animation still ends the
    // effect that was running under it.
    delEffect(id);
    const EffectRow* row = EffectConf::getEffectInfo(id);
    if (!row) return;
    const AnimationResult animation = ResCreate({.id = id, .dir = g_OBJECTDIR_DOWN});
    if (animation.totalTime <= 0) return;

    const auto sprite = make<Sprite>();
    sprite->setDepth(200);
    sprite->setScale(EffectConf::getEffectScale(id));
    sprite->setOpacity(EffectConf::getEffectAlpha(id));
    sprite->setPosition(object_.drawOffset() + Vec2(0, heightOfSeat(row->seat, object_.getObjectTopPos())));
    object_.addObjectChildNode(sprite, inFront || row->behind != 1);
    // Played once, the sprite removes itself, but its id stays in m_Effects until delEffect.
    sprite->runAction(forever || row->repeats() ? act::forever(animation.action)
                                                : act::sequence({animation.action, act::removeSelf()}));
    m_Effects[id] = sprite.get();
    rearrangeMarks(object_, id);
}

void ObjectEffects::delEffect(int id) {
    if (Node* effect = getEffect(id)) effect->remove();
    // Restacks after the erase, so that getEffect no longer finds the mark and its room is given
    // up.
    if (m_Effects.erase(id) > 0) rearrangeMarks(object_, id);
}

Node* ObjectEffects::getEffect(int id) const {
    const auto found = m_Effects.find(id);
    return found == m_Effects.end() ? nullptr : found->second.get();
}

void ObjectEffects::clearEffect() {
    while (!m_Effects.empty()) delEffect(m_Effects.begin()->first);
}

void ObjectEffects::createLayers() {
    if (mFrontSprite && mBgSprite) return;
    mFrontSprite = object_.add(make(), KMZ_OBJECTFRONT_ZORDER, EFFECTFRONT_TAG);
    mBgSprite = object_.add(make(), KMZ_OBJECTBG_ZORDER, EFFECTBG_TAG);
    mFrontSprite->setDepth(150);
    mBgSprite->setDepth(-150);
    // New layers have missed earlier changes of scale and mount, so both are applied at once.
    onScaleChanged(object_.mObjectScale * object_.mfScaleBase);
}

void ObjectEffects::setObjectEffect(int slot, int id, int loops, EffectPlace place) {
    slot = std::max(slot, 1);
    // The same id keeps its running effect and only gets the new place, loops and facing; another
    // id, or 0, drops the old one first.
    if (id <= 0 || id != effectInSlot(slot)) mObjectEffect.erase(slot);
    if (id <= 0) return;
    createLayers();
    Slot& entry = mObjectEffect[slot];
    // The id is stored even if no effect could be created, so asking again for the same id doesn't
    // repeat the attempt.
    if (entry.id != id) entry = {id, SlotEffect::create(id, slot, *mFrontSprite, *mBgSprite)};
    if (!entry.effect) return;
    if (!object_.isOnMap() && object_.GetBodyPartId(OBJECTBODY_MOUNT) > 0) place.offset.y += kLiftOnMountInWindow;
    entry.effect->setPlace(place);
    // When the loops are over the slot empties itself, by the clamped number and not the one
    // passed in.
    entry.effect->setLoops(loops, [this, slot] { setObjectEffect(slot, 0); });
    entry.effect->face(object_.m_iFaceDir);
}

int ObjectEffects::effectInSlot(int slot) const {
    const auto found = mObjectEffect.find(slot);
    return found == mObjectEffect.end() ? 0 : found->second.id;
}

void ObjectEffects::updateAll2DAnimation() {
    for (const auto& [slot, entry] : mObjectEffect) {
        if (entry.effect) entry.effect->face(object_.m_iFaceDir);
    }
}

// By what is shown: a mount that is only owned lifts nothing.
void ObjectEffects::mountCheckObjectEffect() {
    const Vec2 lift(0, object_.GetBodyPartId(OBJECTBODY_MOUNT) > 0 ? kLiftOnMount * object_.getAnimationScale() : 0);
    for (Node* layer : {mFrontSprite.get(), mBgSprite.get()}) {
        if (layer) layer->setPosition(object_.drawOffset() + lift);
    }
}

void ObjectEffects::checkBody2DEffect() {
    const BodyEffect2DBindRow* row = BodyEffect2DBindConf::getInfo(object_.m_iBodyId);
    const int where =
        mbShowFighterEffect ? BodyEffect2DBindRow::kOnMarkedFighters : BodyEffect2DBindRow::kOnPlainObjects;
    // bindType is a set of bits: a row may apply to marked fighters, plain objects or both. A body
    // without a fitting row loses the effect of the one before.
    if (!row || !(row->bindType & where)) return setObjectEffect(OBJECTBODY_EFFECT, 0);
    EffectPlace place{{row->offsetX, row->offsetY}, row->scale};
    // A row fitted to this body replaces offset and scale together; nothing is added to the
    // general values.
    if (const auto* fitted = BodyEffect2DInfoConf::getConfigInfo(object_.m_iBodyId, 0, row->animationId)) {
        place = {{fitted->offsetX, fitted->offsetY}, fitted->scale};
    }
    setObjectEffect(OBJECTBODY_EFFECT, row->animationId, 0, place);
}

void ObjectEffects::onBodyChanged() { checkBody2DEffect(); }

void ObjectEffects::onScaleChanged(float applied) {
    for (Node* layer : {mFrontSprite.get(), mBgSprite.get()}) {
        if (layer) layer->setScale(applied);
    }
    // The lift on a mount is 102 times the figure's scale, so a new scale moves the layers as
    // well: at 0.5 it is 51.
    mountCheckObjectEffect();
}

}  // namespace vuro
