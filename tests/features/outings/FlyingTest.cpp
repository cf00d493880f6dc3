/*
 * Covers flying on a mount from the button down to the single frame. The Flying cases play against
 * the server: taking off, crossing blocked cells, landing, and being brought down by a map change
 * or a lost mount. The Sky cases place records on an open field and step a few frames at a time,
 * to check who is seen, the heights in mid-lift, the clouds and the timed processes. Flight shows
 * in three values that have to agree: the object's flag, its draw offset and the scale of the map.
 */
#include "Outing.h"
#include "core/KMTimer.h"
#include "core/constants/NodeTags.h"
#include "core/constants/ObjectKeys.h"
#include "features/settings/SetUpInfo.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "server/features/team/Rides.h"
#include "support/OpenField.h"
#include "world/fly/CloudLayer.h"
#include "world/fly/FlyManager.h"
#include "world/looks/ObjectRiding.h"

namespace vuro {
namespace {

constexpr int kSteward = 140603, kInn = 1101;

float mapScale() { return SceneManager::getInstance().getScale(); }

using Flying = Outing;

TEST_F(Flying, ARoleTakesOffFliesOverABlockedCellAndCannotLandOnIt) {
    EXPECT_FALSE(game.sees("btnMountFly"));
    takeFirstServiceOf(kSteward);
    const Cell ground = me().getPos();
    game.tap("btnMountFly");
    game.wait(1);
    EXPECT_FLOAT_EQ(mapScale(), 0.7f);
    // Flying only lifts the drawing by 140 pixels, and the position on the map stays on the
    // ground. The view follows the lifted figure, as the centre check below shows.
    EXPECT_EQ(me().drawOffset().y, 140);
    EXPECT_GT(me().GetBodyPartId(OBJECTBODY_MOUNT), 0);
    EXPECT_NEAR(onScreen(me().position() + me().drawOffset()).y, Director::windowSize().height / 2, 1);

    // Goes up from the starting cell to the nearest blocked one in the same column, which
    // therefore must have one.
    Cell roof = ground;
    while (!SceneManager::IsBlock(roof.x, roof.y)) ++roof.y;
    me().GotoPos(roof.x, roof.y);
    ASSERT_TRUE(game.waitUntil([&] { return !me().IsInMove(); }));
    EXPECT_EQ(me().getPos(), roof);
    game.tap("btnMountFly");
    EXPECT_TRUE(game.isTold("这里无法降落"));
    game.shot("outings/flying");

    // He logs in again above the blocked cell and must still be in the air.
    relogin();
    EXPECT_TRUE(me().m_bFlyObject && me().riding().isOnFlyMount());
    me().GotoPos(ground.x, ground.y);
    ASSERT_TRUE(game.waitUntil([&] { return !me().IsInMove(); }));
    game.tap("btnMountFly");
    game.wait(1);
    EXPECT_EQ(std::tuple(me().m_bFlyObject, me().drawOffset().y, mapScale()), std::tuple(false, 0.f, 1.f));
    // After landing neither the clouds nor the timer that drives the processes may be left
    // running.
    EXPECT_FALSE(FlyManager::isShowCloud() || KMTimer::isTimerActive("FlyManager.processAll"));
    game.shot("outings/landed");

    game.tap("btnMountFly");
    game.wait(1);
    // The inn allows no flight, so arriving there ends it. The direct request below shows that the
    // server refuses too, not just the hidden button.
    game.server.world.transfer(game.server.player(), *server::entranceOf(kInn));
    awaitMap(kInn);
    EXPECT_EQ(std::pair(me().m_bFlyObject, mapScale()), std::pair(false, 1.f));
    EXPECT_FALSE(game.sees("btnMountFly"));
    NetSendScript("c2s_mount_fly", Value::table({{"fly", 1}}));
    EXPECT_TRUE(game.isTold("这里不能飞行"));
}

TEST_F(Flying, WhoLosesHisMountInTheAirComesDownOnAFreeCell) {
    takeFirstServiceOf(kSteward);
    game.tap("btnMountFly");
    game.wait(1);
    Cell roof = me().getPos();
    while (!SceneManager::IsBlock(roof.x, roof.y)) ++roof.y;
    // Puts him over a blocked cell first, so that simply dropping him where he is would leave him
    // stuck.
    game.server.world.transfer(game.server.player(), {kTown, roof});
    server::setMount(game.server.player(), 0);
    game.wait(1);
    EXPECT_FALSE(me().m_bFlyObject || SceneManager::IsBlock(me().GetPosX(), me().GetPosY()));
}

using Sky = OpenField;

TEST_F(Sky, OnlyAFlyerSeesAFlyerAndALiftTurnsRoundHalfWay) {
    const Value flyer = record(oid(1), OBJECT_HUMAN, {135, 68}, {{g_OBJ_FLY, 1}});
    BaseObject& other = add(flyer);
    EXPECT_FALSE(other.isVisible());
    add(flyer);
    EXPECT_FALSE(other.isVisible()) << "also after a second record";

    me().riding().setObjectFly(true, true);
    EXPECT_TRUE(other.isVisible());
    game.frames(6);
    // After six frames the lift is at 56 of 140 pixels, or 40 percent.
    EXPECT_NEAR(me().drawOffset().y, 56, 10);
    EXPECT_NEAR(me().mObjectScale, 1.08, 0.015);
    me().riding().setObjectFly(false, true);
    game.frames(3);
    // Turned round, it sinks from the height it had reached, so three frames bring it to half of
    // 56. Starting again from the top would show a far greater height.
    EXPECT_NEAR(me().drawOffset().y, 28, 10);
    game.frames(5);
    EXPECT_EQ(std::tuple(me().drawOffset().y, mapScale(), other.isVisible()), std::tuple(0.f, 1.f, false));

    FlyManager::showMapSky(true);
    // The first call zooms out at once and the second zooms back gradually. After three frames the
    // scale is still near 0.7; a zoom that began at 1 would fail here.
    FlyManager::showMapSky(false, true);
    game.frames(3);
    EXPECT_LT(mapScale(), 0.8) << "from where the instant zoom has left it";
}

TEST_F(Sky, WhoseFlyingMountIsNotShownStandsOnACloud) {
    constexpr int kCrane = 201;
    BaseObject& other = add(record(77, OBJECT_HUMAN, {135, 68}, {{g_OBJ_FLY, 1}}));
    me().riding().setObjectFly(true, false);
    other.riding().SetMount(kCrane);
    // The third pass shows the mount again, to see that the cloud is taken away as well as added.
    for (const bool shown : {true, false, true}) {
        applySetUpInfo({.othersMounts = shown});
        game.frames(2);
        EXPECT_EQ(other.GetBindEffect(OBJECTBODY_CLOUD) == nullptr, shown);
    }
}

TEST_F(Sky, CloudsWrapAroundAndAProcessStartedInATickWaitsForTheNext) {
    const auto clouds = make<CloudLayer>(SpriteFrameCache::load(FlyManager::m_skyRawTexture)->texture);
    clouds->cloudMove({1500, 10});
    clouds->cloudMove({50, -30});
    // The moves add up to (1550, -20). Wrapping at 1536 and 768 gives 1550 - 1536 = 14 and -20 +
    // 768 = 748.
    EXPECT_NEAR(clouds->scrolled().x, 14, 0.01);
    EXPECT_NEAR(clouds->scrolled().y, 748, 0.01);

    // Static, so the lambdas can use it without capturing anything.
    static std::string ran;
    FlyManager::startProcess("a", [](float) {
        ran += "a";
        // Stops itself and starts another process while the processes are being run. "b" must not
        // run in this same tick, so the text is "a" first and "abb" two frames later.
        FlyManager::stopProcess("a");
        FlyManager::startProcess("b", [](float) { ran += "b"; });
    });
    ASSERT_TRUE(game.waitUntil([] { return !ran.empty(); }));
    EXPECT_EQ(ran, "a");
    game.frames(2);
    EXPECT_EQ(ran, "abb");
}

}  // namespace
}  // namespace vuro
