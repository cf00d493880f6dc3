/*
 * Supplies the value types for layout and hit tests: points, sizes, upright boxes and affine
 * transforms. A box is kept as its lower left corner and its size, so with y up its top is y +
 * height. Transforms map points as well as boxes, are chained with * and undone with inverse.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

// Design units, y up, angles in degrees.
namespace vuro {

constexpr float toRadians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }
constexpr float toDegrees(float radians) { return radians * 180 / std::numbers::pi_v<float>; }

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    // Takes any mix of number types and casts them, so that ints and doubles can stand in braces
    // without a narrowing error.
    template <class X, class Y>
    constexpr Vec2(X x, Y y) : x(static_cast<float>(x)), y(static_cast<float>(y)) {}

    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr bool operator==(const Vec2&) const = default;
    float length() const { return std::hypot(x, y); }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size() = default;
    template <class Width, class Height>
    constexpr Size(Width width, Height height) : width(static_cast<float>(width)), height(static_cast<float>(height)) {}

    constexpr Size operator*(float factor) const { return {width * factor, height * factor}; }
    constexpr bool operator==(const Size&) const = default;
    constexpr Vec2 center() const { return {width / 2, height / 2}; }
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Rect() = default;
    constexpr Rect(Vec2 origin, Size size) : x(origin.x), y(origin.y), width(size.width), height(size.height) {}
    template <class X, class Y, class Width, class Height>
    constexpr Rect(X x, Y y, Width width, Height height) : Rect(Vec2(x, y), Size(width, height)) {}

    constexpr Vec2 origin() const { return {x, y}; }
    constexpr Size size() const { return {width, height}; }
    constexpr float right() const { return x + width; }
    constexpr float top() const { return y + height; }
    constexpr Vec2 center() const { return {x + width / 2, y + height / 2}; }
    // A negative size counts as empty too, which grown can produce: a width of 10 with a margin of
    // -6 becomes -2.
    constexpr bool empty() const { return width <= 0 || height <= 0; }
    // The edges belong to the box, so a point on the border of two adjoining boxes lies in both.
    constexpr bool contains(Vec2 point) const {
        return point.x >= x && point.x <= right() && point.y >= y && point.y <= top();
    }
    // Boxes that only touch do not intersect: 0 to 10 and 10 to 20 share a width of 0, which is
    // empty.
    constexpr bool intersects(const Rect& other) const { return !intersection(other).empty(); }
    constexpr Rect intersection(const Rect& other) const {
        const float left = std::max(x, other.x), bottom = std::max(y, other.y);
        // Boxes that lie apart get size 0 and not a negative one: for 0 to 10 and 15 to 20 the
        // width would be 10 - 15 = -5.
        return {left, bottom, std::max(0.f, std::min(right(), other.right()) - left),
                std::max(0.f, std::min(top(), other.top()) - bottom)};
    }
    constexpr Rect grown(float margin) const {
        return {x - margin, y - margin, width + 2 * margin, height + 2 * margin};
    }
    constexpr bool operator==(const Rect&) const = default;
};

// x' = a·x + c·y + tx, y' = b·x + d·y + ty
struct Transform {
    // The defaults are the identity, which leaves every point where it is.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr Vec2 apply(Vec2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }

    // The upright box around the transformed rectangle.
    constexpr Rect apply(const Rect& box) const {
        const Vec2 start = apply(box.origin());
        // The two sides of the box as vectors after the transform. Its four corners are start,
        // start + across, start + up and start + both.
        const Vec2 across{a * box.width, b * box.width}, up{c * box.height, d * box.height};
        // The lowest corner offset is the sum of the negative parts. A quarter turn (a 0, b 1, c
        // -1, d 0) of a 4 by 2 box at the origin gives across (0, 4), up (-2, 0) and low (-2, 0),
        // so the result starts at (-2, 0) and measures 2 by 4.
        const Vec2 low{std::min(across.x, 0.f) + std::min(up.x, 0.f), std::min(across.y, 0.f) + std::min(up.y, 0.f)};
        // For each side the smaller and the larger of it and 0 add up to the side itself, so the
        // highest offset follows without comparing again.
        const Vec2 high = across + up - low;
        return {start + low, Size(high.x - low.x, high.y - low.y)};
    }

    // `inner` first, then this one.
    constexpr Transform operator*(const Transform& inner) const {
        // The inner shift passes through this whole transform: a scale of 2 with shift 10 turns an
        // inner shift of 5 into 2 * 5 + 10 = 20.
        const Vec2 shift = apply(Vec2(inner.tx, inner.ty));
        return {a * inner.a + c * inner.b,
                b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,
                b * inner.c + d * inner.d,
                shift.x,
                shift.y};
    }

    // What has no inverse (scale 0) sends every point far away, so that nothing is hit.
    constexpr Transform inverse() const {
        // The factor by which areas grow, negative for a mirrored picture. Every term below is
        // divided by it, so 0 has to be caught first.
        const float area = a * d - b * c;
        if (area == 0) return {0, 0, 0, 0, -1e9f, -1e9f};
        // The shift is undone in the inverted axes: scale 2 with shift 10 inverts to scale 0.5
        // with shift -5, which takes 20 back to 5.
        return {d / area, -b / area, -c / area, a / area, (c * ty - d * tx) / area, (b * tx - a * ty) / area};
    }
};

}  // namespace vuro
