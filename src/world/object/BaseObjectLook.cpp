/*
 * Answers for an object's measures and carries out changes to its look: the order of its children,
 * shadow, part ids, colour, scale, offset and hiding. Measures come from the 3D body where there
 * is one, and from the engine's figure otherwise. Part ids are remembered apart from what is
 * shown, so that a hidden or dropped part can be put back. Colour and scale go through
 * `mObjectProc`, and the scale then on to the components. Hiding keeps three bit masks, and what
 * shows is worked out anew from them at each change.
 */
#include <utility>

#include "engine/render/TextureCache.h"
#include "engine/sprite/Sprite.h"
#include "ui/figure/EquipShapes.h"
#include "world/object/BaseObject.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"

namespace vuro {

namespace {

constexpr std::string_view kShadowImage = "res/resdata/shadow.a16";
constexpr Node::Tag kShadowTag = 10002;
constexpr float kUnknownHeight = 100;

const BodyRow* modelRowOf(const BaseObject& object) { return object.body3D() ? object.body3D()->bodyRow() : nullptr; }

}  // namespace

double BaseObject::GetObjectAnimationInfo(int kind, const std::optional<ActionKey>& action) const {
    // Without an action the question is about the one that plays. A 3D body gets the whole key,
    // its name included, the engine just the number.
    const ActionKey& asked = action ? *action : mActionId;
    return body3D() ? body3D()->getObjectAnimationInfo(kind, asked) : GetAnimationInfo(kind, asked.id);
}

BaseObject::Point3 BaseObject::GetObjectCenterPoint() const {
    if (body3D()) return body3D()->GetObjectCenterPoint();
    const Vec2 center = GetCenterPoint() * scale().x;
    return {center.x, center.y};
}

BaseObject::Point3 BaseObject::GetObjectBasePoint() const { return {GetBasePoint().x, GetBasePoint().y}; }

float BaseObject::getObjectTopPos() const {
    const float top = modelRowOf(*this) ? body3D()->drawnHeight() : GetTopPos();
    // A height of 0 counts as unknown and gives way to 100, so at a vertical scale of 1.5 the
    // answer is 150.
    return (top != 0 ? top : kUnknownHeight) * scale().y;
}

float BaseObject::getBodyConfigWidth() const {
    const BodyRow* row = modelRowOf(*this);
    return row ? std::max(row->bodywidth, 0.f) : 0;
}

float BaseObject::getUnderAttackLen() const {
    const BodyRow* row = modelRowOf(*this);
    return row ? row->atklenoffset : 0;
}

void BaseObject::addObjectChildNode(const Ref<Node>& node, bool inFront, int extraZ) {
    if (!node) return;
    // `extraZ` orders back children among themselves; a front child ignores it.
    add(node, inFront ? KMZ_OBJECTFRONT_ZORDER : KMZ_SHADOW_DEFZORDER + extraZ);
    if (inFront) node->setDepth(KMZ_OBJECTFRONT_ZORDER);
}

// The object sorts among the others by itself. Inside it, at any place and base: shadow, back children, figure, front
// children.
void BaseObject::updateZorder() {
    updateOrder();
    if (mbUIObject) return;
    const int body = getObjectZOrder(position().x, position().y, mBodyBaseZOrder);
    // The clamp keeps the figure below the front children, however high its order on the map gets.
    figureNode().setOrder(std::clamp(body, 0, KMZ_OBJECTFRONT_ZORDER - 1));
    if (!shadowSprite_) return;
    shadowSprite_->setOrder(
        std::min(getObjectZOrder(position().x, position().y, mShadowBaseZOrder), KMZ_SHADOW_DEFZORDER));
}

// The cast relies on `shadowSprite_` holding a Sprite, as createShadowSprite puts there; whatever
// else fills it must do the same.
Sprite* BaseObject::mShadowSprite() const { return static_cast<Sprite*>(shadowSprite_.get()); }

Sprite* BaseObject::createShadowSprite() {
    // A shadow that exists is returned as it is, so `mShadowOffset` has to be set before the first
    // call.
    if (shadowSprite_) return mShadowSprite();
    const TexturePtr texture = TextureCache::load(kShadowImage);
    if (!texture) return nullptr;
    texture->setSmooth(false);
    const auto shadow = make<Sprite>(SpriteFrame(texture));
    shadow->setName("shadowsprite");
    shadow->setDepth(KMZ_SHADOW_DEFZORDER);
    // The present lift is added here because setObjectDrawOffset moves just the children that
    // exist when it is called.
    shadow->setPosition(mShadowOffset + drawOffset_);
    shadowSprite_ = add(shadow, KMZ_SHADOW_DEFZORDER, kShadowTag);
    return shadow.get();
}

void BaseObject::removeShadowSprite() {
    if (Node* shadow = std::exchange(shadowSprite_, {})) shadow->remove();
}

bool BaseObject::drawsOwnShadow() const { return shadowSprite_ && drawOffset_ == Vec2(); }

void BaseObject::showShadow(bool show) {
    // `mHideShadow` is the opposite of shown, so equality means that something changes: show =
    // true while it is true, or false while it is false.
    if (show == mHideShadow) showShadowBase(shadowObject(), show);
}

void BaseObject::showShadowBase(KMBaseObject* shadow, bool show) {
    // Without a shadow object the flag stays as it was, so the same request can still take effect
    // later.
    if (!shadow) return;
    shadow->setVisible(show);
    mHideShadow = !show;
}

void BaseObject::SetBodyPartId(int slot, int id) {
    if (slot < 0 || slot >= kPartSlots) return;
    // The id is remembered before hiding is applied; a hidden slot passes 0 to the engine, yet
    // restoreBodyPartId finds the real id.
    mObjectBodyPartId[slot] = id;
    KMBaseObject::SetBodyPartId(slot, mHideBodyPart[slot] ? 0 : id);
}

// A new 3D body has dropped the parts, though their ids still stand.
void BaseObject::restoreBodyPartId(int slot) {
    const auto remembered = mObjectBodyPartId.find(slot);
    if (remembered == mObjectBodyPartId.end()) return;
    const bool dropped = remembered->second > 0 && body3D() && !body3D()->partSprite(slot);
    // It goes through SetBodyPartId, so a slot that is still hidden stays empty: with 7 remembered
    // and 0 shown the ids differ, and 0 is set again.
    if (dropped || remembered->second != GetBodyPartId(slot)) SetBodyPartId(slot, remembered->second);
}

void BaseObject::setBodyPartEffect(int slot, int effect3D) {
    PartSprite* part =
        body3D() ? body3D()->partSprite(slot == OBJECTBODY_WEAPONEFF ? OBJECTBODY_WEAPON : slot) : nullptr;
    if (!part) return;
    // False spares the effects that the model binds by itself; one chosen earlier goes before the
    // new one comes.
    BodyEffect3D::removeAllBindBody3DEffect(*part, false);
    BodyEffect3D::setBody3DEffect(*part, effect3D, false);
}

void BaseObject::switchObjectColor(int hue, int slot) {
    const ColorSwitch color = ColorSwitch::ofHue(hue);
    setObjectColorInfo(color.mode, color.value, slot);
}

void BaseObject::setObjectColorInfo(int mode, int value, int slot) { mObjectProc->setColor(mode, value, slot); }

void BaseObject::setObjectScale(float scale) {
    mObjectScale = scale > 0 ? scale : 1;
    // The asked scale is kept apart from the body's base, so that another body can apply it to its
    // own: 1.5 asked on a base of 0.8 gives 1.2.
    const float applied = mObjectScale * mfScaleBase;
    mObjectProc->setScale(applied);
    tellComponents([applied](ObjectComponent& component) { component.onScaleChanged(applied); });
}

void BaseObject::setObjectDrawOffset(float x, float y) {
    // Children move by the difference from the last offset: from (0, 10) to (0, 30) they rise by
    // 20, and the same call again moves nothing.
    const Vec2 shift = Vec2(x, y) - std::exchange(drawOffset_, {x, y});
    for (Node* child : children()) child->setPosition(child->position() + shift);
}

void BaseObject::processObjectAllPart(const std::function<void(KMBaseObject&)>& process) {
    process(*this);
    if (KMBaseObject* cloud = GetBindEffect(OBJECTBODY_CLOUD)) process(*cloud);
}

void BaseObject::setObjectHide(Hide object, Hide parts, Hide riders) {
    // Each reason owns its bits. With bits 1 and 2 set, clearing 1 leaves 2, and the object stays
    // hidden. A key of 0 changes nothing either way.
    const auto apply = [](int& mask, Hide change) { mask = change.hide ? mask | change.key : mask & ~change.key; };
    apply(mHideValue, object);
    apply(mHidePartVal, parts);
    apply(mHideRiderVal, riders);
    setVisible(mHideValue == 0);
    // Hidden for OBJECT_HIDE_FLY alone, the object is invisible but its nodes keep full opacity;
    // any other reason takes the opacity too.
    setAllNodeOpacity(mHideValue == 0 || mHideValue == OBJECT_HIDE_FLY ? 255 : 0);
    checkHideAllPart();
}

void BaseObject::setObjectHideKey(int key, std::optional<bool> object, std::optional<bool> parts,
                                  std::optional<bool> riders) {
    // A reason that isn't given becomes a Hide with key 0, which leaves its mask as it is.
    const auto change = [key](std::optional<bool> hide) { return hide ? Hide{*hide, key} : Hide{}; };
    if (key != 0) setObjectHide(change(object), change(parts), change(riders));
}

void BaseObject::SetHidePart(int slot, bool hide) {
    KMBaseObject* bound = GetBindEffect(slot);
    // Nothing is remembered for an empty slot: an object bound later isn't touched by this call.
    if (!bound) return;
    bound->setVisible(!hide);
    bound->setAllNodeOpacity(hide ? 0 : 255);
}

}  // namespace vuro
