/*
 * Loads and places images whose file names are a prefix with a number.
 */
#pragma once

#include "engine/widget/ImageView.h"
#include "ui/kit/ScreenHelpers.h"

namespace vuro {

inline std::string numberedImage(std::string_view prefix, int number) { return valueToString(prefix, number, ".png"); }

// With prefix "icon/", number 7 and fallback 1, this tries "icon/7.png" and, if that doesn't load,
// "icon/1.png".
inline void loadNumbered(ImageView& view, std::string_view prefix, int number, int fallback) {
    if (!view.load(numberedImage(prefix, number))) LoadTextureByImageView(&view, numberedImage(prefix, fallback));
}

inline ImageView* addImage(Node& parent, std::string_view path, Vec2 position, int order = 0, std::string name = {}) {
    ImageView* image = parent.add(make<ImageView>(path), order, std::move(name));
    image->setPosition(position);
    return image;
}

}  // namespace vuro
