#include "engine/render/Jpeg.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <climits>

namespace vuro::Jpeg {

namespace {

constexpr std::string_view kStart = "\xFF\xD8";
constexpr std::string_view kExifMark{"Exif\0\0", 6};
constexpr size_t kHeadBytes = 64 * 1024, kEntryBytes = 12;
constexpr size_t kOrientationTag = 0x112;

// Exif's numbers: 1 is upright, 2 to 4 are mirrored or upside down, 5 to 8 lie on their side.
size_t orientationOf(std::string_view bytes) {
    const size_t mark = bytes.starts_with(kStart) ? bytes.substr(0, kHeadBytes).find(kExifMark) : bytes.npos;
    if (mark == bytes.npos) return 1;
    const std::string_view tiff = bytes.substr(mark + kExifMark.size());
    const auto number = [tiff](size_t at, size_t length) {
        size_t value = 0;
        for (size_t i = 0; i < length && at + length <= tiff.size(); ++i)
            value = value << 8 | static_cast<uint8_t>(tiff[at + (tiff.starts_with("II") ? length - 1 - i : i)]);
        return value;
    };
    const size_t directory = number(4, 4);
    for (size_t i = 0, count = number(directory, 2); i < count; ++i) {
        const size_t entry = directory + 2 + i * kEntryBytes;
        if (number(entry, 2) == kOrientationTag) return number(entry + 8, 2);
    }
    return 1;
}

}  // namespace

std::string encode(const Image& image, int quality) {
    std::string bytes;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), static_cast<size_t>(size));
    };
    const bool done =
        stbi_write_jpg_to_func(append, &bytes, image.width, image.height, 4, image.pixels.data(), quality);
    return done ? bytes : "";
}

std::optional<Size> sizeOf(std::string_view bytes) {
    if (bytes.size() > INT_MAX || !bytes.starts_with(kStart)) return {};
    int width = 0, height = 0, channels = 0;
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    if (!stbi_info_from_memory(data, static_cast<int>(bytes.size()), &width, &height, &channels)) return {};
    return Size(width, height);
}

Image upright(const Image& decoded, std::string_view bytes) {
    const size_t orientation = orientationOf(bytes);
    if (orientation < 2 || orientation > 8) return decoded;
    const bool onItsSide = orientation >= 5;
    const bool flipX = orientation == 2 || orientation == 3 || orientation == 7 || orientation == 8;
    const bool flipY = orientation == 3 || orientation == 4 || orientation == 6 || orientation == 7;
    Image turned = onItsSide ? Image(decoded.height, decoded.width) : Image(decoded.width, decoded.height);
    for (int y = 0; y < decoded.height; ++y) {
        for (int x = 0; x < decoded.width; ++x) {
            (onItsSide ? turned.at(y, x) : turned.at(x, y)) =
                decoded.at(flipX ? decoded.width - 1 - x : x, flipY ? decoded.height - 1 - y : y);
        }
    }
    return turned;
}

}  // namespace vuro::Jpeg
