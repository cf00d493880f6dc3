/*
 * Draws a map's ground from square tiles, and loads and drops their textures as the view moves.
 * draw() repeats the picture until it covers the node and hands each copy to drawCopy, which sorts
 * the tiles into visible, soon needed and far away. All copies share the same tiles and textures.
 */
#include "engine/map/GroundTiles.h"

#include <utility>

#include "engine/map/DRMapManager.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

constexpr float kSide = MapGround::kTileSide;
constexpr float kLoadAhead = 384;  // pixels around the view
constexpr float kOverviewZoom = 0.25f;

}  // namespace

GroundTiles::GroundTiles(const MapGround& ground, Size mapSize)
    : Node(mapSize), pictureSize_(ground.size), overview_{ground.overviewPath(), {{}, ground.size}} {
    if (ground.picture.empty()) return;
    // Tiles are numbered row by row from the top left, and the number picks the file, so this
    // order must stay. Those at the right and bottom edges are cut: a picture 2.5 sides wide has
    // three to a row, the last half as wide.
    for (float top = pictureSize_.height; top > 0; top -= kSide) {
        for (float left = 0; left < pictureSize_.width; left += kSide) {
            const Rect box = Rect(left, top - kSide, kSide, kSide).intersection(overview_.box);
            tiles_.push_back({ground.tilePath(static_cast<int>(tiles_.size())), box});
        }
    }
}

void GroundTiles::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!renderer.draws() || tiles_.empty()) return;
    const Rect shown = toWindow.inverse().apply(renderer.visibleRect()).intersection({{}, size()});
    const auto [across, up] = pictureSize_;
    // Starts at the last multiple of the picture's size at or below the view: with a height of
    // 1000 and a view from 2300, at 2000.
    for (float y = std::floor(shown.y / up) * up; y < shown.top(); y += up) {
        for (float x = std::floor(shown.x / across) * across; x < shown.right(); x += across) {
            drawCopy(renderer, toWindow * Transform{1, 0, 0, 1, x, y}, tint,
                     {shown.origin() - Vec2(x, y), shown.size()});
        }
    }
}

void GroundTiles::drawCopy(Renderer& renderer, const Transform& toWindow, Color tint, Rect shown) {
    const auto drawTile = [&](Tile& tile) {
        if (!tile.texture && !tile.missing) tile.texture = TextureCache::load(tile.path);
        // Remembers a failed load, so that it is not tried again at each draw.
        tile.missing = !tile.texture;
        if (tile.texture) renderer.drawTexture(*tile.texture, tile.texture->bounds(), tile.box, toWindow, tint);
    };
    if (std::abs(toWindow.a) < kOverviewZoom) return drawTile(overview_);
    // The half tile more keeps a walk to and fro from loading the same tiles again and again.
    const Rect kept = shown.grown(kLoadAhead + kSide * (DRMapManager::getInstance().m_iReleaseTileLen + 0.5f));
    const bool repeats = width() > pictureSize_.width || height() > pictureSize_.height;
    for (Tile& tile : tiles_) {
        if (tile.box.intersects(shown)) {
            drawTile(tile);
        } else if (tile.box.intersects(shown.grown(kLoadAhead))) {
            // Does nothing if the tile is loaded or already requested.
            loadAhead(tile);
        } else if (tile.texture && !repeats && !tile.box.intersects(kept)) {
            TextureCache::remove(tile.path);
            // Keeps path and box and resets the rest, so the tile can be requested again later.
            tile = {std::move(tile.path), tile.box};
        }
    }
}

void GroundTiles::loadAhead(Tile& tile) {
    if (tile.texture || std::exchange(tile.requested, true)) return;
    // The tile belongs to this node, so `self` is checked before the reference is touched.
    TextureCache::loadInBackground(tile.path, [self = Weak(this), &tile](TexturePtr texture) {
        if (self && texture) tile.texture = std::move(texture);
    });
}

}  // namespace vuro
