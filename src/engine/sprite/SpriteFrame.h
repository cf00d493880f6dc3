#pragma once

#include <optional>
#include <string_view>

#include "engine/render/Renderer.h"

namespace vuro {

// A picture inside a texture. A sheet may have cut off its clear margins and turned it.
struct SpriteFrame {
    TexturePtr texture;
    Rect rect;             // pixels from the texture's upper left; the size is that before turning
    bool rotated = false;  // lies in the texture turned clockwise by a quarter
    Size size;             // with the margins
    Vec2 margin;           // left and below

    SpriteFrame() = default;
    SpriteFrame(TexturePtr texture);  // all of it
    SpriteFrame(TexturePtr texture, const Rect& rect);

    // Stretched over the box from (0, 0) to `box`.
    void draw(Renderer& renderer, Size box, const Transform& toWindow, Color tint, Blend blend = Blend::Normal) const;
};

namespace SpriteFrameCache {

// A .plist sheet beside its picture. False when either is missing or damaged; a loaded sheet is not read again.
bool addSheet(std::string_view path);
void add(std::string_view name, SpriteFrame frame);  // replaces a frame of that name
std::optional<SpriteFrame> find(std::string_view name);

// The frame of that name, or else the image of that path.
std::optional<SpriteFrame> load(std::string_view nameOrPath);

void removeUnused();  // the frames whose texture nothing shows
void removeAll();

}  // namespace SpriteFrameCache

}  // namespace vuro
