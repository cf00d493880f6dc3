/*
 * Holds the loaded map and the view onto it, as the parent node of the map layer and the object
 * layer. Both loaders end in showMap, which swaps the map, places the view and creates the map's
 * animations. The view setters change the point looked at or its offset, and placeView then fits
 * the view into the map, moves the node and raises MapPosChanged if the view differs. The
 * controlled and watched objects are held weakly and read as null once destroyed.
 */
#include "engine/world/SceneManager.h"

#include <utility>

#include "engine/Director.h"
#include "engine/anim/KMAnimation.h"
#include "engine/map/DRMapManager.h"
#include "engine/world/DRObjectManager.h"

namespace vuro {

namespace {

std::optional<MapFile> readOrReport(std::string_view path) {
    auto map = MapFile::read(path);
    if (!map) reportError("loading a map", std::string(path) + " is missing or damaged");
    return map;
}

// Along one axis.
float keptInside(float center, float view, float map) {
    // Without a map there is nothing to keep inside. For a map of 1000 and a view of 600 the
    // centre stays between 300 and 700; a map of 400 is centred at 200. The smaller map is handled
    // first because clamp needs its lower bound not to exceed the upper one.
    if (map <= 0) return center;
    return map <= view ? map / 2 : std::clamp(center, view / 2, map - view / 2);
}

KMBaseObject* living(const Weak<KMBaseObject>& object) {
    return object && !object->isDestroyed() ? object.get() : nullptr;
}

int64_t idOf(const KMBaseObject* object) { return object ? object->m_ullOid : 0; }

}  // namespace

SceneManager& SceneManager::getInstance() {
    // The reference is never deleted, so the scene is not torn down with the other statics at
    // exit.
    static const auto* const instance = new Ref<SceneManager>(make<SceneManager>());
    return **instance;
}

SceneManager::SceneManager() : map_(std::make_shared<MapFile>()) {
    const std::pair<Node*, int> layers[] = {{&DRMapManager::getInstance(), KMZ_MAP_ZORDER},
                                            {&DRObjectManager::getInstance(), KMZ_OBJECT_DEFZORDER}};
    for (const auto& [layer, order] : layers)
        add(layer->shared_from_this(), order)->setDepth(static_cast<float>(order));
    setUpdating(true);
}

bool SceneManager::loadMap(std::string_view path, int cellX, int cellY) {
    auto file = readOrReport(path);
    if (file) showMap(std::move(*file), {cellX, cellY});
    return file.has_value();
}

bool SceneManager::loadFitMap(std::string_view path, int cellX, int cellY, int width, int height) {
    auto file = readOrReport(path);
    if (!file) return false;
    const BlockGrid walls(width / kCellPixels, height / kCellPixels, BlockGrid::kWall);
    // If either side has no cells, the file keeps its own blocks and size. Otherwise the size is
    // taken from the grid, so that the two agree.
    if (walls.width() > 0 && walls.height() > 0) {
        file->blocks = walls;
        file->size = Size(walls.width(), walls.height()) * kCellPixels;
    }
    showMap(std::move(*file), {cellX, cellY});
    return true;
}

void SceneManager::showMap(MapFile file, Cell view) {
    // The list is emptied before anything is destroyed, so the loop does not depend on animations_
    // if that is changed meanwhile.
    for (const auto& animation : std::exchange(animations_, {})) {
        if (animation) animation->destroy();
    }
    // Has to come before SetViewPos, which fits the view to the size of map_.
    map_ = std::make_shared<MapFile>(std::move(file));
    DRMapManager::getInstance().show(map_);
    // Forgets the last view told, so that the new map raises MapPosChanged even if its view lands
    // on the same rectangle.
    toldView_ = {};
    SetViewPos(centerOf(view));
    createAnimations();
}

void SceneManager::createAnimations() {
    // The extra reference keeps this list alive while it is being walked, even if a handler
    // replaces map_.
    for (const auto shown = map_; const MapAnimation& animation : shown->animations) {
        if (shown != map_) return;  // a handler has loaded another
        const auto object = KMBaseObject::create();
        object->m_iObjType = EObjectType_MapAnimation;
        object->m_iLoadAniType = ELoadAni_Async;
        object->m_ulDrawSceneType = kDrawOnMap | kDrawInCutScene;
        object->m_bNoMaskDraw = true;
        object->SetBaseDeep(animation.baseDeep);
        object->SetPixelPos(animation.position);
        object->SetAnimationInfo(animation.path);
        // Listed before the event, so that a handler loading another map has this animation
        // destroyed too.
        animations_.emplace_back(object);
        handlers<SceneEvent::AfterCreateMapAni>().raise({*object, animation});
    }
}

bool SceneManager::IsBlock(int cellX, int cellY, uint8_t mask) { return map().blocks.isBlocked({cellX, cellY}, mask); }

// Clears every block bit of the cell, in memory only: loading a map brings its own blocks.
void SceneManager::DelBlock(int cellX, int cellY) { getInstance().map_->blocks.set({cellX, cellY}, 0); }

void SceneManager::SetShowBlock(int mode) { DRMapManager::getInstance().setShowBlock(mode); }

void SceneManager::ClearMapObjectByType(int types) {
    for (KMBaseObject* object : DRObjectManager::getInstance().getAllBaseObjectList()) {
        if (types == -1 || object->m_iObjType & types) object->destroy();
    }
}

void SceneManager::setSaveResRef(std::string_view path) { AnimationCache::keep(path); }

void SceneManager::CheckSaveRes(int keep) {
    if (keep == 0) AnimationCache::forgetKept();
}

void SceneManager::SetControlObject(int64_t oid) { controlled_ = KMBaseObject::getObject(oid); }

void SceneManager::SetBindViewObject(int64_t oid) {
    watched_ = KMBaseObject::getObject(oid);
    updateView();
}

KMBaseObject* SceneManager::GetControlObject() const { return living(controlled_); }

KMBaseObject* SceneManager::GetBindViewObject() const { return living(watched_); }

int64_t SceneManager::GetControlObjectId() { return idOf(getInstance().GetControlObject()); }

int64_t SceneManager::GetBindViewObjectId() { return idOf(getInstance().GetBindViewObject()); }

void SceneManager::SetViewPos(Vec2 mapPixel) {
    // A point that is not finite is ignored. While an object is watched, the next updateView puts
    // its position here instead.
    if (std::isfinite(mapPixel.x + mapPixel.y)) lookedAt_ = mapPixel;
    placeView();
}

void SceneManager::setViewCenterOffset(Vec2 offset) {
    centerOffset_ = offset;
    placeView();
}

void SceneManager::updateView() {
    // With nobody watched, the view stays at the last point looked at.
    if (const KMBaseObject* watched = GetBindViewObject()) lookedAt_ = watched->position();
    placeView();
}

void SceneManager::placeView() {
    const float zoom = getScale();
    // A zoom of 0 or NaN would spoil the division below, so the view stays as it is.
    if (!(zoom > 0)) return;
    const Size view = Director::windowSize() * (1 / zoom);
    const Vec2 wanted = lookedAt_ + centerOffset_;
    const Vec2 center{keptInside(wanted.x, view.width, map_->size.width),
                      keptInside(wanted.y, view.height, map_->size.height)};
    // With a window 800 wide and a zoom of 2, the view spans 400 map pixels. A centre at 500 gives
    // (200 - 500) * 2 = -600, which puts map pixel 500 in the middle of the window.
    setPosition((view.center() - center) * zoom);
    // toldView_ is replaced before the handlers run, so one that places the same view again causes
    // no second event.
    if (std::exchange(toldView_, viewRect()) != viewRect()) handlers<SceneEvent::MapPosChanged>().raise({});
}

// Undoes the node's own shift and zoom. It relies on the parent standing at the window's origin.
Rect SceneManager::viewRect() const { return toParent().inverse().apply(Rect({}, Director::windowSize())); }

Vec2 SceneManager::GetLastViewPos() const { return viewRect().center(); }

void SceneManager::update(double) { updateView(); }

void SceneManager::SetInFight(bool inFight) {
    sceneFlags.inFight = inFight;
    // Touches are dropped only on entering a fight, not on leaving it.
    if (inFight) getInstance().dropTouches();
}

int SceneManager::currentDrawScene() {
    const SceneManager& scene = getInstance();
    // A fight outranks the scene type, and a type of 0 means the plain map.
    return IsInFight() ? kDrawInFight : scene.m_ulSceneType != 0 ? scene.m_ulSceneType : kDrawOnMap;
}

// A zoom by an action may have come after this frame's update.
void SceneManager::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    // Only drawing stops in a fight; update() has no such test and goes on placing the view.
    if (IsInFight()) return;
    placeView();
    Node::visit(renderer, parentToWindow, tint);
}

}  // namespace vuro
