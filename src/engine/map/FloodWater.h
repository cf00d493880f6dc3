#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace vuro {

// Clear water over the whole ground of a map. The map's props stand in it.
class FloodWater : public Node {
public:
    explicit FloodWater(Size mapSize) : Node(mapSize) {}

    static bool isShown() { return shown > 0; }

private:
    void onEnterScene() override { ++shown; }
    void onLeaveScene() override { --shown; }
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

    static inline int shown = 0;
    TexturePtr heights_;
};

}  // namespace vuro
