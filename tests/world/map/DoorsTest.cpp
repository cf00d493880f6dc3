/*
 * Plays the client against a test server to check what a map brings with it: doors, music, random
 * places, statues, house walls, floods and darkness. Tests move the player with goTo(), which has
 * the server transfer him and waits until the map is ready, and then look at the objects in the
 * scene, the requests the server got, or the state of MapManager. The second fixture runs with
 * drawing on and compares pixels of screenshots.
 */
#include "world/map/Doors.h"

#include "config/tasks/TaskNpcConf.h"
#include "config/world/house/HouseWallConf.h"
#include "core/audio/AudioMananger.h"
#include "core/state/PlayerOptions.h"
#include "engine/render/Image.h"
#include "engine/render/TextureCache.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "features/battle/fight/MapSide.h"
#include "features/login/LoginFlow.h"
#include "network/Protocol.h"
#include "support/OnlineGame.h"
#include "ui/scene/GameScene.h"
#include "world/house/HouseManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/MapDecorations.h"
#include "world/map/MapManager.h"
#include "world/map/MapMusic.h"
#include "world/map/extras/MapExtras.h"
#include "world/object/ObjectSpine.h"
#include "world/registry/ClientObjects.h"
#include "world/registry/ObjectMng.h"
#include "world/registry/ServerObjects.h"

namespace vuro {
namespace {

using namespace MapManager;
using namespace testing;

// Map numbers, and last the body number of the markers that stand at doors, by which the tests
// count them.
constexpr int kTown = 1001, kWilds = 1002, kInn = 1101, kDungeon = 2003, kMarkerBody = 9000;

class OnTheMap : public Test {
protected:
    explicit OnTheMap(bool draw = false) : game({.draw = draw}) { game.enterWorld(); }

    void awaitMap(int mapId) {
        // The number alone is not enough, the map must also be marked valid. A failed assertion
        // leaves only this helper, not the test that called it.
        ASSERT_TRUE(game.waitUntil([&] { return mMapId == mapId && mMapValid; })) << mapId;
    }

    void goTo(int mapId, Cell cell) {
        game.server.world.transfer(game.server.player(), {mapId, cell});
        // These frames let the transfer reach the client first. When the goal is the map already
        // shown, awaitMap() would otherwise be content with the old state at once.
        game.frames(3);
        awaitMap(mapId);
    }

    void tapGround(Cell cell) { game.touch(SceneManager::getInstance().toWorld(centerOf(cell))); }

    void tell(std::string_view script, const Value& data) {
        game.server.player().script(script, data);
        game.frames(3);
    }

    template <class Condition>
    static std::vector<BaseObject*> objectsWith(Condition condition) {
        std::vector<BaseObject*> found;
        for (KMBaseObject* each : DRObjectManager::getInstance().getAllBaseObjectList()) {
            // The scene also lists things that are not a BaseObject. They come back as null and
            // must be skipped before the condition looks at them.
            if (BaseObject* object = BaseObject::of(each); object && condition(*object)) found.push_back(object);
        }
        return found;
    }
    static std::vector<BaseObject*> markers() {
        return objectsWith([](const BaseObject& object) { return object.m_iBodyId == kMarkerBody; });
    }
    static std::map<std::string, BaseObject*> statues() {
        std::map<std::string, BaseObject*> byName;
        // Statues of the same name overwrite each other here, so copies have to be counted with
        // objectsWith().
        for (BaseObject* statue : objectsWith([](const BaseObject& object) { return object.m_bMapObj; }))
            byName[statue->mShowName] = statue;
        return byName;
    }
    static const std::string& music() { return AudioMananger::getInstance().playMusicFile(); }

