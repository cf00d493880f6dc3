/*
 * Answers two questions about a grid of blocked cells: which free cell lies nearest to a given
 * one, and whether a straight line stays on free cells. The first is a search in growing square
 * rings, the second a walk from border to border with one Crossing per axis. Both rely on
 * isBlocked() being true outside the grid, so neither checks the bounds of the cells it tries.
 */
#include "engine/map/BlockGrid.h"

#include <limits>
#include <utility>

namespace vuro {

namespace {

int64_t squaredDistance(Cell a, Cell b) {
    const int64_t x = int64_t{a.x} - b.x, y = int64_t{a.y} - b.y;
    return x * x + y * y;
}

// A line's progress along one axis: at which share of the line it crosses the next border between cells.
struct Crossing {
    // From 8 to 40 the first border is at 16 and the span is 32, so next is 0.25 and perCell 0.5:
    // borders are crossed at 0.25 and 0.75 of the line. With equal ends next stays infinite, as no
    // border is ever reached.
    Crossing(float from, float to) : step(to > from ? 1 : -1) {
        if (from == to) return;
        const double border = (cellOfPixel(from) + (step > 0 ? 1 : 0)) * kCellPixels, span = double{to} - from;
        next = (border - from) / span;
        perCell = kCellPixels / std::abs(span);
    }

    void pass(int& cell) {
        cell += step;
        next += perCell;
    }

    int step;
    double next = std::numeric_limits<double>::infinity(), perCell = 0;
};

}  // namespace

// The cells are sized from the clamped members, which works because width_ and height_ are
// declared before cells_.
BlockGrid::BlockGrid(int width, int height, uint8_t kinds)
    : width_(std::clamp(width, 0, kMaxSide)),
      height_(std::clamp(height, 0, kMaxSide)),
      cells_(static_cast<size_t>(width_ * height_), kinds) {}

void BlockGrid::set(Cell cell, uint8_t kinds) {
    if (contains(cell)) cells_[index(cell)] = kinds;
}

std::optional<Cell> BlockGrid::nearestFree(Cell cell, Cell towards, uint8_t mask, int reach) const {
    if (cell.x < -reach || cell.y < -reach || cell.x > width_ + reach || cell.y > height_ + reach) return std::nullopt;
    std::optional<Cell> best;
    const auto rank = [&](Cell other) {
        return std::pair(squaredDistance(other, cell), squaredDistance(other, towards));
    };
    // A ring's closest cells are `ring` away, so the search goes on while they could still win. A
    // find at offset (3, 3) has the square 18, and ring 4 may hold one with 16. Equality counts
    // too: (3, 4) and (5, 0) both have 25, and `towards` decides.
    for (int ring = 0; ring <= reach && (!best || ring * ring <= squaredDistance(*best, cell)); ++ring) {
        for (int along = -ring; along <= ring; ++along) {
            for (const Cell offset : {Cell{along, -ring}, {along, ring}, {-ring, along}, {ring, along}}) {
                const Cell other{cell.x + offset.x, cell.y + offset.y};
                if (!isBlocked(other, mask) && (!best || rank(other) < rank(*best))) best = other;
            }
        }
    }
    return best;
}

bool BlockGrid::isLineFree(Vec2 fromPixel, Vec2 toPixel, uint8_t mask) const {
    constexpr double kSameMoment = 1e-6;
    Cell cell = cellAt(fromPixel);
    const Cell last = cellAt(toPixel);
    if (isBlocked(cell, mask) || isBlocked(last, mask)) return false;
    Crossing x(fromPixel.x, toPixel.x), y(fromPixel.y, toPixel.y);
    while (cell != last) {
        // An axis that has arrived no longer moves, so rounding cannot carry the walk past `last`.
        // Crossings within kSameMoment of each other count as one diagonal step through a corner,
        // and then both cells beside that corner must be free.
        const bool sideways = cell.y == last.y || (cell.x != last.x && x.next < y.next + kSameMoment);
        const bool upwards = cell.x == last.x || (cell.y != last.y && y.next < x.next + kSameMoment);
        if (sideways && upwards &&
            (isBlocked({cell.x + x.step, cell.y}, mask) || isBlocked({cell.x, cell.y + y.step}, mask))) {
            return false;
        }
        if (sideways) x.pass(cell.x);
        if (upwards) y.pass(cell.y);
        if (isBlocked(cell, mask)) return false;
    }
    return true;
}

}  // namespace vuro
