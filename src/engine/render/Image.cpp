#include "engine/render/Image.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <climits>
#include <cstring>

#include "engine/io/Files.h"

namespace vuro {

static_assert(sizeof(Color) == 4);

Image::Image(int width, int height, Color fill)
    : width(width), height(height), pixels(size_t(width) * size_t(height), fill) {}

std::optional<Image> Image::decode(std::string_view bytes) {
    // Photos come from other players: the decoder's rarely used formats stay out of their reach.
    if (bytes.size() > INT_MAX || !(bytes.starts_with("\x89PNG") || bytes.starts_with("\xFF\xD8"))) return {};
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(data, int(bytes.size()), &width, &height, &channels)) return {};
    if (width > kMaxSide || height > kMaxSide) return {};

    stbi_uc* decoded = stbi_load_from_memory(data, int(bytes.size()), &width, &height, &channels, 4);
    if (!decoded) return {};
    Image image;
    image.width = width;
    image.height = height;
    const auto* first = reinterpret_cast<const Color*>(decoded);
    image.pixels.assign(first, first + size_t(width) * size_t(height));
    stbi_image_free(decoded);
    return image;
}

std::optional<Image> Image::load(std::string_view path) {
    const auto bytes = Files::read(path);
    return bytes ? decode(*bytes) : std::nullopt;
}

std::string Image::toPng() const {
    std::string bytes;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), size_t(size));
    };
    if (!empty()) stbi_write_png_to_func(append, &bytes, width, height, 4, pixels.data(), width * 4);
    return bytes;
}

bool Image::savePng(const std::string& placeOnDisk) const {
    const std::string bytes = toPng();
    return !bytes.empty() && Files::write(placeOnDisk, bytes);
}

}  // namespace vuro
