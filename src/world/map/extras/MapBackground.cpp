/*
 * Shows a large picture behind the map, cut into tiles, and shifts it with the camera so that its
 * edges meet the map's edges at both ends of the way. A load fills one node on DRMapManager: tiles
 * near the arrival view are read at once, the others go through `mLoadList` if delayed loading is
 * on. After that, the node keeps its place only if mapBGCheckUpdate runs whenever the camera or
 * the zoom changes. The path kept here tells whether a picture is already shown.
 */
#include "world/map/extras/MapBackground.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/Director.h"
#include "engine/map/DRMapManager.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/SceneManager.h"
#include "world/map/extras/DelayedLoads.h"

namespace vuro::MapManager {

namespace {

constexpr Node::Tag kBackgroundTag = 20005;
constexpr int kBackgroundOrder = 50;
constexpr int kTile = 256, kLargestSide = 64 * kTile, kMargin = 16;
constexpr size_t kExtensionLength = 4;

std::string m_mapLandPath;

// Along one axis: how far into the picture the view has come. Nothing when picture or map fit the window.
std::optional<float> scrolled(float camera, float picture, float map, float window) {
    if (picture <= window || map <= window) return {};
    // With a picture of 1500, a map of 3000 and a window of 1000, a camera at 1000 has come 1000 *
    // 500 / 2000 = 250 into the picture. The check above keeps the divisor over 0.
    return std::clamp(camera, 0.f, map - window) * (picture - window) / (map - window);
}

float placeAlong(float camera, float picture, float map, float window) {
    const auto into = scrolled(camera, picture, map, window);
    // In that example the picture starts at 1000 - 250 = 750 on the map. With the camera at its
    // end, 2000, it starts at 1500 and so ends at 3000, the map's edge.
    return into ? std::clamp(camera, 0.f, map - window) - *into : 0;
}

std::string tilePath(int number) {
    std::string path = m_mapLandPath;
    // Tile 7 of "land.png" is "land_007.png". The path must be longer than its extension, which
    // loadMapBG ensures.
    return path.insert(path.size() - kExtensionLength, strformat("_%03d", number));
}

Ref<Sprite> loadTile(const std::string& path) {
    if (TexturePtr texture = TextureCache::load(path)) return make<Sprite>(SpriteFrame(std::move(texture)));
    cclogex("Map background: can't load ", path);
    return nullptr;
}

// The empty sprite takes its place at once and gets its texture later. Queue and callback hold it
// weakly, so the result is dropped if the background has been emptied meanwhile.
Ref<Sprite> queueTile(const std::string& path) {
    auto sprite = make<Sprite>();
    mLoadList.push_back({[path, tile = Weak<Sprite>(sprite)] {
        TextureCache::loadInBackground(path, [tile](TexturePtr texture) {
            if (tile && texture) tile->setTexture(std::move(texture));
        });
    }});
    return sprite;
}

void addTiles(Node& background, int width, int height, const Rect& firstView, int order) {
    const int columns = (width + kTile - 1) / kTile, rows = (height + kTile - 1) / kTile;
    for (int number = 0; number < rows * columns; ++number) {
        const int row = number / columns + 1, column = number % columns + 1;
        // The lower left corner, with y upwards. The last row may start below 0: at a height of
        // 1000 the fourth starts at -24.
        const Vec2 corner{(column - 1) * kTile, height - row * kTile};
        const bool later = m_mapDelayLoad && !firstView.contains(corner);
        const Ref<Sprite> tile = later ? queueTile(tilePath(number)) : loadTile(tilePath(number));
        if (!tile) continue;
        tile->setAnchor({0, 0});
        tile->setPosition(corner);
        // The largest side allows 64 columns, so these tags can't collide: 203 is row 2, column 3.
        background.add(tile, order, row * 100 + column);
    }
}

Node& emptyBackground() {
    if (Node* background = mapBackground()) {
        // Skeletons that were put on the background go too, which is why they are loaded after it.
        background->removeChildren();
        background->stopAllActions();
        background->setVisible(true);
        return *background;
    }
    Node& background = *DRMapManager::getInstance().add(make<Node>(), kBackgroundOrder, kBackgroundTag);
    background.setName("mapbackground");
    return background;
}

}  // namespace

Node* mapBackground() { return DRMapManager::getInstance().child(kBackgroundTag); }

bool loadMapBG(std::string_view path, int width, int height, Vec2 arrival, int globalZ) {
    if (path.size() <= kExtensionLength || std::min(width, height) < kTile || std::max(width, height) > kLargestSide) {
        if (!path.empty()) cclogex("Map background skipped: ", path, " of ", width, " by ", height);
        releaseMapBG();
        // No picture, or one of an unfit size, doesn't count as a failure.
        return true;
    }
    const std::string slashed = replaceAll(path, "\\", "/");
    if (slashed == m_mapLandPath) return true;
    // Must be set before addTiles, since tilePath builds the names from it.
    m_mapLandPath = slashed;

    Node& background = emptyBackground();
    background.setSize({width, height});
    // An order of at most 0 keeps the tiles under skeletons with the default order of 100.
    addTiles(background, width, height, getMapBGRgnByPos(background.size(), arrival), std::min(globalZ, 0));
    mapBGCheckUpdate();
    // Tells whether the map is at least one cell wide and high. A tile that can't be loaded is
    // only logged.
    return std::min(SceneManager::GetMapWidth(), SceneManager::GetMapHeight()) >= kCellPixels;
}

void releaseMapBG() {
    DRMapManager::getInstance().removeChild(kBackgroundTag);
    forgetMapBGPath();
}

void forgetMapBGPath() { m_mapLandPath.clear(); }

Rect getMapBGRgnByPos(Size picture, Vec2 arrival) {
    const Size window = Director::windowSize(), map = SceneManager::map().size;
    const Vec2 camera = arrival - window.center();
    const Vec2 start{scrolled(camera.x, picture.width, map.width, window.width).value_or(0),
                     scrolled(camera.y, picture.height, map.height, window.height).value_or(0)};
    // Tiles are tested by their lower left corner, so the region reaches one tile further left and
    // down. A view from 500 with a window of 1000 takes corners from 244 to 1500, plus the margin.
    return Rect(start.x - kTile, start.y - kTile, window.width + kTile, window.height + kTile).grown(kMargin);
}

void mapBGCheckUpdate(std::optional<Vec2> camera) {
    Node* background = mapBackground();
    const SceneManager& scene = SceneManager::getInstance();
    const float zoom = scene.getScale();
    // Written this way, the test stops NaN as well as 0 before the divisions below.
    if (!background || !(zoom > 0)) return;
    const Size window = Director::windowSize(), map = SceneManager::map().size * zoom;
    const Vec2 corner = camera.value_or(scene.getKMCamera());
    const Vec2 place{placeAlong(corner.x, background->width(), map.width, window.width),
                     placeAlong(corner.y, background->height(), map.height, window.height)};
    // Cancels the scene's zoom, so the picture keeps its size in the window. The place was worked
    // out in window pixels and is divided likewise: at zoom 2, 300 becomes 150.
    background->setScale(1 / zoom);
    background->setPosition(place / zoom);
}

}  // namespace vuro::MapManager