    OnlineGame game;
};

TEST_F(OnTheMap, AStepIntoADoorLeadsToTheNextMapWithItsOwnMusic) {
    const struct {
        int from;
        Cell start, door;
        int to;
        const char* music;
        size_t doorsThere;
    } ways[] = {
        {kTown, {106, 70}, {106, 79}, kInn, "sound/room.mp3", 1},
        {kInn, {25, 20}, {25, 10}, kTown, "sound/town.mp3", 2},
        {kTown, {131, 148}, {131, 157}, kWilds, "sound/19022.mp3", 2},
        {kWilds, {174, 104}, {176, 113}, kDungeon, "sound/19034.mp3", 1},
    };
    for (const auto& way : ways) {
        goTo(way.from, way.start);
        game.server.requests.clear();
        // The tap is on the door itself, nine or ten cells away, so the player walks there and the
        // door opens on the way.
        tapGround(way.door);
        awaitMap(way.to);
        // A second on the new map shows that arriving near a door does not send the player
        // straight back. There must also have been just one request.
        game.wait(1);
        EXPECT_EQ(mMapId, way.to);
        EXPECT_EQ(music(), way.music);
        EXPECT_THAT(markers(), SizeIs(way.doorsThere));
        EXPECT_THAT(game.server.received(C2S_CHANGEMAP), SizeIs(1));
    }
}

TEST_F(OnTheMap, ADoorReachesFourCellsAndAsksOnceInHalfASecond) {
    // The server swallows the request, so the map stays and the requests can be counted. The
    // counts below are totals since the start.
    game.server.replaceFrame(C2S_CHANGEMAP, [](auto&, const auto&) {});
    const auto requestsAfter = [&](int x, int y) {
        CheckDoor(x, y);
        game.frames(2);
        return game.server.received(C2S_CHANGEMAP).size();
    };
    teleportersArr = {{20, 20}};
    // The reach is four cells on each axis by itself: 25 is five away and too far, while (16, 24)
    // is four away on both axes and still counts.
    EXPECT_EQ(requestsAfter(25, 20), 0);
    EXPECT_EQ(requestsAfter(20, 15), 0);
    EXPECT_EQ(requestsAfter(16, 24), 1);
    // Comes within half a second of the last request, so the total stays at 1. After the wait it
    // rises to 2.
    EXPECT_EQ(requestsAfter(20, 20), 1);
    game.wait(0.5);
    EXPECT_EQ(requestsAfter(20, 20), 2);
    EXPECT_EQ(game.server.received(C2S_CHANGEMAP)[0], Value::table({{"index", mapInfo->index}, {"dir", 2}}));

    game.wait(0.5);
    // On a house floor the door sends a script instead, and the count of map requests stays at 2.
    HouseManager::getInstance().SetFloor(1);
    EXPECT_EQ(requestsAfter(20, 20), 2);
    EXPECT_THAT(game.server.receivedScripts("house_jump"), SizeIs(1));

    HouseManager::getInstance().SetFloor(0);
    // With mg set, the door asks through yet another script, again without a map request.
    mapInfo->mg = 1;
    EXPECT_EQ(requestsAfter(20, 20), 2);
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_1001"), ElementsAre(Value::table({{"code", 2}})));
}

TEST_F(OnTheMap, MusicStartsOnlyWhenItChangesAndWaitsForTheEndOfABattle) {
    AudioMananger::getInstance().playMusic("sound/login.mp3");
    goTo(1003, {131, 67});  // another town
    // Both towns share their music, so nothing new starts and the login tune, put on by hand,
    // plays on. It stands in here as the sign that no start took place.
    EXPECT_EQ(music(), "sound/login.mp3");

    SceneManager::SetInFight(true);
    goTo(kWilds, {40, 16});
    EXPECT_EQ(music(), "sound/login.mp3");
    SceneManager::SetInFight(false);
    // The map changed during the fight without touching the music. This call after the fight makes
    // up for it.
    playMapBgMusic(true);
    EXPECT_EQ(music(), "sound/19022.mp3");

    // Back to the login window and into the same map again: the tune must be the map's, although
    // the map did not change.
    setLoginWin();
    game.enterWorld();
    awaitMap(kWilds);
    EXPECT_EQ(music(), "sound/19022.mp3");
}

TEST_F(OnTheMap, WhatALeftMapStillHadToLoadIsDropped) {
    goTo(kDungeon, {30, 22});
    // The first map must still have things to load when it is left, otherwise the rest of the test
    // would prove nothing.
    ASSERT_THAT(mLoadList, Not(IsEmpty()));
    goTo(kWilds, {174, 104});
    game.wait(5);
    const auto skeletons = objectsWith([](const BaseObject& object) { return object.bodySpine() != nullptr; });
    ASSERT_THAT(skeletons, Not(IsEmpty()));
    // All skeletons present must belong to the new map, where they flutter. The picture and the
    // background below must not turn up late either.
    for (const BaseObject* object : skeletons) EXPECT_EQ(object->bodySpine()->mSpriteSpineAction(), "flutter");
    EXPECT_FALSE(TextureCache::find("map/life/firelight.png"));
    EXPECT_EQ(SceneManager::getInstance().find("mapbackground"), nullptr);
}

TEST_F(OnTheMap, RandomPlacesAreFreeOrNone) {
    for (int round = 0; round < 50; ++round) {
        // Across 50 tries the place must be free and at least 5 but no more than 30 columns away.
        // Only x is measured.
        const Cell cell = GetRandomPos({131, 67}, 30).value();
        EXPECT_FALSE(SceneManager::IsBlock(cell.x, cell.y));
        EXPECT_THAT(std::abs(cell.x - 131), AllOf(Ge(5), Le(30)));
    }
    // Far outside the map there is no free cell, and the answer is empty instead of a bad place.
    EXPECT_EQ(GetRandomPos({-500, -500}), std::nullopt);
}

TEST_F(OnTheMap, ChampionsStandByRankOnTheirMapOnly) {
    Value champions = Value::list();
    // Seven champions, sent out of order. The first has the lowest value, 10, and is left out, and
    // the fifth has no record to build a figure from, so five statues remain. Second and third
    // share the value 80.
    for (const auto& [order, value] : {std::pair{3, 80}, {2, 80}, {1, 10}, {4, 99}, {5, 70}, {6, 60}, {7, 50}}) {
        const Value record = Value::table({{"3", valueToString("c", order)}, {"26", 1}});
        champions.append(
            Value::table({{"1", order}, {"3", order == 5 ? Value() : record}, {"4", "东海"}, {"5", value}}));
    }
    // The list is for map 1003 while the player is elsewhere: nothing may appear yet, but the list
    // has to be kept until he gets there.
    tell("S314", Value::table({{"4", 1003}, {"3", champions}}));
    EXPECT_THAT(statues(), IsEmpty());

    goTo(1003, {165, 120});
    auto standing = statues();
    ASSERT_THAT(standing, ElementsAre(testing::Key("c2"), testing::Key("c3"), testing::Key("c4"), testing::Key("c6"),
                                      testing::Key("c7")));
    EXPECT_EQ(standing["c4"]->position(), Vec2(2632, 2200));
    EXPECT_EQ(standing["c2"]->position(), Vec2(2577, 2145));
    EXPECT_EQ(standing["c6"]->position(), Vec2(2782, 2194));
    EXPECT_EQ(sevName(standing["c2"]->m_ullOid), "东海");

    goTo(kTown, {131, 67});
    EXPECT_THAT(statues(), IsEmpty());
}

TEST_F(OnTheMap, TheWorshippedStandInTheTown) {
    goTo(kTown, {131, 67});
    // The rank follows the value under "5", not the position in the table. It may be text, and
    // must be compared as a number: 1000 stands before "900", though as text it would sort behind
    // it. The third entry has its name and role only in the record under "8".
    const Value ranking = Value::table({
        {"1", Value::table({{"1", 71}, {"2", "second"}, {"5", "900"}, {"6", 1}})},
        {"2", Value::table({{"1", 72}, {"2", "first"}, {"5", 1000}})},
        {"3", Value::table({{"5", 5}, {"8", Value::table({{"3", "third"}, {"26", 5}})}})},
    });
    // Sent twice, because a new list must replace the statues and not double them. The number is
    // taken from the full list of objects, since the map by name would hide copies.
    for (int times = 0; times < 2; ++times) tell("L_S2C_M_6_2", ranking);
    ASSERT_THAT(objectsWith([](const BaseObject& object) { return object.m_bMapObj; }), SizeIs(3));
    auto standing = statues();
    EXPECT_EQ(standing.at("first")->position(), Vec2(2100, 930));
    // This entry names no role, and 4 is used in its place.
    EXPECT_EQ(standing.at("first")->mJob, 4);
    EXPECT_EQ(standing.at("first")->decorations().mTitleName, "星神荣耀");
    EXPECT_EQ(standing.at("second")->mJob, 1);
    EXPECT_EQ(standing.at("third")->position(), Vec2(2290, 955));
    goTo(kWilds, {40, 16});
    EXPECT_THAT(statues(), IsEmpty());
}

TEST_F(OnTheMap, WallMarkersTellWhereFurnitureMayHang) {
    for (const HouseWallRow& row : HouseWallConf::data()) {
        MapCheckHouseWall(row.mapid);
        game.frames(3);
        // The wall pieces start out invisible, one object for each piece of the row, and nothing
        // else on the map is hidden.
        EXPECT_THAT(objectsWith([](const BaseObject& object) { return !object.isVisible(); }), SizeIs(row.info.size()));
        ShowHouseWall(true);
        for (const WallPiece& piece : row.info) EXPECT_TRUE(CheckHouseWallObject(piece.x, piece.y)) << piece.body;
        // A point away from the wall pieces must be refused while they are there.
        EXPECT_FALSE(CheckHouseWallObject(650, 400));
    }
    // Once the map's objects are cleared, there is no wall left to hang things on.
    clearCurMapAnimate();
    EXPECT_FALSE(CheckHouseWallObject(1784, 1675));
}

TEST_F(OnTheMap, AReconnectOntoTheSameMapGoesOnLoadingIt) {
    goTo(kDungeon, {30, 22});
    ASSERT_THAT(mLoadList, Not(IsEmpty()));
    // Runs one loading step by hand, so that the reconnect comes in the middle of the work.
    timerLoad();
    checkReconnectEnterMap = [](bool sameMap) { return sameMap; };
    // The same map arrives again and the hook agrees that it is the same. It must not be loaded
    // anew, but what is still on the list has to be finished, so that no skeleton is left without
    // its sprite.
    onNewMap(*mapInfo);
    ASSERT_FALSE(mLoadingMap);
    ASSERT_TRUE(game.waitUntil([] { return mLoadList.empty(); }));
    game.frames(3);
    const auto skeletons = objectsWith([](const BaseObject& object) { return object.bodySpine() != nullptr; });
    ASSERT_THAT(skeletons, Not(IsEmpty()));
    for (const BaseObject* object : skeletons) EXPECT_TRUE(object->bodySpine()->mSpriteSpine());
}

// With drawing on, game.shot() gives pictures whose pixels can be checked.
class OnTheDrawnMap : public OnTheMap {
protected:
    OnTheDrawnMap() : OnTheMap(true) {}

