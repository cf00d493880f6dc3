/*
 * Draws a generated map and reads single pixels back to check tiles, props, colour modes and
 * mazes. Every tile, the prop and the figure have plain colours of their own, so one pixel tells
 * what lies on top at a place. The fixture provides the pictures and the map text before it loads
 * the map, and colorAt() then takes a shot for each question. Views, blocks and colour modes are
 * changed through the scene and its managers between shots.
 */
#include "base/Text.h"
#include "engine/map/DRMapManager.h"
#include "engine/render/TextureCache.h"
#include "support/AnimationFiles.h"
#include "support/MapScene.h"

namespace vuro {
namespace {

constexpr Color kPropColor = Color::rgb(0x0000FF), kFigureColor = Color::rgb(0x00FF00);
constexpr int kColumns = 8, kRows = 3;                    // tiles
// 256 by 88 cells, or 4096 by 1408 pixels. Three rows of 512-pixel tiles would need 1536, so the
// bottom row shows only 384.
constexpr Cell kMapCells{kColumns * 32, kRows * 32 - 8};  // the lowest tiles are cut

class MapPicture : public MapScene {
protected:
    MapPicture() : MapScene(true) {
        provideFile("map/props/peach.png", Image(200, 300, kPropColor).toPng());
        provideFile("resdata/effect/box.png", Image(40, 60, kFigureColor).toPng());
        provideFile("resdata/effect/777001.pg2",
                    R"({"image": "box.png", "size": [40, 60], "delay": 0.1, "frames": [{"rect": [0, 0, 40, 60]}]})");
        std::string text = "[map]\nsquare = 8\npicture = map/test/ground.png\n[props]\npeach 40 20\n[blocks]\n";
        // With squares of 8 cells the map text needs 11 rows of 32 characters.
        for (int row = 0; row < kMapCells.y / 8; ++row) text += std::string(kMapCells.x / 8, '.') + "\n";
        provideFile(kPath, text);
        for (int number = 0; number < kColumns * kRows; ++number) {
            provideFile(tilePath(number), Image(4, 4, tileColor(number)).toPng());
        }
        // An ASSERT macro returns from its function and so cannot be used in a constructor.
        EXPECT_TRUE(scene.loadMap(kPath, 0, 0));
    }

    static std::string tilePath(int number) { return strformat("map/test/ground_%03d.png", number); }
    // The number goes into the green channel in steps of 8: tile 16 has green 128, while red stays
    // at 128 for each.
    static Color tileColor(int number) { return Color::rgb(0x800000 + (number << 11)); }

    // Takes a position in map pixels, which must be in view. The shot may be larger or smaller
    // than the window, hence the scale, and its rows run from the top, hence the flipped y.
    Color colorAt(Vec2 mapPixel) {
        const Image shot =
            Image::load(game.shot(testing::UnitTest::GetInstance()->current_test_info()->name())).value();
        const Vec2 point = scene.toWorld(mapPixel) * (float(shot.width) / Director::windowSize().width);
        return shot.at(int(point.x), shot.height - 1 - int(point.y));
    }

