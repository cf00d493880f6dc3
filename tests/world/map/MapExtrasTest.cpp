/*
 * Writes small map files, loads them and checks what their sections turn into: background tiles,
 * lights, particles, skeletons, clouds and callbacks. The fixture's load puts the given sections
 * behind an empty block grid and hands the file to loadFile, which releases the previous map
 * before it loads the scene and then the extras. Tiles and skeletons pass through the shared
 * mLoadList, which shrinks as frames run, so tests that need them wait on that list or on a
 * condition. Loading an empty string afterwards shows that extras and settings go away with their
 * map.
 */
#include "world/map/extras/MapExtras.h"

#include "base/Log.h"
#include "base/Text.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/state/PlayerOptions.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/io/Files.h"
#include "engine/map/DRMapManager.h"
#include "engine/model/Light.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/ParticleSystem.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "support/CallLog.h"
#include "support/Game.h"
#include "world/fly/CloudLayer.h"
#include "world/map/MapLook.h"
#include "world/map/MapManager.h"
#include "world/map/extras/MapAnimations.h"
#include "world/map/extras/MapBackground.h"
#include "world/map/extras/MapLights.h"
#include "world/object/BaseObject.h"
#include "world/object/ObjectSpine.h"
#include "world/object/ObjectSurroundings.h"

namespace vuro {
namespace {

using namespace MapManager;
using namespace testing;

constexpr char kSkeleton[] = "jsonpath = map/life/seal.json\natlaspath = map/life/seal.atlas\naction = turn\n";

class MapExtras : public Test {
protected:
    // An open map of 8192 by 4096 pixels with these sections.
    void load(const std::string& sections, Cell arrival = {}) {
        // The grid is 32 characters wide and 16 high, so on a map of 8192 by 4096 pixels one
        // character covers 256 by 256 pixels.
        std::string text = "[map]\nsquare = 16\n[blocks]\n";
        for (int row = 0; row < 16; ++row) text += std::string(32, '.') + "\n";
        const std::string path = Files::writableFolder() + "/test.map";
        // A failed ASSERT leaves only this helper, not the test that called it. The same file is
        // overwritten by each load.
        ASSERT_TRUE(Files::write(path, text + sections));
        loadFile(path, arrival);
    }

    void loadFile(const std::string& path, Cell arrival = {}) {
        showScene();
        releaseMapInfo();
        // Cleared after the release and before the load, so the collected lines belong to the new
        // map alone.
        Log::clearCollected();
        ASSERT_TRUE(scene.loadMap(path, arrival.x, arrival.y));
        loadMapInfo(path, arrival.x, arrival.y);
    }

    void loadBackground(int missingTile = -1) {
        // A background of 4096 by 2048 pixels has 16 columns and 8 rows of 256 pixel tiles,
        // numbered 0 to 127. The cached names have a forward slash while the section below has a
        // backslash, so the tiles are found only if the loader converts it.
        for (int number = 0; number < 128; ++number) {
            if (number != missingTile) TextureCache::add(strformat("far/sky_%03d.jpg", number), Image(4, 4, kWhite));
        }
        load("[ext]\nmapbg = far\\sky.jpg\nmapbgwidth = 4096\nmapbgheight = 2048\nbgzorder = -3\n");
    }

    // A tile's sprite can exist before its texture arrives, so only tiles with a texture count as
    // shown. The cast relies on the background having nothing but sprites as children.
    static std::vector<Node::Tag> shownTiles() {
        std::vector<Node::Tag> tags;
        for (Node* tile : mapBackground()->children()) {
            if (static_cast<Sprite*>(tile)->texture()) tags.push_back(tile->tag());
        }
        return tags;
    }

    // Gives null when nothing in the scene has the name, which is how tests see that an object
    // went with its map.
    template <class T = BaseObject>
    T* named(std::string_view name) const {
        return scene.find<T>(name);
    }

