#pragma once

#include <cstdint>
#include <vector>

#include "engine/map/BlockGrid.h"

namespace vuro {

// The rows or the columns of a grid as bits, for running along them 64 cells at a time. A line is read from the grid
// when first needed, so the grid must not change meanwhile.
class BlockLines {
public:
    enum class Kind { Rows, Columns };

    BlockLines(const BlockGrid& grid, uint8_t mask, Kind kind);

    // Going from the place `from` of a line of the grid by `step` (1 or -1): the first place that is blocked, or
    // beside which a neighbouring line has just opened. It may be the first place outside the grid.
    int nextStop(int line, int from, int step);

private:
    using Bits = std::vector<uint64_t>;
    Bits read(int line) const;
    const Bits& freeCells(int line) {
        Bits& bits = lines_[size_t(line + 1)];
        if (bits.empty()) bits = read(line);
        return bits;
    }

    const BlockGrid& grid_;
    uint8_t mask_;
    Kind kind_;
    std::vector<Bits> lines_;  // with a blocked line at either side
};

}  // namespace vuro
