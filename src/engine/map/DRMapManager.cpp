/*
 * Swaps the shown map: the ground tiles become a child of this node, while the standing props go
 * to DRObjectManager and are only held weakly here. That is why show() has to remove the old props
 * one by one.
 */
#include "engine/map/DRMapManager.h"

#include <utility>

#include "engine/map/GroundTiles.h"
#include "engine/map/MazeWalls.h"
#include "engine/map/PropPicture.h"
#include "engine/world/DRObjectManager.h"

namespace vuro {

DRMapManager& DRMapManager::getInstance() {
    // Never deleted, so no destructor runs for it at exit.
    static const auto* const instance = new Ref<DRMapManager>(make<DRMapManager>());
    return **instance;
}

void DRMapManager::show(std::shared_ptr<const MapFile> map) {
    map_ = std::move(map);
    setSize(map_->size);
    if (tiles_) tiles_->remove();
    tiles_ = add(make<GroundTiles>(map_->ground, map_->size), kTilesOrder);
    for (const Weak<>& prop : std::exchange(props_, {})) {
        if (prop) prop->remove();
    }
    for (const MapProp& prop : map_->props) {
        if (prop.flat) continue;
        const int order = KMZ_OBJECT_DEFZORDER + KMBaseObject::convertPosXYToZ(prop.foot.x, prop.sortY);
        props_.emplace_back(DRObjectManager::getInstance().add(make<PropPicture>(prop), order));
    }
    // Comes last, to take away walls left from the previous map.
    setShowBlock(0);
}

void DRMapManager::setShowBlock(int mode) {
    // Without a map there is nothing to build walls from, so the mode is ignored.
    const bool showsWalls = mode == 1 && map_;
    if (walls_) walls_->remove();
    if (showsWalls) walls_ = add(make<MazeWalls>(map_), kWallsOrder);
    for (const Weak<>& prop : props_) {
        if (prop) prop->setVisible(!showsWalls);
    }
}

}  // namespace vuro