    int brightnessAround(const std::string& shot, Cell cell) {
        const Image image = Image::load(game.shot(shot)).value();
        const Vec2 point = SceneManager::getInstance().toWorld(centerOf(cell));
        int sum = 0;
        // Averages the green of 20 pixels in a row, centred on the cell. Image rows count from the
        // top and the scene's y from the bottom, so y is turned round.
        for (int x = -10; x < 10; ++x) sum += image.at(int(point.x) + x, image.height - int(point.y)).g;
        return sum / 20;
    }
};

TEST_F(OnTheDrawnMap, ChampionsHaveTheirPedestalAndYardsTheirResident) {
    const auto bodiesShown = [](int body) {
        // An object counts only once its centre is set, so one that is merely listed under this
        // body number is not enough.
        return objectsWith(
            [&](const BaseObject& object) { return object.m_iBodyId == body && object.GetCenterPoint() != Vec2(); });
    };
    Value champions = Value::list();
    for (int order = 1; order <= 6; ++order) {
        const Value record = Value::table({{"3", valueToString("冠军", order)}, {"26", order}});
        champions.append(Value::table({{"1", order}, {"3", record}}));
    }
    goTo(kTown, {170, 122});
    tell("S314", Value::table({{"4", kTown}, {"3", champions}}));
    game.wait(1.5);
    game.shot("champions");
    ASSERT_THAT(bodiesShown(2113), SizeIs(2)) << "the pedestal and its block object";
    EXPECT_TRUE(SceneManager::IsBlock(168, 133));
    ASSERT_THAT(statues(), SizeIs(6));
    for (const auto& [name, statue] : statues()) {
        // Statues must be drawn after the pedestal, or it would cover them. They stand on blocked
        // ground, but none may stand inside a wall.
        EXPECT_GT(statue->order(), bodiesShown(2113)[1]->order()) << name;
        EXPECT_FALSE(
            SceneManager::IsBlock(cellAt(statue->position()).x, cellAt(statue->position()).y, BlockGrid::kWall))
            << name;
    }

    goTo(2052, {40, 34});
    game.wait(1.5);
    game.shot("yard");
    EXPECT_THAT(bodiesShown(2102), SizeIs(1));
}

TEST_F(OnTheDrawnMap, ANameCanBeReadBehindARoof) {
    // The other person stands 20 cells from the player, behind a roof that would cover the name if
    // it were drawn at the same depth.
    goTo(kTown, {200, 116});
    const ObjectRecord record{
        .oid = 77, .type = OBJECT_HUMAN, .walk = {.from = Cell{200, 136}}, .body = 1, .name = "屋后"};
    ObjectMng::onAddObject(record);
    game.wait(1.5);
    const Image image = Image::load(game.shot("name_behind_roof")).value();
    const Vec2 name = ObjectMng::getObject(77)->toWorld({0, -22});
    int lettered = 0;
    for (int x = -20; x < 20; ++x) {
        const Color pixel = image.at(int(name.x) + x, image.height - int(name.y));
        // Counts pixels in the green of the name, strong in green and weak in red, along one row
        // of 40. A few are enough, since that row only cuts through the letters.
        lettered += pixel.g > 200 && pixel.r < 60;
    }
    EXPECT_GT(lettered, 3);
}

TEST_F(OnTheDrawnMap, AFloodMovesOverTheWholeGroundUntilItsObjectGoes) {
    constexpr int kMeadow = 1007, kTask = 17825;
    goTo(kMeadow, {116, 30});
    // The controls are hidden, or their pixels would count as unchanged ground.
    sceneLayer(Layer::HomeLayer).setVisible(false);
    game.wait(4);
    const auto shot = [&](const std::string& name) { return Image::load(game.shot(name)).value(); };
    const auto percentChanged = [](const Image& from, const Image& to) {
        int changed = 0, all = 0;
        for (int y = 0; y < from.height; y += 8) {
            // Looks at every eighth pixel both ways and takes red values more than 6 apart as
            // changed, so slight noise does not count. An image of 80 by 80 gives 100 samples.
            for (int x = 0; x < from.width; x += 8, ++all) changed += std::abs(from.at(x, y).r - to.at(x, y).r) > 6;
        }
        return 100 * changed / all;
    };

    const Image dry = shot("meadow");
    ObjectMng::AddTaskNpc(kTask, Value::table({{"1", 1}, {"2", kMeadow}, {"3", TaskNpcConf::kFloodBody}}));
    returnToMap();  // from a fight
    // The task object exists but is not drawn as a figure. The flood has to come back by itself
    // after the return to the map, and over more than 85 percent of the view.
    EXPECT_FALSE(ObjectMng::GetTaskObjectByNpcid(1)->object->isDrawnInThisScene());
    game.frames(3);
    const Image wet = shot("flood");
    EXPECT_GT(percentChanged(dry, wet), 85);
    game.wait(1);
    // A second later a good part must differ again, which shows that the water moves and is not a
    // still picture.
    EXPECT_GT(percentChanged(wet, shot("flood_later")), 10);

    ObjectMng::DelTaskNpc(kTask);
    game.frames(3);
    // A few percent are allowed for, because the map need not look exactly the same twice.
    EXPECT_LT(percentChanged(dry, shot("meadow_again")), 5);
}

TEST_F(OnTheDrawnMap, TheDungeonIsDarkAwayFromThePlayerUnlessHeSwitchesThatOff) {
    // The first cell is 3 columns from the player and inside his light, the second 34 columns away
    // in the dark.
    constexpr Cell kNear{57, 59}, kFar{88, 56};
    goTo(kDungeon, {54, 60});
    sceneLayer(Layer::HomeLayer).setVisible(false);
    game.wait(6);
    // Both values are taken before the option is changed, as the measure for what follows. Without
    // the darkness the near cell must stay about as it was and only the far one become clearly
    // brighter.
    const int near = brightnessAround("dungeon_light", kNear), far = brightnessAround("dungeon_light", kFar);
    playerOptions().g_Config_close_lamp = true;
    game.frames();
    EXPECT_NEAR(brightnessAround("dungeon_no_light", kNear), near, 5);
    EXPECT_GT(brightnessAround("dungeon_no_light", kFar), far + 20);
}

}  // namespace
}  // namespace vuro
