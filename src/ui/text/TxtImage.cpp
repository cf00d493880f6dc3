#include "ui/text/TxtImage.h"

#include "engine/sprite/Sprite.h"

namespace vuro {
namespace {

const std::string basePath = "godui/base/digits";

}  // namespace

Ref<TxtImage> TxtImage::createMS(std::string_view text, std::string_view folder, float spacing, int align) {
    auto image = make<TxtImage>();
    image->setPassesColorDown(true);
    image->reSetTxtImg(text, folder, spacing, align);
    return image;
}

void TxtImage::reSetTxtImg(std::string_view text, std::string_view folder, float spacing, int align) {
    txt = text;
    folder_ = folder;
    space_ = spacing;
    leftCenterRight_ = align;
    setTxtImg(txt);
}

void TxtImage::setTxtImg(std::string_view text) {
    clearImg();
    imgSize_ = {};
    for (const char character : text) {
        const auto frame = SpriteFrameCache::load(basePath + '/' + folder_ + '/' + character + ".png");
        if (!frame) continue;
        Sprite* glyph = add(make<Sprite>(*frame));
        glyph->setAnchor({0, 0.5});
        glyph->setX(imgSize_.width);
        imgSize_ = {imgSize_.width + glyph->width() + space_, std::max(imgSize_.height, glyph->height())};
    }
    const float shift = leftCenterRight_ == Left ? 0 : leftCenterRight_ == Centre ? imgSize_.width / 2 : imgSize_.width;
    for (Node* glyph : children()) glyph->setX(glyph->position().x - shift);
}

}  // namespace vuro
