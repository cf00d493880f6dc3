#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace vuro {

// The darkness of the shown map, with a light around the node's position. The picture's opacity says how dark it is
// there; its edge goes on to the edge of the view.
class KMMapMaskSprite final : public Node {
public:
    static Ref<KMMapMaskSprite> createWithTextureFile(std::string_view path);  // null without the picture
    explicit KMMapMaskSprite(TexturePtr texture) : texture_(std::move(texture)) {}

private:
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

    TexturePtr texture_;
};

}  // namespace vuro
