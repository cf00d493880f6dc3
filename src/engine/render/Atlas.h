#pragma once

#include <memory>

#include "base/Geometry.h"
#include "engine/render/Image.h"

namespace vuro {

// A picture's place in an OpenGL texture, premultiplied: the point p pixels from its upper left has the texture
// coordinates origin + p * step.
struct TextureSlot {
    unsigned name = 0;
    Vec2 origin, step;
    Rect inPage;                  // empty when the OpenGL texture is its own
    bool hasPlainMiddle = false;  // the middle third, both ways, is of one solid colour

    Vec2 coordinates(Vec2 texel) const { return {origin.x + texel.x * step.x, origin.y + texel.y * step.y}; }
};

// Small pictures and glyphs share pages, so that a scene is few batches.
namespace Atlas {

// Not a power of two: such rows would all fall on the same few cache lines of a software rasterizer.
inline constexpr int kPageSide = 2000;

std::unique_ptr<TextureSlot> upload(const Image& premultiplied);

// A batch that waits may still show a released slot: its room is free only after collect().
void release(const TextureSlot& slot);
void collect();

int pageCount();

}  // namespace Atlas

}  // namespace vuro
