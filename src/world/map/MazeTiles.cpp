/*
 * Opens the passages of a maze in the block grid and draws its two layers of floor. The ground
 * picture, cut into square tiles, lies on one layer; the tiles of the open blocks lie on the
 * other, above it. Both hang on DRMapManager under fixed tags, and filling one first throws away
 * its former node. The passages and the exit take their numbers from `mapInfo` and the grid's size
 * from SceneManager, so the record and the map must be in place before the server's cells are
 * applied.
 */
#include "world/map/MazeTiles.h"

#include <algorithm>
#include <cmath>

#include "config/world/maps/MapMigongConf.h"
#include "core/func/Numbers.h"
#include "engine/map/DRMapManager.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/SceneManager.h"
#include "world/map/Doors.h"
#include "world/map/MapManager.h"
#include "world/map/extras/MapBackground.h"
#include "world/registry/ObjectMng.h"

namespace vuro::MapManager {
namespace {

struct TileLayer {
    const char* name;
    Node::Tag tag;
    int order;
};
constexpr TileLayer kFixedTiles{"fixtileTag", 20011, 150}, kPassTiles{"fixmovetileTag", 20012, 160};
constexpr char kWall = 1;
constexpr float kFixedTileSide = 256;
constexpr size_t kExtensionLength = 4;

Node& emptyLayer(const TileLayer& kind, Size size) {
    DRMapManager::getInstance().removeChild(kind.tag);
    Node* layer = DRMapManager::getInstance().add(make<Node>(size), kind.order, kind.tag);
    layer->setName(kind.name);
    return *layer;
}

// `cell` is the block's upper left one.
void addPassTile(Node& layer, const std::vector<MazeTileRow>& rows, Cell cell, int order) {
    const MazeTileRow row = rows.empty() ? MazeTileRow{} : rows[Func::mathRandom(1, int(rows.size())) - 1];
    // Without a row for this tile number, the default row leads to the standard picture.
    const auto picture =
        SpriteFrameCache::load(valueToString("migong/", row.imgname.empty() ? "mg1_1.png" : row.imgname));
    if (!picture) return;
    Sprite* tile = layer.add(make<Sprite>(*picture), order);
    // The row's offsets count pixels from the picture's upper left, while an anchor is a fraction
    // from the lower left. In a picture 128 high, an `offsety` of 32 gives 0.75.
    tile->setAnchor({float(row.offsetx) / tile->width(), 1 - float(row.offsety) / tile->height()});
    // Half a cell left and up from the centre: the anchor lands on the cell's upper left corner.
    tile->setPosition(centerOf(cell) + Vec2(-kCellPixels / 2, kCellPixels / 2));
}

}  // namespace

void pushMapTeleports() {
    if (!mapInfo) return;
    teleportersArr = {{mapInfo->mgexitx, mapInfo->mgexity}};
    addMapTeleports();
}

void loadFixMapTile() {
    pushMapTeleports();
    // Without an own object at this moment the limit isn't set, and nothing here tries again.
    if (BaseObject* me = ObjectMng::getSelfObject(); me && mapInfo) me->setPathMaxDeep(mapInfo->mgmaxdeep);
}

// Cells beyond the end of a short string stay as they were, and bytes beyond the grid are ignored.
// A map without columns gives a count of 0, so the divisions in the loop aren't reached.
void setMapBlockData(std::string_view cells) {
    const int columns = SceneManager::GetMapWidth() / kCellPixels, rows = SceneManager::GetMapHeight() / kCellPixels;
    const EnterMapRecord maze = mapInfo.value_or(EnterMapRecord());
    const std::vector<MazeTileRow> tiles = MapMigongConf::getInfoById(maze.mgpasstile);
    const bool hasTiles = maze.mgpasswidth > 0 && maze.mgpassheight > 0;
    Node& layer = emptyLayer(kPassTiles, SceneManager::map().size);
    const int count = static_cast<int>(std::min(cells.size(), size_t(columns) * size_t(rows)));
    for (int i = 0; i < count; ++i) {
        if (cells[i] == kWall) continue;
        const Cell cell{i % columns, i / columns};
        SceneManager::DelBlock(cell.x, cell.y);
        // One tile a block, and only if the block's upper left cell is open. With blocks 4 wide
        // and 3 high, these are the cells with x 0, 4, 8 and y 2, 5, 8. `hasTiles` must come
        // first, as it keeps a zero out of the modulo. Rows come from the bottom up, so `count -
        // i` gives lower blocks the higher order.
        if (hasTiles && cell.y % maze.mgpassheight == maze.mgpassheight - 1 && cell.x % maze.mgpasswidth == 0)
            addPassTile(layer, tiles, cell, count - i);
    }
    SceneManager::SetShowBlock(1);
}

bool loadFixMapBG(std::string_view path, Size background, Size area) {
    releaseFixMapTile();
    if (path.size() <= kExtensionLength || std::min(background.width, background.height) < kFixedTileSide) return true;
    std::string stem(path.substr(0, path.size() - kExtensionLength));
    std::ranges::replace(stem, '\\', '/');
    // Changing slashes keeps the length, so the stem's size still marks where the extension starts
    // in `path`.
    const std::string_view extension = path.ends_with(".png") ? ".a16" : path.substr(stem.size());

    Node& layer = emptyLayer(kFixedTiles, area);
    // An area 1000 wide on a background 1200 wide moves 100 to the right.
    layer.setPosition(background.center() - area.center());
    const int columns = int(std::ceil(area.width / kFixedTileSide)),
              rows = int(std::ceil(area.height / kFixedTileSide));
    for (int i = 0; i < rows * columns; ++i) {
        // Pads the number to three digits: 7 becomes "_007" and 42 becomes "_042".
        const auto picture = SpriteFrameCache::load(valueToString(stem,
                                                                  i < 10    ? "_00"
                                                                  : i < 100 ? "_0"
                                                                            : "_",
                                                                  i, extension));
        if (!picture) return false;
        const int row = i / columns + 1, column = i % columns + 1;
        Sprite* tile = layer.add(make<Sprite>(*picture), 0, row * 100 + column);
        tile->setAnchor({});
        // y counts upwards but rows downwards. In an area 1000 high, the first row starts at 744
        // and the fourth at -24, hanging over the lower edge.
        tile->setPosition(float(column - 1) * kFixedTileSide, area.height - float(row) * kFixedTileSide);
    }
    return true;
}

void releaseFixMapTile() {
    DRMapManager::getInstance().removeChild(kFixedTiles.tag);
    // Without this, loadMapBG would take a background of the same path as still shown and return
    // early.
    forgetMapBGPath();
}

void releaseFixMapPassTile() { DRMapManager::getInstance().removeChild(kPassTiles.tag); }

}  // namespace vuro::MapManager
