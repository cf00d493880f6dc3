/*
 * Fills the node's box with one colour, under the tint that visit() works out.
 */
#include "engine/sprite/ColorLayer.h"

#include "engine/render/Renderer.h"

namespace vuro {

ColorLayer::ColorLayer(Color color, Size size) : Node(size) { setColor(color); }

void ColorLayer::setColor(Color color) {
    // Kept opaque: the alpha lives in the opacity and reaches draw() through the tint.
    color_ = color.withAlpha(255);
    setOpacity(color.a);
}

Ref<Node> ColorLayer::cloneSelf() const { return make<ColorLayer>(*this); }

void ColorLayer::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    renderer.fillRect({Vec2(), size()}, toWindow, tinted(color_, tint));
}

}  // namespace vuro