    static constexpr char kPath[] = "map/test/test.map";
};

TEST_F(MapPicture, TilesLieFromTheTopLeftAndOnlyThoseNearTheViewAreLoaded) {
    // The cut bottom row ends at y 384, so 380 lies in tile 16 and 390 in tile 8 above it. At x
    // 1030, past two tiles of 512, it is tile 10.
    EXPECT_EQ(colorAt({100, 380}), tileColor(16));
    EXPECT_EQ(colorAt({100, 390}), tileColor(8));
    EXPECT_EQ(colorAt({1030, 390}), tileColor(10));
    game.frames(2);
    EXPECT_TRUE(TextureCache::find(tilePath(0)));
    EXPECT_FALSE(TextureCache::find(tilePath(20)));

    scene.SetViewPos(scene.map().size.width, scene.map().size.height);
    EXPECT_EQ(colorAt({4000, 1400}), tileColor(7));
    EXPECT_TRUE(TextureCache::find(tilePath(0)));
    // Tile 0 outlived the move to the far corner; with a release length of 0 the next drawing
    // drops it.
    DRMapManager::getInstance().m_iReleaseTileLen = 0;
    EXPECT_EQ(colorAt({4000, 1400}), tileColor(7));
    EXPECT_FALSE(TextureCache::find(tilePath(0)));
    scene.SetViewPos(0, 0);
    EXPECT_EQ(colorAt({100, 390}), tileColor(8));

    showField();
    game.frames(2);
    // Once the field has replaced the map, nothing may hold its textures any more, so removing the
    // unused ones must take them away.
    TextureCache::removeUnused();
    EXPECT_FALSE(TextureCache::find(tilePath(8)) || TextureCache::find("map/props/peach.png"));
    EXPECT_EQ(DRObjectManager::getInstance().childCount(), 0u);
}

TEST_F(MapPicture, APropSortsWithFiguresAndClearsOnlyForThePlayer) {
    const auto figure = KMObject::create(777001);
    // Moves the figure to a cell and reads the colour 20 pixels above its position, where figure
    // and prop compete.
    const auto colorOfFigureAt = [&](int x, int y) {
        figure->SetPos(x, y);
        game.frames(2);
        return colorAt(figure->position() + Vec2(0, 20));
    };
    // The peach stands at row 20: a figure at row 19 is nearer to the viewer and covers it, while
    // figures at rows 22 and 24 are covered.
    EXPECT_EQ(colorOfFigureAt(36, 19), kFigureColor);
    EXPECT_EQ(colorOfFigureAt(44, 22), kPropColor);
    EXPECT_EQ(colorOfFigureAt(40, 24), kPropColor);

    scene.SetControlObject(figure->GetOid());
    const Color both = colorOfFigureAt(40, 24);
    // Behind the prop, the controlled figure shines through: green from the figure and blue from
    // the prop are both present.
    EXPECT_TRUE(both.g > 100 && both.b > 100);
}

TEST_F(MapPicture, PropsTakeTheColourModeOfTheGround) {
    DRMapManager::getInstance().setColorMatrix(kGreyMatrix);
    // The prop is pure blue, so red and blue can be equal only if the grey matrix reached it.
    const Color prop = colorAt(centerOf({40, 24}));
    EXPECT_EQ(prop.r, prop.b);
}

TEST_F(MapPicture, AMazeRepeatsTheGroundAndShowsWallsInPlaceOfProps) {
    const Color wall = Color::rgb(0x123456);
    provideFile("migong/wall.png", Image(128, 160, wall).toPng());
    ASSERT_TRUE(scene.loadFitMap(kPath, 0, 0, 8000, 2000));
    SceneManager::SetShowBlock(1);
    SceneManager::DelBlock(41, 22);
    // Cell 41, 22 has its middle at 664, 360, in the second column of the bottom row, which is
    // tile 17. The peach of the plain map stands close by and must not appear.
    EXPECT_EQ(colorAt(centerOf({41, 22})), tileColor(17));
    EXPECT_EQ(colorAt(centerOf({40, 22})), wall);
    EXPECT_EQ(colorAt(centerOf({42, 22})), wall);

    // One cell beyond the map in both directions is where the repeated ground starts again with
    // its bottom left tile, 16. The copies follow the cut size of 88 rows, not three whole tiles.
    const Cell inNextCopy{kMapCells.x + 1, kMapCells.y + 1};
    SceneManager::DelBlock(inNextCopy.x, inNextCopy.y);
    scene.SetViewPos(centerOf(inNextCopy));
    EXPECT_EQ(colorAt(centerOf(inNextCopy)), tileColor(16));

    // Loading the plain map again has to end the maze, or walls would still stand in place of the
    // prop.
    ASSERT_TRUE(scene.loadMap(kPath, 0, 0));
    EXPECT_EQ(colorAt(centerOf({40, 20})), kPropColor);
}

}  // namespace
}  // namespace vuro
