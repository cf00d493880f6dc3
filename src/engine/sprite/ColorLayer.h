#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// A box of one colour, anchored at its lower left. The colour's alpha is the node's opacity, so it can be faded.
class ColorLayer : public Node {
public:
    ColorLayer(Color color, Size size);

    void setColor(Color color);
    Color color() const { return color_.withAlpha(uint8_t(opacity())); }

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    Color color_;
};

}  // namespace vuro
