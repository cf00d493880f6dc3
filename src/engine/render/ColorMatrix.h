#pragma once

#include <array>

namespace vuro {

// Row by row: the first three numbers make the new red out of red, green and blue.
struct ColorMatrix {
    std::array<float, 9> rows{1, 0, 0, 0, 1, 0, 0, 0, 1};

    constexpr bool operator==(const ColorMatrix&) const = default;
};

inline constexpr ColorMatrix kGreyMatrix{{0.299f, 0.587f, 0.114f, 0.299f, 0.587f, 0.114f, 0.299f, 0.587f, 0.114f}};

}  // namespace vuro
