#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"

namespace vuro {

// Pixels as a file holds them: rows from the top down, alpha not multiplied in. Any thread may use an image.
struct Image {
    static constexpr int kMaxSide = 8192;

    int width = 0, height = 0;
    std::vector<Color> pixels;

    Image() = default;
    Image(int width, int height, Color fill = kTransparent);

    // PNG or JPEG. Nothing for what is missing, damaged or larger than kMaxSide.
    static std::optional<Image> decode(std::string_view bytes);
    static std::optional<Image> load(std::string_view path);
    static std::optional<Size> sizeOf(std::string_view bytes);  // from the head alone, much faster

    std::string toPng() const;
    bool savePng(const std::string& placeOnDisk) const;

    bool empty() const { return pixels.empty(); }
    Color& at(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    Color at(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
};

}  // namespace vuro
