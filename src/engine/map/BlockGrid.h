#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <vector>

#include "base/Geometry.h"

namespace vuro {

inline constexpr int kCellPixels = 16;

// Counted from the map's lower left corner.
struct Cell {
    int x = 0, y = 0;

    constexpr bool operator==(const Cell&) const = default;
};

// Pixels far outside any map, and NaN, give a cell that is outside too.
inline int cellOfPixel(float pixel) {
    constexpr float kFar = 1e8f;
    return static_cast<int>(std::floor(std::fmin(std::fmax(pixel, -kFar), kFar) / kCellPixels));
}
constexpr float centerOfCell(int cell) { return (static_cast<float>(cell) + 0.5f) * kCellPixels; }
inline Cell cellAt(Vec2 pixel) { return {cellOfPixel(pixel.x), cellOfPixel(pixel.y)}; }
constexpr Vec2 centerOf(Cell cell) { return {centerOfCell(cell.x), centerOfCell(cell.y)}; }

// What stands on each cell of a map, as bits. A mask says which kinds count; outside the grid all do.
class BlockGrid {
public:
    static constexpr uint8_t kWall = 1, kAnyBlock = 255;
    static constexpr int kMaxSide = 2048;  // cells

    BlockGrid() = default;
    BlockGrid(int width, int height, uint8_t kinds = 0);  // sides are cut to 0 .. kMaxSide

    int width() const { return width_; }
    int height() const { return height_; }
    bool contains(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < width_ && cell.y < height_; }

    bool isBlocked(Cell cell, uint8_t mask = kAnyBlock) const {
        return !contains(cell) || (cells_[index(cell)] & mask);
    }
    void set(Cell cell, uint8_t kinds);  // 0 frees it; nothing happens outside

    // The free cell nearest to `cell`, at most `reach` cells away; of equally near ones, the nearest to `towards`.
    std::optional<Cell> nearestFree(Cell cell, Cell towards, uint8_t mask = kAnyBlock, int reach = 64) const;
    // Whether the straight line touches only free cells. It may not squeeze past the corner of a blocked one.
    bool isLineFree(Vec2 fromPixel, Vec2 toPixel, uint8_t mask = kAnyBlock) const;

private:
    size_t index(Cell cell) const { return static_cast<size_t>(cell.y * width_ + cell.x); }

    int width_ = 0, height_ = 0;
    std::vector<uint8_t> cells_;
};

}  // namespace vuro
