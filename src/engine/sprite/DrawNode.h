#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace vuro {

// Shapes in the node's own coordinates, kept until clear().
class DrawNode : public Node {
public:
    // The polygon is convex. The border's middle runs along its edge.
    void drawPolygon(const std::vector<Vec2>& corners, Color fill, float borderWidth = 0, Color border = kTransparent);
    void drawRect(const Rect& rect, Color fill, float borderWidth = 0, Color border = kTransparent);
    void clear() { vertices_.clear(); }

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    void addFan(const std::vector<Vec2>& corners, Color color);

    std::vector<Vertex> vertices_;
};

}  // namespace vuro
