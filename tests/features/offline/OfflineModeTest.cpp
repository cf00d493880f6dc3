/*
 * Checks the offline test mode from the outside: its start, its map loads, the bounds of the
 * avatar's scale and a walking crowd. Most cases change settings in the preparation step, since
 * the first load already builds its objects from them. Later steps call localtest directly and
 * settle before they look at the new objects.
 */
#include <set>

#include "base/Json.h"
#include "engine/world/SceneManager.h"
#include "features/offline/OfflineGame.h"
#include "features/offline/localtest.h"
#include "world/looks/ObjectRiding.h"

namespace vuro {
namespace {

TEST(OfflineMode, StartsOnTheTestMapWithAnAvatarThatTouchesWalk) {
    OfflineGame game(true);
    EXPECT_FALSE(IsPageShow("Login"));
    EXPECT_TRUE(game.seesText("本地测试"));
    EXPECT_EQ(MapManager::mMapId, 1001);
    EXPECT_EQ(game.avatar().m_ullOid, 2000001);
    EXPECT_EQ(game.avatar().body3D()->shownPartId(OBJECTBODY_WEAPON), 1003650);
    // Cells are 16 pixels wide and the position is a cell's centre: 64 * 16 + 8 = 1032 and 72 * 16
    // + 8 = 1160.
    EXPECT_EQ(game.textOf("LabelPos"), "坐标：(1032,1160)-(64,72)");
    game.shot("offline_start");

    game.touch(SceneManager::getInstance().toWorld(centerOf({74, 68})));
    game.wait(2);
    EXPECT_EQ(game.textOf("LabelPos"), "坐标：(1192,1096)-(74,68)");
    EXPECT_EQ(MapManager::plate().place, (Cell{74, 68}));
}

TEST(OfflineMode, IsOutOfReachWhileItIsOff) {
    // A plain Game leaves the offline setting alone, so neither the panel's module nor the script
    // entry may be registered.
    const Game game;
    EXPECT_FALSE(Registry::instance().findModule("localtestUI"));
    EXPECT_FALSE(Registry::instance().has("", "dump_script_register_data"));
}

TEST(OfflineMode, EveryLoadReplacesAllObjectsUnderNewIds) {
    OfflineGame game(false, [] {
        // Of these five entries two become objects, the first and the last. A body of 0, an id
        // given as text and a bodyInfo that is no table are passed over, as are the odd keys "-1"
        // and "note" within the first. With the avatar that makes three.
        applySettings(*parseJson(R"({"g_tester_ObjectList": [
            {"bodyInfo": {"0": 1000003, "1": 1000401, "2": 1000730, "-1": 5, "note": 7}, "posX": 60, "posY": 70},
            {"bodyInfo": {"0": 0}}, {"bodyInfo": {"0": "1000003"}}, {"bodyInfo": 5},
            {"bodyInfo": {"0": 1000201}, "posX": 66, "posY": 70}]})"));
    });
    ASSERT_EQ(ObjectMng::allObjects().size(), 3);
    BaseObject* const rider = ObjectMng::getObject(2000002);
    EXPECT_EQ(rider->getPos(), (Cell{60, 70}));
    EXPECT_TRUE(rider->body3D()->isRiding());
    EXPECT_EQ(rider->riding().mRealWingId, 1000730);

    localtest::switchMap(1101);  // the test map goes first
    game.settle();
    EXPECT_EQ(MapManager::mMapId, 1001);
    // The first load used 2000001 to 2000003, so ids go on counting and the new avatar gets
    // 2000004.
    EXPECT_EQ(game.avatar().m_ullOid, 2000004);
    EXPECT_EQ(ObjectMng::allObjects().size(), 3);
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), 2000004);

    settings().g_tester_local_mappath.clear();
    // With the test map's path cleared, no map at all, 0 and an unknown id must each start no
    // load.
    for (const std::optional<int> nowhere : {std::optional<int>(), {0}, {4242}}) localtest::switchMap(nowhere);
    EXPECT_FALSE(MapManager::mLoadingMap);

    settings().g_tester_playerBody = Value::table();
    localtest::switchMap(1101);
    game.settle();
    EXPECT_EQ(SceneManager::GetControlObjectId(), 2000004) << "without a new avatar the old one stays";

    // Reading the configuration again undoes both changes made above: the test map is back, and so
    // is a body from which an avatar can be built.
    localtest::reloadConfig();
    localtest::switchMap();
    game.settle();
    EXPECT_EQ(MapManager::plate().name, "本地测试");
    EXPECT_GT(game.avatar().m_ullOid, 2000004);
}

TEST(OfflineMode, ThePlayersScaleKeepsItsBounds) {
    OfflineGame game;
    // The order matters, as each step starts from the scale the last one left. The text "2" comes
    // after 1000, so reading it as a number would show up as a scale of 2.
    const std::pair<Value, float> steps[] = {{0.1, 0.1f}, {0.09, 0.1f}, {1000, 1000}, {1001, 1000}, {"2", 1000}};
    for (const auto& [asked, scale] : steps) {
        localtest::setPlayerScale(asked);
        EXPECT_FLOAT_EQ(game.avatar().scale().x, scale) << asked.toText();
    }
}

TEST(OfflineMode, ACrowdWithNamesKeepsWalkingOnFreeGround) {
    OfflineGame game(true, [] { localtest::crowdSize = 200; });
    game.wait(8);
    std::set<std::string> names;
    int walking = 0;
    for (const auto& figure : ObjectMng::allObjects()) {
        if (figure->isOwnPlayer()) continue;
        names.insert(figure->getObjName());
        walking += figure->IsInMove();
        EXPECT_FALSE(SceneManager::IsBlock(figure->GetPosX(), figure->GetPosY()));
        EXPECT_NE(figure->body3D()->shownPartId(OBJECTBODY_HAIR), 0);
    }
    EXPECT_EQ(ObjectMng::allObjects().size(), 201);
    // Leaves room for chance: up to nine repeated names and up to 29 figures that stand still at
    // this moment.
    EXPECT_GT(names.size(), 190);
    EXPECT_GT(walking, 170);
    game.shot("offline_crowd");
}

}  // namespace
}  // namespace vuro
