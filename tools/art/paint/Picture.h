#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "base/Color.h"

using cairo_surface_t = struct _cairo_surface;

namespace vuro::art {

// Cairo's layout on a little-endian machine; the colours are multiplied by the opacity.
struct Pixel {
    uint8_t b, g, r, a;
};

struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

// Rows run from the top down. Copies share their pixels.
class Picture {
public:
    Picture(int width, int height, Color color = kTransparent);
    static Picture decode(std::string_view pngOrJpeg);

    int width() const { return width_; }
    int height() const { return height_; }
    std::span<Pixel> pixels() const;
    cairo_surface_t* surface() const;

    void draw(const Picture& other, int x, int y, double scale = 1);
    Box usedBox() const;  // around all that isn't transparent; empty if nothing is
    Picture cut(Box box) const;

    std::string png() const;
    std::string jpeg() const;

private:
    int width_, height_;
    std::shared_ptr<cairo_surface_t> surface_;
};

}  // namespace vuro::art
