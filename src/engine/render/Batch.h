#pragma once

#include <optional>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"
#include "engine/render/ColorMatrix.h"

namespace vuro {

// Gathers the renderer's triangles and hands them to OpenGL with the cheapest state that gives the same picture:
// a software rasterizer pays for blending and smoothing at every pixel.
class Batch {
public:
    struct Point {
        Vec2 position;  // −1 to 1
        Vec2 coordinates;
        Color color;  // premultiplied
    };

    enum class Sampling : uint8_t { Either, Smooth, Nearest };

    struct Needs {
        unsigned texture = 0;
        Sampling sampling = Sampling::Either;
        bool opaque = false;
        float pixels = 0;  // about as many are covered
    };

    Batch();
    Batch(const Batch&) = delete;
    ~Batch();

    // Room for `count` points, three a triangle, to be filled at once.
    Point* add(const Needs& needs, size_t count);
    void flush();

    void setColorMatrix(const std::optional<ColorMatrix>& matrix);

    // Of what was handed over since it was last set. While `onlyCompares` holds, nothing else comes of it.
    uint32_t fingerprint = 0;
    bool onlyCompares = false;
    void mix(const void* data, size_t bytes);  // whole words, into the fingerprint

    int drawCalls = 0;

private:
    bool joins(const Needs& needs) const;
    void useProgram();

    std::vector<Point> points_;
    size_t used_ = 0;
    Needs gathered_;
    std::optional<ColorMatrix> matrix_;
    unsigned vertexArray_ = 0, buffer_ = 0;
    unsigned smoothSampler_ = 0, nearestSampler_ = 0;
};

}  // namespace vuro
