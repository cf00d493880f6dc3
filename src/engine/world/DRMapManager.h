#pragma once

#include <memory>

#include "engine/scene/Node.h"

namespace vuro {

struct MapFile;

// The ground: the scene's lowest child, in map pixels.
class DRMapManager final : public Node {
public:
    static DRMapManager& getInstance();

    // By the scene, at each load. The blocks of `map` change while it is shown (mazes).
    void show(std::shared_ptr<const MapFile> map);
    void setShowBlock(int mode) { showBlock_ = mode; }  // 1: blocked cells are drawn as walls

private:
    std::shared_ptr<const MapFile> map_;
    int showBlock_ = 0;
};

}  // namespace vuro
