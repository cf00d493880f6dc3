#pragma once

#include "base/Geometry.h"

// The space of models: x to the right, y up, z towards the viewer; one unit is one point.
namespace vuro {

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    template <class X, class Y, class Z>
    constexpr Vec3(X x, Y y, Z z) : x(static_cast<float>(x)), y(static_cast<float>(y)), z(static_cast<float>(z)) {}

    constexpr Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vec3 times(Vec3 other) const { return {x * other.x, y * other.y, z * other.z}; }
    constexpr bool operator==(const Vec3&) const = default;
    constexpr float dot(Vec3 other) const { return x * other.x + y * other.y + z * other.z; }
    constexpr Vec3 cross(Vec3 other) const {
        return {y * other.z - z * other.y, z * other.x - x * other.z, x * other.y - y * other.x};
    }
    float length() const { return std::sqrt(dot(*this)); }
    Vec3 unit() const {
        const float size = length();
        return size > 0 ? *this * (1 / size) : Vec3(0, 1, 0);
    }
};

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    // Degrees, anticlockwise, about x first, then y, then z.
    static Quaternion ofAngles(Vec3 degrees) {
        const Vec3 half = degrees * toRadians(0.5f);
        return Quaternion{0, 0, std::sin(half.z), std::cos(half.z)} *
               Quaternion{0, std::sin(half.y), 0, std::cos(half.y)} *
               Quaternion{std::sin(half.x), 0, 0, std::cos(half.x)};
    }

    // `inner` first, then this one.
    constexpr Quaternion operator*(const Quaternion& inner) const {
        return {w * inner.x + x * inner.w + y * inner.z - z * inner.y,
                w * inner.y - x * inner.z + y * inner.w + z * inner.x,
                w * inner.z + x * inner.y - y * inner.x + z * inner.w,
                w * inner.w - x * inner.x - y * inner.y - z * inner.z};
    }
    constexpr Quaternion inverse() const { return {-x, -y, -z, w}; }
};

struct Box3 {
    Vec3 min{1e30f, 1e30f, 1e30f}, max{-1e30f, -1e30f, -1e30f};

    constexpr bool empty() const { return min.x > max.x; }
    constexpr void include(Vec3 point) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
    }
    constexpr Vec3 corner(int index) const {  // 0 to 7
        return {index & 1 ? max.x : min.x, index & 2 ? max.y : min.y, index & 4 ? max.z : min.z};
    }
};

// Three rows of four: the last number of each is the shift.
struct Transform3 {
    float m[12] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0};

    static constexpr Transform3 of(Vec3 shift, const Quaternion& turn = {}, Vec3 scale = {1, 1, 1}) {
        const auto [x, y, z, w] = turn;
        return {{(1 - 2 * (y * y + z * z)) * scale.x, 2 * (x * y - z * w) * scale.y, 2 * (x * z + y * w) * scale.z,
                 shift.x, 2 * (x * y + z * w) * scale.x, (1 - 2 * (x * x + z * z)) * scale.y,
                 2 * (y * z - x * w) * scale.z, shift.y, 2 * (x * z - y * w) * scale.x, 2 * (y * z + x * w) * scale.y,
                 (1 - 2 * (x * x + y * y)) * scale.z, shift.z}};
    }

    constexpr Vec3 origin() const { return {m[3], m[7], m[11]}; }
    constexpr Vec3 apply(Vec3 point) const {
        return {m[0] * point.x + m[1] * point.y + m[2] * point.z + m[3],
                m[4] * point.x + m[5] * point.y + m[6] * point.z + m[7],
                m[8] * point.x + m[9] * point.y + m[10] * point.z + m[11]};
    }

    // `inner` first, then this one.
    constexpr Transform3 operator*(const Transform3& inner) const {
        Transform3 product;
        for (int row = 0; row < 12; row += 4) {
            for (int column = 0; column < 4; ++column) {
                product.m[row + column] =
                    m[row] * inner.m[column] + m[row + 1] * inner.m[4 + column] + m[row + 2] * inner.m[8 + column];
            }
            product.m[row + 3] += m[row + 3];
        }
        return product;
    }
};

}  // namespace vuro
