/*
 * Draws the blocked cells in view from one picture. For each cell pictureRowOf picks the picture's
 * row, and draw joins neighbours with the same row into one strip, reading the grid anew at each
 * call.
 */
#include "engine/map/MazeWalls.h"

#include <utility>

#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

// The picture holds the top of the walls, a square that repeats, and under it their face.
constexpr char kPicture[] = "migong/wall.png";
constexpr int kTopCells = 8, kFaceCells = 2;

// In cells from the picture's top; -1 for an open cell.
int pictureRowOf(const BlockGrid& blocks, Cell cell) {
    // Looks down for open ground. A wall cell right above an open one shows row 9, the next one up
    // row 8, and those higher the top.
    for (int below = 0; below <= kFaceCells; ++below) {
        if (!blocks.isBlocked({cell.x, cell.y - below})) return below == 0 ? -1 : kTopCells + kFaceCells - below;
    }
    return kTopCells - 1 - cell.y % kTopCells;
}

}  // namespace

void MazeWalls::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!renderer.draws()) return;
    if (!texture_) texture_ = TextureCache::loadOrStandIn(kPicture);
    const BlockGrid& blocks = map_->blocks;
    const Rect shown = toWindow.inverse().apply(renderer.visibleRect()).intersection({{}, map_->size});
    // The half pixel keeps out a cell that the view only touches.
    const Cell first = cellAt(shown.origin()), last = cellAt({shown.right() - 0.5f, shown.top() - 0.5f});
    for (int y = first.y; y <= last.y; ++y) {
        for (int x = first.x, length = 1; x <= last.x; x += std::exchange(length, 1)) {
            const int row = pictureRowOf(blocks, {x, y});
            // A strip ends where the picture does: from x = 5 it holds 3 cells at most.
            while (x + length <= last.x && (x + length) % kTopCells != 0 &&
                   pictureRowOf(blocks, {x + length, y}) == row)
                ++length;
            if (row < 0) continue;
            const Size run = Size(length, 1) * kCellPixels;
            renderer.drawTexture(*texture_, {Vec2(x % kTopCells, row) * kCellPixels, run},
                                 {Vec2(x, y) * kCellPixels, run}, toWindow, tint);
        }
    }
}

}  // namespace vuro