    // Must stay declared before scene: members are initialised in order, so the game is set up
    // before getInstance is called.
    Game game;
    SceneManager& scene = SceneManager::getInstance();
};

TEST_F(MapExtras, TheFirstViewOfTheBackgroundLoadsAtOnceAndTheRestAFewAtATime) {
    loadBackground();
    // A tag is row * 100 + column, both counted from 1 and rows from the top. The 1280 by 720 view
    // starts at the lower left corner, so 6 columns of the lowest 3 rows are filled at once, 18
    // tiles of 128.
    EXPECT_THAT(shownTiles(),
                ElementsAre(601, 602, 603, 604, 605, 606, 701, 702, 703, 704, 705, 706, 801, 802, 803, 804, 805, 806));
    EXPECT_EQ(mapBackground()->child(702)->position(), Vec2(256, 256));
    EXPECT_EQ(mapBackground()->child(702)->order(), -3);

    std::vector<size_t> waiting{mLoadList.size()};
    while (waiting.size() < 4) {
        ASSERT_TRUE(game.waitUntil([&] { return mLoadList.size() != waiting.back(); }));
        waiting.push_back(mLoadList.size());
    }
    // The 128 - 18 = 110 remaining tiles wait in the list. The first step takes one of them, the
    // next two take three each.
    EXPECT_THAT(waiting, ElementsAre(110, 109, 106, 103));
    timerLoad();  // as if frames came slowly
    EXPECT_EQ(mLoadList.size(), 102);
    EXPECT_TRUE(game.waitUntil([] { return shownTiles().size() == 128; }));
}

TEST_F(MapExtras, AMissingTileLeavesOnlyItsOwnGap) {
    // Tile 81 is 5 * 16 + 1, the sixth row and second column, hence tag 602. The other 17 tiles of
    // the first view must still appear.
    loadBackground(81);
    EXPECT_THAT(shownTiles(), AllOf(SizeIs(17), Not(Contains(602)), Contains(603)));
    EXPECT_THAT(Log::collected(), HasSubstr("far/sky_081.jpg"));
}

TEST_F(MapExtras, TheBackgroundCrossesItsOwnSizeWhileTheViewCrossesTheMap) {
    loadBackground();
    scene.setViewCenterOffset({});
    // Each pair is a view position and the expected corner of the background. Over the whole map
    // the corner travels by view size minus background size, 1280 - 4096 = -2816 and 720 - 2048 =
    // -1328, so the middle of the map gives half of that, -1408 and -664. Zoom must change neither
    // the corner nor the width.
    const std::pair<Vec2, Vec2> corners[] = {
        {{0, 0}, {0, 0}}, {{4096, 2048}, {-1408, -664}}, {{8192, 4096}, {1280 - 4096, 720 - 2048}}};
    for (const float zoom : {1.f, 0.7f}) {
        scene.setScale(zoom);
        for (const auto& [view, corner] : corners) {
            scene.SetViewPos(view);
            const Rect box = mapBackground()->worldBox();
            EXPECT_NEAR((box.origin() - corner).length(), 0, 0.1) << zoom << " at " << view.x;
            EXPECT_NEAR(box.width, 4096, 0.1);
        }
    }
    // A width of 255 is less than one 256 pixel tile, so no background is made although the height
    // would do.
    load("[ext]\nmapbg = far/sky.jpg\nmapbgwidth = 255\nmapbgheight = 2048\n");
    EXPECT_EQ(mapBackground(), nullptr);
}

TEST_F(MapExtras, TheNearestPointLightThatReachesGivesItsFlag) {
    // The count of 12 covers gaps in the numbering, and absent sections are passed over. Point
    // lights take the flags 16, 32 and 64 in the order of their sections; the fourth, light9, gets
    // none.
    load(
        "[light]\nnumber = 12\n[light1]\ntype = PointLight\nrgn = 100\n[light2]\ntype = DirectionLight\nz = -1\n"
        "[light3]\ntype = PointLight\nx = 50\nrgn = 100\n[light8]\ntype = PointLight\nx = 500\nrgn = 1000\n"
        "[light9]\ntype = PointLight\nx = 2000\nrgn = 100\n");
    // At 25 both light1 and light3 are 25 away and the earlier one wins. At 300 those two are out
    // of their range of 100, so light8, 200 away, answers with 64. At 2000 light8 is 1500 away,
    // beyond its 1000, and light9 has no flag to give.
    for (const auto& [x, flag] : {std::pair{10, 16u}, {25, 16u}, {40, 32u}, {300, 64u}, {2000, 0u}})
        EXPECT_EQ(objectSurroundings().getActivePointLightMask({x, 0}), flag) << x;
    EXPECT_EQ(named<Light>("directionLightTag")->getLightFlag(), 8);
    load("");
    EXPECT_EQ(getActivePointLightMask({10, 0}), 0);
    EXPECT_EQ(named<Light>("directionLightTag"), nullptr);
}

TEST_F(MapExtras, TheAmbientLightShadesWithThePlayersDistance) {
    // Within the range each channel is its colour plus attenuation * distance / range, so red at
    // 100 of 200 is 100 + 150 / 2 = 175. Results are clamped: at 180 red is 100 - 270, thus 0, and
    // green 80 + 810, thus 255, while blue without attenuation stays 60. At the full range, or
    // with no attenuation at all, the light is white.
    const struct {
        const char* change;
        int distance;
        Color color;
    } cases[] = {
        {"attenuationR = 150\nattenuationG = 170\nattenuationB = 190", 0, {100, 80, 60}},
        {"attenuationR = 150\nattenuationG = 170\nattenuationB = 190", 100, {175, 165, 155}},
        {"attenuationR = 150", 200, kWhite},
        {"attenuationR = -300\nattenuationG = 900", 180, {0, 255, 60}},
        {"", 0, kWhite},
    };
    for (const auto& [change, distance, color] : cases) {
        load(std::string("[light]\nnumber = 1\n[light1]\ntype = AmbientLight\nrgn = 200\nr = 100\ng = 80\nb = 60\n") +
             change);
        // The tint stays white until the player's position is first reported.
        EXPECT_EQ(named<Light>("ambientLightTag")->tint(), kWhite);
        objectSurroundings().playerPositionChanged({0, distance});
        EXPECT_EQ(named<Light>("ambientLightTag")->tint(), color) << change << " at " << distance;
    }
}

TEST_F(MapExtras, ExtrasSortAmongTheObjectsAsTheirSectionsSay) {
    const std::string petals = "path = particle\\map\\petals.plist\nx = 100\ny = 50\n";
    // The bonesprite sections name no skeleton files, yet their objects are made and sorted. A
    // deep value is the order itself, while deepType chooses a base that deepoffset shifts. With
    // forceZOrder the object becomes the last child of the scene instead of sorting in the object
    // layer.
    load(
        "[animations]\nring resdata/effect/9000.pg2 0 0\n[anicamera]\nnumber = 2\nanicamera1 = ring,front,4,x\n"
        "anicamera2 = ring\n[particle]\nnumber = 2\n[particle1]\nname = fixed\ntag = 7\ndeep = 40\n" +
        petals + "[particle2]\nname = front\ndeepType = front\ndeepoffset = 2\n" + petals +
        "[bonesprite]\nnumber = 2\n[bonesprite1]\nname = low\nx = 0\ny = 0\nbgsprite = 1\ndeepType = shadow\n"
        "deepoffset = 3\n[bonesprite2]\nname = last\nforceZOrder = 1\n");
    DRObjectManager& layer = DRObjectManager::getInstance();
    layer.touchableAt({});  // sorts
    EXPECT_EQ(layer.child(7)->order(), 40);
    EXPECT_EQ(layer.child("front")->order(), KMZ_OBJECTFRONT_ZORDER - 198);
    EXPECT_EQ(layer.child("low")->order(), KMZ_SHADOW_DEFZORDER + 15);
    EXPECT_EQ(scene.children().back(), named("last"));
    EXPECT_EQ(layer.getAllBaseObjectList().back()->order(), KMZ_OBJECTFRONT_ZORDER + 20 + 4 - 40);

    // The option acts on particles that already exist, from the next tick on.
    playerOptions().g_Config_close_effect = true;
    tick();
    EXPECT_FALSE(layer.child("front")->isVisible());

    load("");
    EXPECT_EQ(layer.childCount(), 0);
    EXPECT_EQ(named("last"), nullptr);
}

TEST_F(MapExtras, BrokenSectionsAreSkippedWithALogLine) {
    // A copy of a particle file that loads well elsewhere, so particle2 can only be refused for
    // where it lies, not for its content.
    const std::string outside = Files::writableFolder() + "/outside.plist";
    Files::write(outside, *Files::read("particle/map/petals.plist"));
    load(
        "[ext]\nmapbg = far/sky.jpg\nmapbgwidth = 2000000000\nmapbgheight = 2000000000\n"
        "[light]\nnumber = 2\n[light1]\ntype = Candle\n[light2]\ntype = PointLight\nrgn = 50\n"
        "[particle]\nnumber = 3\n[particle1]\npath = particle/none.plist\n[particle2]\npath = " +
        outside +
        "\n[particle3]\nname = good\npath = particle/map/petals.plist\nx = 2147483647\ny = -2147483647\n"
        "deepoffset = 2147483647\n[bonesprite]\nnumber = 2\n[bonesprite1]\njsonpath = map/none.json\n"
        "atlaspath = map/none.atlas\n[bonesprite2]\nname = seal\n" +
        kSkeleton + "[anicamera]\nnumber = 1\nanicamera1 = nobody,front\n");
    game.wait(1);
    for (const char* skipped :
         {"background skipped", "[light1]", "[particle1]", "[particle2]", "[bonesprite1]", "[anicamera1]"})
        EXPECT_THAT(Log::collected(), HasSubstr(skipped));
    // The light after the broken one still gets 16, so a skipped section uses up no flag.
    EXPECT_EQ(getActivePointLightMask({}), 16);
    EXPECT_GT(named<ParticleSystem>("good")->particleCount(), 0);
    EXPECT_EQ(named("seal")->bodySpine()->mSpriteSpineAction(), "turn");

    load("[particle]\nnumber = 2000000000\n");  // and ends
}

TEST_F(MapExtras, SkeletonsComeOneAStepAndStandStillInABattle) {
    const std::string wings =
        "jsonpath = map/life/butterflies.json\natlaspath = map/life/butterflies.atlas\naction = flutter\n";
    load("[bonesprite]\nnumber = 3\n[bonesprite1]\nname = early\n" + wings + "[bonesprite2]\n" + wings +
         "[bonesprite3]\nname = late\n" + wings);
    const auto skeleton = [&](const char* name) { return named(name)->bodySpine()->mSpriteSpine(); };
    ASSERT_TRUE(game.waitUntil([&] { return mLoadList.size() < 2; }));
    // The list has to pass through exactly 1, which shows that a step takes a single skeleton. The
    // pause is then set while one is still waiting.
    EXPECT_EQ(mLoadList.size(), 1);
    setAllMapSpinePause(true);
    ASSERT_TRUE(game.waitUntil([&] { return skeleton("late"); }));
    for (const bool paused : {true, false}) {
        setAllMapSpinePause(paused);
        for (const char* name : {"early", "late"}) {
            // A bone that keeps its place over five frames stands for a paused skeleton, so the
            // comparison must equal the pause flag.
            const auto before = skeleton(name)->bonePosition("one");
            game.frames(5);
            EXPECT_EQ(skeleton(name)->bonePosition("one") == before, paused) << name;
        }
    }
}

TEST_F(MapExtras, WhatIsStillLoadingIsDroppedWithItsMap) {
    load(std::string("[bonesprite]\nnumber = 1\n[bonesprite1]\nname = seal\n") + kSkeleton);
    timerLoad();  // its picture is on the way
    // The reference keeps the node alive beyond its map, so the late picture could still find it;
    // even then no skeleton may be attached.
    const Ref<Node> kept = named("seal")->shared_from_this();
    load("");
    game.wait(1);
    EXPECT_EQ(BaseObject::of(kept.get())->bodySpine()->mSpriteSpine(), nullptr);

    loadBackground();
    timerLoad();
    load("");
    EXPECT_THAT(mLoadList, IsEmpty());
    game.wait(1);  // the tile's texture finds its sprite gone
}

TEST_F(MapExtras, TheSkyFollowsTheMap) {
    // A cloud speed of 9999 is taken as written, while -10000 falls back to the default of -24,
    // the same value an empty map gives.
    load("[ext]\nskymap = 1\nskytype = 1\ncloudxspeed = 9999\ncloudyspeed = -10000\ngridTrans = 0\n");
    const auto* clouds = SceneManager::getInstance().child<CloudLayer>("m_cloudObject");
    ASSERT_TRUE(clouds && clouds->isVisible());
    EXPECT_EQ(clouds->speed, Vec2(9999, -24));
    EXPECT_EQ(static_cast<Sprite*>(clouds->children()[0])->texture(),
              SpriteFrameCache::load("res/particle/sky2.png")->texture);
    EXPECT_FALSE(mIsGridTrans);
    // The cloud layer survives the change of map and is only hidden, so the pointer stays usable
    // below.
    load("");
    EXPECT_FALSE(clouds->isVisible());
    EXPECT_EQ(clouds->speed, Vec2(32, -24));
    EXPECT_TRUE(mIsGridTrans);
}

TEST_F(MapExtras, AfterLoadCallsReplaceEachOtherAndMayLeaveWhileTheyRun) {
    std::string heard;
    registerAfterLoadMapCall("a", [&] { heard += "old "; });
    // The second registration under "a" replaces the first, so "old " is not heard. It removes
    // itself during the first pass, which must not keep "b" from running; the second pass then has
    // only "b" left.
    registerAfterLoadMapCall("a", [&] { heard += unregisterAfterLoadMapCall("a") ? "new " : "lost "; });
    registerAfterLoadMapCall("b", [&] { heard += "other "; });
    afterLoadMapCall();
    afterLoadMapCall();
    EXPECT_EQ(heard, "new other other ");
    EXPECT_FALSE(unregisterAfterLoadMapCall("a"));
}

TEST_F(MapExtras, EveryMapHasAllThatItsSectionsAndItsRowName) {
    std::set<std::string> seen;
    for (const MapRow& row : MapInfoConf::data()) {
        EXPECT_TRUE(Files::exists("sound/" + std::string(row.music))) << row.music;
        // Rows may share a map file, so each file is loaded once, but the music is checked before
        // this for every row.
        if (!seen.insert(row.path()).second) continue;
        loadFile(row.path());
        ASSERT_TRUE(game.waitUntil([] { return mLoadList.empty(); }));
        game.frames(2);
        // The cut-off "an't load" matches the message with a large or a small first letter.
        EXPECT_THAT(Log::collected(), Not(AnyOf(HasSubstr("skipped"), HasSubstr("an't load")))) << row.path();
    }
    EXPECT_THAT(TextureCache::missingImages(), Not(Contains(AnyOf(HasSubstr("map/"), HasSubstr("particle/")))));
}

}  // namespace
}  // namespace vuro
