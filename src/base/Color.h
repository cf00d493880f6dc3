/*
 * Holds a colour as four bytes and converts it from and to one number with red in the highest byte
 * and alpha in the lowest.
 */
#pragma once

#include <cstdint>

namespace vuro {

struct Color {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    static constexpr Color rgba(uint32_t bits) {
        return {uint8_t(bits >> 24), uint8_t(bits >> 16), uint8_t(bits >> 8), uint8_t(bits)};
    }
    // Makes room for an opaque alpha: 0xFF8000 becomes 0xFF8000FF.
    static constexpr Color rgb(uint32_t bits) { return rgba(bits << 8 | 0xFF); }

    constexpr uint32_t toRgba() const { return uint32_t(r) << 24 | uint32_t(g) << 16 | uint32_t(b) << 8 | a; }
    constexpr Color withAlpha(uint8_t alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;
};

inline constexpr Color kWhite{255, 255, 255}, kBlack{0, 0, 0}, kTransparent{0, 0, 0, 0};

}  // namespace vuro
