#include "engine/world/Footprint.h"

#include <algorithm>
#include <set>
#include <utility>

#include "engine/render/Renderer.h"
#include "engine/world/SceneManager.h"

namespace vuro {
namespace {

constexpr uint8_t kFootprint = 128;  // among the kinds of a cell
constexpr int kDrawnOpacity = 130;

// Footprints may overlap: a cell is free again when the last has left it.
std::multiset<std::pair<int, int>>& takenCells() {
    static auto* const cells = new std::multiset<std::pair<int, int>>;
    return *cells;
}

void mark(Cell cell) {
    BlockGrid& grid = SceneManager::blocks();
    const uint8_t wall = grid.isBlocked(cell, BlockGrid::kWall) ? BlockGrid::kWall : 0;
    grid.set(cell, takenCells().contains({cell.x, cell.y}) ? wall | kFootprint : wall);
}

}  // namespace

std::vector<Cell> Footprint::cells() const {
    std::vector<Cell> all;
    const Cell origin = cellAt(parent() ? parent()->position() : Vec2());
    for (int y = lowerLeft_.y; y <= upperRight_.y; ++y) {
        for (int x = lowerLeft_.x; x <= upperRight_.x; ++x) all.push_back({origin.x + x, origin.y + y});
    }
    return all;
}

void Footprint::AddObjectBlock() {
    DelObjectBlock();
    blocked_ = cells();
    for (const Cell cell : blocked_) {
        takenCells().insert({cell.x, cell.y});
        mark(cell);
    }
}

void Footprint::DelObjectBlock() {
    for (const Cell cell : std::exchange(blocked_, {})) {
        takenCells().extract({cell.x, cell.y});
        mark(cell);
    }
}

bool Footprint::CheckBlockInfo() const {
    return std::ranges::none_of(cells(), [this](Cell cell) {
        const auto others = takenCells().count({cell.x, cell.y}) - size_t(std::ranges::count(blocked_, cell));
        return SceneManager::IsBlock(cell.x, cell.y, BlockGrid::kWall) || (level_ != 1 && others > 0);
    });
}

void Footprint::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    const Vec2 feet = parent()->position();
    for (const Cell cell : cells()) {
        const Rect square(centerOf(cell) - feet - Vec2(7, 7), Size(14, 14));
        renderer.fillRect(square, toWindow, tint.withAlpha(kDrawnOpacity));
    }
}

}  // namespace vuro
