#include "engine/world/DRMapManager.h"

#include "engine/world/MapFile.h"

namespace vuro {

DRMapManager& DRMapManager::getInstance() {
    static const auto* const instance = new Ref<DRMapManager>(make<DRMapManager>());
    return **instance;
}

void DRMapManager::show(std::shared_ptr<const MapFile> map) {
    map_ = std::move(map);
    showBlock_ = 0;
    setSize(map_->size);
}

}  // namespace vuro
