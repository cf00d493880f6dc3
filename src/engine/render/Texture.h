#pragma once

#include <memory>

#include "base/Geometry.h"
#include "engine/render/Image.h"

namespace vuro {

struct TextureSlot;

// A picture that can be drawn; one pixel is one design unit. It reaches the graphics driver when it is first drawn,
// so it may be made on any thread, and without a display.
class Texture {
public:
    explicit Texture(Image image);
    Texture(Size size, std::unique_ptr<TextureSlot> drawnInto);
    ~Texture();

    Size size() const { return size_; }
    Rect bounds() const { return {Vec2(), size_}; }
    bool isOpaque() const { return opaque_; }

    // Whatever shows this texture shows the new picture from now on.
    void replace(Image image);

    // Off: enlarged pixels stay squares.
    void setSmooth(bool smooth) { smooth_ = smooth; }
    bool isSmooth() const { return smooth_; }

    // For the renderer: where the pixels lie. Small pictures share atlas pages.
    const TextureSlot& slot() const;

private:
    Size size_;
    bool opaque_ = false, smooth_ = true;
    mutable Image waiting_;  // premultiplied; emptied by the upload
    mutable std::unique_ptr<TextureSlot> slot_;
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace vuro
