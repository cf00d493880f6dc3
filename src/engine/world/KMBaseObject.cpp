/*
 * Creates world objects, keeps them findable by id, orders them by depth and decides whether they
 * are drawn or hit. introduce() enters a new object in the directory and raises ScriptInit;
 * onRemoved() takes it out again. The directory holds plain pointers, so lookups rely on that
 * removal. Drawing goes through visit(), which leaves out objects of another scene or outside the
 * view and dims a body behind see-through cells. Bound objects and shadows take part of these
 * answers from their owner.
 */
#include "engine/world/KMBaseObject.h"

#include <unordered_map>
#include <utility>

#include "engine/world/DRObjectManager.h"
#include "engine/world/FrameBody.h"
#include "engine/world/SceneManager.h"

namespace vuro {

namespace {

// Far above the server's ids, and still exact as a real number.
constexpr int64_t kFirstFreshOid = int64_t{1} << 52;
constexpr int kDimmedOpacity = 140;
constexpr float kRoomForNames = 200;
constexpr int kTouchKinds = EMessageObjectTouchObject | EMessageObjectTouchBeganObject |
                            EMessageObjectTouchMovedObject | EMessageObjectTouchCancelledObject;

struct Directory {
    std::function<Ref<KMBaseObject>()> factory;
    std::unordered_map<int64_t, std::vector<KMBaseObject*>> byOid;  // the latest last
    std::unordered_map<int64_t, KMBaseObject*> byKey;
};

Directory& directory() {
    // Left allocated, so that objects destroyed during program exit still find it.
    static auto* const directory = new Directory;
    return *directory;
}

// Bounded, so that adding a base can't overflow wherever the server places an object.
int orderOfPlace(Vec2 pixel, float perPixelOfY) {
    // With a factor of 2, pixel (100, 30) gives 50 - 60 = -10; a smaller y, further down the map,
    // gives a higher order.
    constexpr float kFarthest = 1e8f;
    return static_cast<int>(std::lround(std::clamp(pixel.x / 2 - perPixelOfY * pixel.y, -kFarthest, kFarthest)));
}

}  // namespace

KMBaseObject::KMBaseObject() : figure_(make<Node>()), bodyHolder_(make<Node>()) {
    add(figure_);
    figure_->add(bodyHolder_);
    for (Node* node : {static_cast<Node*>(this), figure_.get(), bodyHolder_.get()}) node->setPassesColorDown(true);
}

KMBaseObject::~KMBaseObject() = default;

void KMBaseObject::setFactory(std::function<Ref<KMBaseObject>()> factory) { directory().factory = std::move(factory); }

Ref<KMBaseObject> KMBaseObject::makeByFactory() {
    return directory().factory ? directory().factory() : make<KMBaseObject>();
}

void KMBaseObject::introduce(const Ref<KMBaseObject>& object, bool onMap) {
    directory().byKey[object->GetCreateOrderId()] = object.get();
    object->SetOid(kFirstFreshOid + object->GetCreateOrderId());
    object->m_position2DZ = onMap;
    object->m_bNoMaskDraw = !onMap;
    object->m_ulDrawSceneType = onMap ? kDrawOnMap : kDrawOnScreens;
    if (onMap) DRObjectManager::getInstance().add(object);
    object->updateOrder();
    // Comes last, so that a handler meets an object that can be found by id and has its layer and
    // order.
    object->sendObjectEvent(ObjectEvent::ScriptInit{});
}

Ref<KMBaseObject> KMBaseObject::create() {
    const auto object = makeByFactory();
    introduce(object, true);
    return object;
}

Ref<KMBaseObject> KMBaseObject::createUIObject() {
    const auto object = makeByFactory();
    introduce(object, false);
    return object;
}

Ref<KMBaseObject> KMObject::create(int body, int z, int loadType) {
    const auto object = KMBaseObject::create();
    // Set before setBodyId(), because the frame body reads it when it starts a load.
    object->m_iLoadAniType = loadType;
    object->SetBaseDeep(z);
    object->setBodyId(body);
    if (body == 0 || object->hasBody()) return object;
    object->destroy();
    return nullptr;
}

KMBaseObject* KMBaseObject::getObject(int64_t oid) {
    const auto found = directory().byOid.find(oid);
    return found == directory().byOid.end() ? nullptr : found->second.back();
}

KMBaseObject* KMBaseObject::getObjectByKey(int64_t createOrderId) {
    const auto found = directory().byKey.find(createOrderId);
    return found == directory().byKey.end() ? nullptr : found->second;
}

void KMBaseObject::SetOid(int64_t oid) {
    // Must run before the next line: it looks the object up under the old id, and m_ullOid refers
    // to the field that is about to change.
    forgetOid();
    shown_.oid = oid;
    // A destroyed object stays out, or its pointer could outlive it in the directory.
    if (oid != 0 && !destroyed_) directory().byOid[oid].push_back(this);
}

void KMBaseObject::forgetOid() {
    const auto found = directory().byOid.find(m_ullOid);
    if (found == directory().byOid.end()) return;
    std::erase(found->second, this);
    // getObject() takes the back of the list, so an empty one must not stay. When the later of two
    // objects with id 5 goes, the earlier is found again.
    if (found->second.empty()) directory().byOid.erase(found);
}

void KMBaseObject::destroy() { remove(); }

void KMBaseObject::onRemoved() {
    // Set first: a second call ends here, and sendObjectEvent() now refuses, so this object raises
    // no events while it lets go of its path and followers.
    if (std::exchange(destroyed_, true)) return;
    forgetOid();
    directory().byKey.erase(GetCreateOrderId());
    dropPath(true);
    if (leader()) leader()->DelFollower(this);
    ClearFollower();
    if (shadow_) shadow_->destroy();
    onDestroyed();
}

void KMBaseObject::SetBitAttr(int bit, bool on) {
    // Flips the bit only when it differs; an index outside 0 to 63 is ignored, as such a shift
    // would be undefined.
    if (bit >= 0 && bit < 64 && hasBitAttr(bit) != on) bitAttributes_ ^= uint64_t{1} << bit;
}

bool KMBaseObject::isOnMap() const {
    return parent() == &DRObjectManager::getInstance() || (bindOwner_ && bindOwner_->isOnMap());
}

int KMBaseObject::convertPosXYToZ(float x, float y) { return orderOfPlace({x, y}, KMZ_POSZSCALEYDEFAULT); }

void KMBaseObject::SetBaseDeep(int deep) {
    m_iBaseDeep = deep;
    updateOrder();
}

void KMBaseObject::updateOrder() {
    // Comes before the check below, so that a shadow follows its owner even when it keeps its own
    // order.
    if (isShadow()) setPosition(bindOwner_->position());
    if (!m_position2DZ) return;
    setOrder(m_iBaseDeep + m_iDeepOffset + orderOfPlace(position(), m_posZScaleY));
}

bool KMBaseObject::isDrawnInThisScene() const {
    if (!isShadow()) return m_ulDrawSceneType & SceneManager::currentDrawScene();
    const KMBaseObject& owner = *bindOwner_;
    return owner.parent() == parent() && owner.isVisible() && owner.isDrawnInThisScene() && !owner.drawsOwnShadow();
}

bool KMBaseObject::IsPointOnObject(Vec2 point, int mode) const {
    if (mode != EClkCheck_SkipRegMsg && !(m_ulNotifyObjMsg & kTouchKinds)) return false;
    // A hidden or destroyed owner anywhere up the chain makes a bound object untouchable too.
    for (const KMBaseObject* object = this; object; object = object->bindOwner_) {
        if (object->destroyed_ || !object->isVisible() || !object->isDrawnInThisScene()) return false;
    }
    return isBodyAt(isOnMap() ? DRObjectManager::getInstance().toWorld(point) : point);
}

bool KMBaseObject::isBehindSomething() const {
    if (m_bNoMaskDraw || isShadow() || !sceneFlags.dimsOnSeeThrough) return false;
    // A bound object is carried at an offset from its owner, so the owner's cell decides.
    const KMBaseObject& standing = bindOwner_ ? *bindOwner_ : *this;
    const BlockGrid& cells = SceneManager::map().seeThrough;
    const Cell cell = cellAt(standing.position());
    return !standing.m_bNoMaskDraw && cells.contains(cell) && cells.isBlocked(cell) && standing.isOnMap();
}

// Without a body it may carry anything, of any size.
bool KMBaseObject::isOutside(const Rect& view, const Transform& parentToWindow) const {
    const Rect bounds = bodyBounds();
    if (bounds.empty()) return false;
    // The room is added after the figure's scale, since names keep their size.
    const Rect own = figure_->toParent().apply(bounds).grown(kRoomForNames);
    return !(parentToWindow * toParent()).apply(own).intersects(view);
}

void KMBaseObject::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    if (!isVisible() || !isDrawnInThisScene() || isOutside(renderer.visibleRect(), parentToWindow)) return;
    // Set anew at each drawing, so the body brightens once it leaves the cell. Only this node is
    // dimmed, so names and effects beside it stay clear.
    bodyHolder_->setOpacity(isBehindSomething() ? kDimmedOpacity : 255);
    Node::visit(renderer, parentToWindow, tint);
}

}  // namespace vuro
