#pragma once

#include "engine/map/MapFile.h"
#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace vuro {

// An upright prop among the objects of the map. It has the ground's colour mode, and turns half clear while it hides
// the controlled object.
class PropPicture final : public Node {
public:
    explicit PropPicture(const MapProp& prop);

private:
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;
    float hidingOfPlayer(const Rect& box) const;  // 0 to 1

    std::string path_;
    TexturePtr texture_;  // from the first drawing on
};

}  // namespace vuro
