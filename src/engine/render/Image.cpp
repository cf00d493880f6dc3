#include "engine/render/Image.h"

#include <malloc.h>
#include <stb_image.h>
#include <zlib.h>

#include <climits>
#include <cstring>

#include "engine/io/Files.h"
#include "engine/render/Bombs.h"

namespace vuro {

static_assert(sizeof(Color) == 4);

namespace {

// A picture takes megabytes for a moment. By default each one's go back to the system at once, and fetching them anew
// takes several times as long as the decoding.
void keepFreedMemory() {
#ifdef __GLIBC__
    constexpr int kMegabyte = 1 << 20;
    [[maybe_unused]] static const bool done =
        mallopt(M_MMAP_THRESHOLD, 8 * kMegabyte) && mallopt(M_TRIM_THRESHOLD, 32 * kMegabyte);
#endif
}

const Bytef* bytesOf(std::string_view text) { return reinterpret_cast<const Bytef*>(text.data()); }

std::string bigEndian(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

std::string chunk(const char* kind, const std::string& content) {
    const std::string body = kind + content;
    return bigEndian(content.size()) + body + bigEndian(crc32_z(0, bytesOf(body), body.size()));
}

}  // namespace

Image::Image(int width, int height, Color fill)
    : width(width), height(height), pixels(size_t(width) * size_t(height), fill) {}

std::optional<Size> Image::sizeOf(std::string_view bytes) {
    // Photos come from other players: the decoder's rarely used formats stay out of their reach.
    if (bytes.size() > INT_MAX || !(bytes.starts_with("\x89PNG") || bytes.starts_with("\xFF\xD8"))) return {};
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(bytesOf(bytes), int(bytes.size()), &width, &height, &channels)) return {};
    if (width > kMaxSide || height > kMaxSide) return {};
    return Size(width, height);
}

std::optional<Image> Image::decode(std::string_view bytes) {
    if (!sizeOf(bytes) || isJpegBomb(bytes)) return {};
    keepFreedMemory();
    int width = 0, height = 0, channels = 0;
    stbi_uc* decoded = stbi_load_from_memory(bytesOf(bytes), int(bytes.size()), &width, &height, &channels, 4);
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

// Written for speed, not for size: a screenshot holds up the frame.
std::string Image::toPng() const {
    if (empty()) return {};
    const size_t rowBytes = size_t(width) * sizeof(Color);
    std::string rows;
    rows.reserve((rowBytes + 1) * size_t(height));
    for (size_t row = 0; row < size_t(height); ++row)
        rows.append(1, '\0').append(reinterpret_cast<const char*>(pixels.data()) + row * rowBytes, rowBytes);

    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, bytesOf(rows), rows.size(), Z_BEST_SPEED) != Z_OK)
        return {};
    packed.resize(size);

    const std::string eightBitsRgba("\x08\x06\0\0\0", 5);
    return "\x89PNG\r\n\x1A\n" + chunk("IHDR", bigEndian(width) + bigEndian(height) + eightBitsRgba) +
           chunk("IDAT", packed) + chunk("IEND", "");
}

bool Image::savePng(const std::string& placeOnDisk) const {
    const std::string bytes = toPng();
    return !bytes.empty() && Files::write(placeOnDisk, bytes);
}

}  // namespace vuro
