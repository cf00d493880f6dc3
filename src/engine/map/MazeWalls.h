#pragma once

#include "engine/map/MapFile.h"
#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace vuro {

// Shows the blocked cells of a map as walls, as they are at each frame.
class MazeWalls final : public Node {
public:
    explicit MazeWalls(std::shared_ptr<const MapFile> map) : map_(std::move(map)) {}

private:
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

    std::shared_ptr<const MapFile> map_;
    TexturePtr texture_;
};

}  // namespace vuro
