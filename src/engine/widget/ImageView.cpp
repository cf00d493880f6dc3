/*
 * Shows one sprite frame, stretched or cut into nine slices, at the size of the picture or at a
 * fixed one. The loading methods go through setFrame, which adopts the picture's size unless
 * setSize has fixed another.
 */
#include "engine/widget/ImageView.h"

#include "engine/render/TextureCache.h"
#include "engine/sprite/NineSlice.h"

namespace vuro {

ImageView::ImageView(std::string_view path) {
    setAnchor({0.5, 0.5});
    if (!path.empty()) loadOrStandIn(path);
}

Ref<Node> ImageView::cloneSelf() const { return make<ImageView>(*this); }

bool ImageView::load(std::string_view path) {
    auto frame = SpriteFrameCache::load(path);
    if (!frame) return false;
    // The path may be a view of path_ itself, which setFrame clears, so it is copied first and
    // stored only afterwards.
    std::string name(path);
    setFrame(std::move(*frame));
    path_ = std::move(name);
    return true;
}

void ImageView::loadOrStandIn(std::string_view path) {
    if (load(path)) return;
    std::string name(path);
    setFrame(TextureCache::loadOrStandIn(name));
    path_ = std::move(name);
}

void ImageView::setFrame(SpriteFrame frame) {
    frame_ = std::move(frame);
    path_.clear();
    if (!sized_) usePictureSize();
}

void ImageView::setSize(Size size) {
    Widget::setSize(size);
    sized_ = true;
}

void ImageView::usePictureSize() {
    // Goes past the class's own setSize, which would mark the size as fixed.
    Widget::setSize(pictureSize());
    sized_ = false;
}

// A part of a sheet can't be sliced, and is stretched whole.
void ImageView::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!frame_.texture || width() <= 0 || height() <= 0) return;
    if (!caps_ || frame_.rect != frame_.texture->bounds()) return frame_.draw(renderer, size(), toWindow, tint);
    renderer.drawSlices(*frame_.texture, nineSliceGrid(pictureSize(), *caps_, size()), toWindow, tint);
}

}  // namespace vuro
