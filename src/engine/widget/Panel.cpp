/*
 * Fills its box with a colour and can carry a sliced background picture, an inner child kept at
 * the panel's size. draw paints only the colour; the picture draws itself.
 */
#include "engine/widget/Panel.h"

#include <utility>

#include "engine/render/Renderer.h"
#include "engine/widget/ImageView.h"

namespace vuro {

namespace {
constexpr int kBehindAll = -1'000'000;
}

Panel::Panel(Size size, Color color) : color_(color) { Node::setSize(size); }

Panel::Panel(const Panel& other) : Widget(other), color_(other.color_) {
    if (other.background_) background_ = addInner(other.background_->cloneAs<ImageView>(), kBehindAll);
}

Ref<Node> Panel::cloneSelf() const { return make<Panel>(*this); }

void Panel::setBackground(std::string_view path) {
    // The pointer is cleared before the old picture is removed, so an empty path leaves none
    // dangling.
    if (background_) std::exchange(background_, nullptr)->remove();
    if (path.empty()) return;
    background_ = addInner(make<ImageView>(path), kBehindAll);
    background_->setSliced(true);
    background_->setAnchor({});
    background_->setSize(size());
}

void Panel::setSize(Size size) {
    Widget::setSize(size);
    if (background_) background_->setSize(size);
}

void Panel::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (color_.a == 0) return;
    // Multiplies channels as fractions of 255: 200 under a tint of 128 gives 100. The product is
    // computed as int, so it can't overflow a byte.
    const auto mix = [](uint8_t a, uint8_t b) { return static_cast<uint8_t>(a * b / 255); };
    renderer.fillRect({{}, size()}, toWindow,
                      {mix(color_.r, tint.r), mix(color_.g, tint.g), mix(color_.b, tint.b), mix(color_.a, tint.a)});
}

}  // namespace vuro
