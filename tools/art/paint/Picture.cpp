/*
 * Keeps a picture in a Cairo image surface, so that Cairo's drawing and direct pixel access share
 * the same memory. The pixels are premultiplied there: decode multiplies the colours by their
 * opacity, and the PNG writer divides it out again. pixels and surface keep Cairo informed about
 * the switch between the two, so after writing pixels surface must be called anew before drawing.
 * Impossible sizes, unreadable input and failed encoding end in a RecipeError.
 */
#include "art/paint/Picture.h"

#include <cairo.h>
#include <stb_image.h>
#include <stb_image_write.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <vector>

#include "art/Job.h"

namespace vuro::art {
namespace {

constexpr int kLongestSide = 8192;

Pixel toPixel(Color color) {
    // Adding 127 rounds to the nearest value: 200 at opacity 128 gives 25727 / 255 = 100.
    const auto covered = [&](int channel) { return uint8_t((channel * color.a + 127) / 255); };
    return {covered(color.b), covered(color.g), covered(color.r), color.a};
}

std::string bigEndian(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

// Expects the four letters of the type in front of the data. The length counts only the data,
// hence the 4 taken off, while the checksum covers both.
std::string pngChunk(const std::string& typeAndData) {
    const auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(typeAndData.data()), typeAndData.size());
    return bigEndian(uint32_t(typeAndData.size() - 4)) + typeAndData + bigEndian(uint32_t(sum));
}

// Each row is a filter byte of 0, then plain colours with their opacity.
std::vector<uint8_t> pngRows(const Picture& picture) {
    // The vector starts out as zeros, so filter bytes and transparent pixels need only be stepped
    // over.
    std::vector<uint8_t> rows(size_t(picture.height()) * (1 + 4 * picture.width()));
    uint8_t* next = rows.data();
    const Pixel* pixel = picture.pixels().data();
    for (int y = 0; y < picture.height(); ++y) {
        ++next;
        for (int x = 0; x < picture.width(); ++x, ++pixel, next += 4) {
            if (pixel->a == 0) continue;
            const auto plain = [&](int channel) {
                // Half the opacity is added for rounding: 64 at opacity 128 becomes 16384 / 128 =
                // 128. The limit catches a colour greater than its opacity.
                return uint8_t(std::min(255, (channel * 255 + pixel->a / 2) / pixel->a));
            };
            std::ranges::copy(std::array{plain(pixel->r), plain(pixel->g), plain(pixel->b), pixel->a}, next);
        }
    }
    return rows;
}

}  // namespace

Picture::Picture(int width, int height, Color color) : width_(width), height_(height) {
    if (std::min(width, height) < 1 || std::max(width, height) > kLongestSide) {
        throw RecipeError(valueToString("a picture can't have the size ", width, " x ", height));
    }
    surface_.reset(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    // Cairo hands out a cleared surface, so a transparent picture needs no filling.
    if (color.a > 0) std::ranges::fill(pixels(), toPixel(color));
}

Picture Picture::decode(std::string_view pngOrJpeg) {
    int width = 0, height = 0;
    // Asking for 4 channels gives RGBA whatever the source holds. The pointer frees the buffer
    // even if the size is refused below.
    const std::unique_ptr<stbi_uc, void (*)(void*)> rgba(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(pngOrJpeg.data()), int(pngOrJpeg.size()), &width,
                              &height, nullptr, 4),
        stbi_image_free);
    if (!rgba) throw RecipeError("not a picture");
    Picture picture(width, height);
    const stbi_uc* next = rgba.get();
    for (Pixel& pixel : picture.pixels()) {
        pixel = toPixel({next[0], next[1], next[2], next[3]});
        next += 4;
    }
    return picture;
}

std::span<Pixel> Picture::pixels() const {
    cairo_surface_flush(surface_.get());
    // One span can cover the whole picture because an ARGB32 row takes exactly four bytes per
    // pixel, without padding.
    return {reinterpret_cast<Pixel*>(cairo_image_surface_get_data(surface_.get())), size_t(width_) * height_};
}

cairo_surface_t* Picture::surface() const {
    // Cairo wants a flush before the surface is marked dirty; the mark makes it drop anything it
    // remembers of the old pixels.
    cairo_surface_flush(surface_.get());
    cairo_surface_mark_dirty(surface_.get());
    return surface_.get();
}

void Picture::draw(const Picture& other, int x, int y, double scale) {
    cairo_t* pen = cairo_create(surface());
    cairo_translate(pen, x, y);
    cairo_scale(pen, scale, scale);
    cairo_set_source_surface(pen, other.surface(), 0, 0);
    cairo_paint(pen);
    cairo_destroy(pen);
}

Box Picture::usedBox() const {
    // These start beyond the opposite sides, so the first used row replaces them; a right of -1 at
    // the end means nothing was found.
    int left = width_, right = -1, top = height_, bottom = -1;
    const Pixel* row = pixels().data();
    for (int y = 0; y < height_; ++y, row += width_) {
        int first = 0, last = width_ - 1;
        while (first <= last && row[first].a == 0) ++first;
        // Past this check the row has a visible pixel, which is what stops the search from the
        // right.
        if (first > last) continue;
        while (row[last].a == 0) --last;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y;
    }
    return right < 0 ? Box() : Box{left, top, right - left + 1, bottom - top + 1};
}

Picture Picture::cut(Box box) const {
    // The box may reach outside the picture, as it does with paintApart's margins; that part stays
    // transparent. The piece has its own pixels.
    Picture piece(box.width, box.height);
    piece.draw(*this, -box.x, -box.y);
    return piece;
}

// Cairo's own writer searches for the smallest file, which takes longer than all the painting.
std::string Picture::png() const {
    const std::vector<uint8_t> rows = pngRows(*this);
    // compressBound gives the most that can be needed. compress2 then sets the true length, to
    // which the string is cut.
    uLongf length = compressBound(rows.size());
    std::string packed(length, 0);
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &length, rows.data(), rows.size(), Z_BEST_SPEED) != Z_OK) {
        throw RecipeError("can't encode the picture");
    }
    packed.resize(length);
    const std::string eightBitRgba{8, 6, 0, 0, 0};
    return "\x89PNG\r\n\x1A\n" + pngChunk("IHDR" + bigEndian(width_) + bigEndian(height_) + eightBitRgba) +
           pngChunk("IDAT" + packed) + pngChunk("IEND");
}

std::string Picture::jpeg() const {
    std::vector<uint8_t> rgb;
    rgb.reserve(pixels().size() * 3);
    for (const Pixel pixel : pixels()) {
        // JPEG has no opacity, so the premultiplied colours are written as they are and
        // transparent parts look as if laid on black.
        for (const uint8_t channel : {pixel.r, pixel.g, pixel.b}) rgb.push_back(channel);
    }
    std::string bytes;
    // The writer delivers its output in portions, so each one is appended.
    const auto add = [](void* target, void* data, int length) {
        static_cast<std::string*>(target)->append(static_cast<const char*>(data), length);
    };
    if (!stbi_write_jpg_to_func(add, &bytes, width_, height_, 3, rgb.data(), 92)) {
        throw RecipeError("can't encode the picture");
    }
    return bytes;
}

}  // namespace vuro::art
