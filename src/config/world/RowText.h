/*
 * Joins pieces of text and whole numbers while compiling and keeps the bytes inside the object, so
 * rows that hold such texts can be copied and sorted.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>

namespace vuro {

// A text of a row that a rule puts together while compiling: RowText("res/res3d/body/", 1000003).
class RowText {
public:
    constexpr RowText() = default;
    constexpr RowText(const char* text) { append(text); }
    template <class... Pieces>
    constexpr RowText(std::string_view first, const Pieces&... pieces) {
        append(first);
        (append(pieces), ...);
    }

    // The view points into this object and must not outlive it.
    constexpr std::string_view view() const { return {bytes_.data(), size_}; }
    constexpr operator std::string_view() const { return view(); }
    std::string str() const { return std::string(view()); }
    constexpr bool empty() const { return size_ == 0; }
    constexpr bool operator==(std::string_view other) const { return view() == other; }

private:
    constexpr void append(std::string_view text) {
        // Past 55 bytes at() throws, which stops the build for a constant.
        for (char byte : text) bytes_.at(size_++) = byte;
    }
    // Recursion writes the higher digits first: 105 calls for 10, which calls for 1, giving 1, 0,
    // 5. Expects 0 or more.
    constexpr void append(int number) {
        if (number >= 10) append(number / 10);
        bytes_.at(size_++) = static_cast<char>('0' + number % 10);
    }

    std::array<char, 55> bytes_{};
    unsigned char size_ = 0;
};

}  // namespace vuro
