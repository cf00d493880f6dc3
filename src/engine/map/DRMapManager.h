#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"

namespace vuro {

struct MapFile;

// The ground: the scene's lowest child, in map pixels.
class DRMapManager final : public Node {
public:
    static constexpr int kTilesOrder = 100, kWallsOrder = 155;  // among its children

    static DRMapManager& getInstance();

    // By the scene, at each load; puts the props into the object layer.
    // The blocks of `map` change while it is shown (mazes).
    void show(std::shared_ptr<const MapFile> map);
    void setShowBlock(int mode);  // 1: blocked cells are drawn as walls, in place of the props

    int m_iReleaseTileLen = 99;  // tiles are dropped this many tiles beyond those that are loaded ahead

private:
    std::shared_ptr<const MapFile> map_;
    Weak<> tiles_, walls_;
    std::vector<Weak<>> props_;
};

}  // namespace vuro
