/*
 * Packs lines of a grid into 64-bit words, where a set bit is a free cell, so that nextStop can
 * examine a whole word at once. Its scan has no end test: the empty words around the data read as
 * blocked and stop it.
 */
#include "engine/map/BlockLines.h"

#include <bit>

namespace vuro {

namespace {

constexpr int kWordBits = 64, kLastBit = kWordBits - 1;
constexpr uint64_t kAllBits = ~uint64_t{0};

// With an empty word at either end.
template <class IsSet>
std::vector<uint64_t> bitsOf(int length, IsSet isSet) {
    std::vector<uint64_t> bits(size_t(length / kWordBits) + 3);
    for (int first = 0; first < length; first += kWordBits) {
        uint64_t word = 0;
        // Goes downwards so that the first place ends up in the lowest bit: places 0 and 2 free
        // give 5. Bits past the length stay 0, thus blocked.
        for (int place = std::min(first + kLastBit, length - 1); place >= first; --place)
            word = word * 2 + uint64_t{isSet(place)};
        bits[size_t(first / kWordBits) + 1] = word;
    }
    return bits;
}

}  // namespace

BlockLines::BlockLines(const BlockGrid& grid, uint8_t mask, Kind kind)
    : grid_(grid), mask_(mask), kind_(kind), lines_(size_t(kind == Kind::Rows ? grid.height() : grid.width()) + 2) {}

BlockLines::Bits BlockLines::read(int line) const {
    if (kind_ == Kind::Rows) return bitsOf(grid_.width(), [&](int x) { return !grid_.isBlocked({x, line}, mask_); });
    return bitsOf(grid_.height(), [&](int y) { return !grid_.isBlocked({line, y}, mask_); });
}

// The extra kWordBits skips the empty word in front. Going back from place 0 gives bit 63 of that
// word, which the return turns into -1.
int BlockLines::nextStop(int line, int from, int step) {
    const Bits &own = freeCells(line), &before = freeCells(line - 1), &after = freeCells(line + 1);
    const bool forward = step > 0;
    const int first = from + step + kWordBits;
    uint64_t ahead = forward ? kAllBits << first % kWordBits : kAllBits >> (kLastBit - first % kWordBits);
    for (int word = first / kWordBits;; word += step, ahead = kAllBits) {
        const auto openings = [&](const Bits& side) {
            const uint64_t here = side[size_t(word)], passed = side[size_t(word - step)];
            // Keeps free cells whose predecessor in walking direction is blocked. Forward, free
            // places 2 and 3 leave only 2. The bit from `passed` carries this across the border
            // between words.
            return here & ~(forward ? here << 1 | passed >> kLastBit : here >> 1 | passed << kLastBit);
        };
        const uint64_t stops = (~own[size_t(word)] | openings(before) | openings(after)) & ahead;
        if (stops)
            return (word - 1) * kWordBits + (forward ? std::countr_zero(stops) : kLastBit - std::countl_zero(stops));
    }
}

}  // namespace vuro
