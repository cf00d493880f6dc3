#pragma once

#include "engine/map/MapFile.h"
#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace vuro {

// The picture of a map's ground. Draws the tiles in view, and loads those around it ahead.
class GroundTiles final : public Node {
public:
    GroundTiles(const MapGround& ground, Size mapSize);

private:
    struct Tile {
        std::string path;
        Rect box;
        TexturePtr texture;
        bool requested = false, missing = false;
    };

    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;
    void drawCopy(Renderer& renderer, const Transform& toWindow, Color tint, Rect shown);
    void loadAhead(Tile& tile);

    Size pictureSize_;
    std::vector<Tile> tiles_;
    Tile overview_;
};

}  // namespace vuro
