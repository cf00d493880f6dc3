#include "engine/render/Texture.h"

#include "engine/render/Atlas.h"

namespace vuro {

Texture::Texture(Image image) { replace(std::move(image)); }

Texture::Texture(Size size, std::unique_ptr<TextureSlot> drawnInto) : size_(size), slot_(std::move(drawnInto)) {}

Texture::~Texture() {
    if (slot_) Atlas::release(*slot_);
}

void Texture::replace(Image image) {
    if (slot_) Atlas::release(*slot_);
    slot_.reset();
    size_ = Size(image.width, image.height);
    waiting_ = image.empty() ? Image(1, 1) : std::move(image);
    opaque_ = true;
    for (Color *pixel = waiting_.pixels.data(), *end = pixel + waiting_.pixels.size(); pixel != end; ++pixel) {
        if (pixel->a == 255) continue;
        opaque_ = false;
        pixel->r = uint8_t((pixel->r * pixel->a + 127) / 255);
        pixel->g = uint8_t((pixel->g * pixel->a + 127) / 255);
        pixel->b = uint8_t((pixel->b * pixel->a + 127) / 255);
    }
}

const TextureSlot& Texture::slot() const {
    if (!slot_) {
        slot_ = Atlas::upload(waiting_);
        waiting_ = {};
    }
    return *slot_;
}

}  // namespace vuro
