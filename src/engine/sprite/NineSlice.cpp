/*
 * Stretches a picture over a box in nine cells, with the caps at their own size as long as the box
 * has room for them. The grid pairs cuts in the box with cuts in the picture and is worked out
 * anew at each drawing, so a new size needs no further call.
 */
#include "engine/sprite/NineSlice.h"

#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

std::array<float, 4> cuts(float firstCap, float lastCap, float length) {
    length = std::max(length, 0.f);
    // Caps of 30 and 10 in a length of 20 shrink by half, which puts the cuts at 0, 15, 15 and 20.
    const float shrink = firstCap + lastCap > length ? length / (firstCap + lastCap) : 1;
    return {0, firstCap * shrink, length - lastCap * shrink, length};
}

}  // namespace

SliceGrid nineSliceGrid(Size picture, const Rect& caps, Size box) {
    const auto [width, height] = picture;
    Rect middle = caps.intersection({Vec2(), picture});
    if (middle.empty()) {
        // Caps that leave no middle inside the picture give way to thirds: a width of 100 is cut
        // at 33 and 67.
        const Vec2 third(std::floor(width / 3), std::floor(height / 3));
        middle = {third, Size(width - 2 * third.x, height - 2 * third.y)};
    }
    // Rows count up from the box's lower edge but down from the picture's upper edge, so the box's
    // 0 pairs with the picture's full height.
    return {cuts(middle.x, width - middle.right(), box.width),
            cuts(height - middle.top(), middle.y, box.height),
            {0, middle.x, middle.right(), width},
            {height, middle.top(), middle.y, 0}};
}

NineSlice::NineSlice() { setAnchor({0.5, 0.5}); }

NineSlice::NineSlice(std::string_view path, const Rect& caps)
    : NineSlice(path.empty() ? nullptr : TextureCache::loadOrStandIn(path), caps) {}

NineSlice::NineSlice(TexturePtr texture, const Rect& caps) : NineSlice() {
    caps_ = caps;
    setTexture(std::move(texture));
}

bool NineSlice::setImage(std::string_view path) {
    const TexturePtr texture = TextureCache::load(path);
    if (texture) setTexture(texture);
    return texture != nullptr;
}

void NineSlice::setTexture(TexturePtr texture) {
    texture_ = std::move(texture);
    standIn_ = TextureCache::isStandIn(texture_);
    // Only a box without a size takes the picture's; otherwise a new picture is fitted to the box
    // as it is.
    if (size() == Size()) setSize(pictureSize());
}

Ref<Node> NineSlice::cloneSelf() const { return make<NineSlice>(*this); }

void NineSlice::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!texture_) return;
    // A stand-in stretches beside its label, which stays readable.
    const Size picture = pictureSize();
    // With a picture 64 wide, only the column from 61 to 62 stretches.
    const Rect caps = standIn_ ? Rect(picture.width - 3, picture.height - 3, 1, 1) : caps_;
    renderer.drawSlices(*texture_, nineSliceGrid(picture, caps, size()), toWindow, tint);
}

}  // namespace vuro
