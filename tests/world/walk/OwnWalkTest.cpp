/*
 * Checks the player's own walking, from the tap on the ground to what the server is told. Tests
 * tap, drag or call GotoPos, let game time pass, and compare the player's cell with the requests
 * the server has received. Those requests pile up during a test, so counts include earlier steps
 * unless the list is cleared. Much depends on time: walks are held back, hasty taps are dropped
 * and positions are reported at intervals, so the waits are part of what is tested.
 */
#include "world/walk/OwnWalk.h"

#include "base/Clock.h"
#include "core/constants/ObjectKeys.h"
#include "core/state/Observer.h"
#include "engine/widget/Panel.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "support/OpenField.h"
#include "support/Peer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/HomeSignals.h"
#include "ui/scene/GameScene.h"
#include "world/click/GuidedWalk.h"
#include "world/house/HouseManager.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using namespace ObjectMng;
using testing::ElementsAre;

class OwnWalk : public OpenField {
protected:
    // Two frames pass first, so that what was just sent can reach the server. The result holds the
    // target column of every walk received so far, not only the new ones.
    std::vector<int> sentTargets() {
        game.frames(2);
        std::vector<int> columns;
        for (const Value& sent : game.server.received(C2S_WALKTO)) columns.push_back(sent["ex"].toInt());
        return columns;
    }
};

TEST_F(OwnWalk, ATapWalksRoundAWallAndTheOthersHearOfIt) {
    std::vector<Cell> wall;
    // The wall crosses the straight way along row 68, so the player must go round one of its ends.
    for (int y = 60; y <= 76; ++y) wall.push_back({136, y});
    showField(wall);
    Peer peer(game.server, "路人甲");
    peer.enter();
    await(peer.oid());
    const size_t objects = DRObjectManager::getInstance().childCount();

    constexpr Cell kTarget{142, 68};
    tapGround(kTarget);
    EXPECT_EQ(DRObjectManager::getInstance().childCount(), objects + 1);  // the marker
    // The condition is asked again while he walks, so it also checks that he never stands on a
    // blocked cell along the way.
    ASSERT_TRUE(game.waitUntil([] {
        EXPECT_FALSE(SceneManager::IsBlock(me().GetPosX(), me().GetPosY()));
        return !me().IsInMove();
    }));
    letAllArrive();
    EXPECT_EQ(me().getPos(), kTarget);
    EXPECT_EQ(MapManager::plate().place, kTarget);
    EXPECT_EQ(game.server.player().role.place.cell, (server::Cell{kTarget.x, kTarget.y}));
    EXPECT_THAT(peer.received(S2C_WALKTO), testing::Contains(walk(m_selfOid, kHome, kTarget)));
    EXPECT_LE(game.server.received(C2S_CURRPOS).size(), 4u);
    EXPECT_EQ(DRObjectManager::getInstance().childCount(), objects);
}

TEST_F(OwnWalk, SendsTheFirstAndTheNewestWalkOfHalfASecond) {
    // The walk to 150 goes out at once. 151 and 152 fall into the same half second, where the
    // newer replaces the older, so only 152 follows.
    for (const int x : {150, 151, 152}) me().GotoPos(x, 68);
    EXPECT_THAT(sentTargets(), ElementsAre(150));
    game.wait(0.6);
    EXPECT_THAT(sentTargets(), ElementsAre(150, 152));

    me().GotoPos(153, 68);
    // After the actions are stopped, the walk to 154 is never sent; the one to 100, more than five
    // seconds later, goes out within two frames.
    me().stopAllActions();
    me().GotoPos(154, 68);
    game.wait(5.5);
    me().GotoPos(100, 68);
    EXPECT_THAT(sentTargets(), ElementsAre(150, 152, 153, 100));
}

TEST_F(OwnWalk, AWalkIsSentOnceUnlessItWasHeldBackOrUndone) {
    // Tries the same walk each time and returns the total sent so far, so an unchanged number
    // means that this try sent nothing.
    const auto tryWalk = [&] {
        me().GotoPos(150, 68);
        me().StopMove();
        game.wait(0.7);
        return sentTargets().size();
    };
    // A map change sent 200 ms ago holds the first try back. The second is sent, the third is a
    // repeat and stays unsent, and a reset of the position makes the same walk worth sending
    // again.
    MapManager::mSendChangeMapTime = static_cast<double>(Clock::monotonicMs() - 200);
    EXPECT_EQ(tryWalk(), 0u);
    EXPECT_EQ(tryWalk(), 1u);
    EXPECT_EQ(tryWalk(), 1u);
    hear(S2C_RESETPOS, Value::table({{"oid", m_selfOid}, {"x", kHome.x}, {"y", kHome.y}}));
    EXPECT_EQ(tryWalk(), 2u);
}

TEST_F(OwnWalk, ReportsAFreeCellAndNoneOfTheMapBefore) {
    // The player is put on a blocked cell whose diagonal neighbour is blocked too; the report
    // names 50, 49 instead.
    showField({{50, 50}, {49, 49}});
    me().SetPos(50, 50);
    game.wait(1.2);
    me().SetPos(70, 70);
    // The new map value comes before the next report is due, so the cell 70, 70 is never told.
    ++MapManager::loadMapValue;
    game.wait(1.2);
    EXPECT_THAT(game.server.received(C2S_CURRPOS), ElementsAre(Value::table({{"oid", Value::list({m_selfOid})},
                                                                             {"x", Value::list({50})},
                                                                             {"y", Value::list({49})},
                                                                             {"f", Value::list({me().m_iFaceDir})}})));
}

TEST_F(OwnWalk, TellsAfterAFightWhereItInterruptedHim) {
    showField();
    me().SetPos(60, 60);
    SceneManager::SetInFight(true);
    // Longer than a report takes outside a fight, so the empty list shows that the fight holds it
    // back.
    game.wait(1.2);
    EXPECT_THAT(game.server.received(C2S_CURRPOS), testing::IsEmpty());
    SceneManager::SetInFight(false);
    game.wait(1.2);
    EXPECT_EQ(game.server.player().role.place.cell, (server::Cell{60, 60}));
}

TEST_F(OwnWalk, ATaskHearsOfArrivalInterruptionAndAMissingNpc) {
    std::vector<TaskResult> results;
    const auto guide = [&](Cell target) {
        StoryTaskData::setTaskCallback([&](TaskResult result) { results.push_back(result); });
        me().GotoPos(target.x, target.y);
    };
    guide({135, 68});
    letAllArrive();
    // Taking the results out empties the list, so each step sees only its own.
    EXPECT_THAT(std::exchange(results, {}), ElementsAre(TaskResult::Arrived));

    int refusals = 0;
    TipsLayer::Instance().showAlertByCountDown_2_Cancel = [&] { ++refusals; };
    guide({200, 68});
    // The tap starts another walk before the guided one is done: the task hears of one
    // interruption, and of no arrival when the second walk ends.
    tapGround({125, 70});
    letAllArrive();
    EXPECT_THAT(std::exchange(results, {}), ElementsAre(TaskResult::Interrupted));
    EXPECT_EQ(refusals, 1);

    StoryTaskData::npcid = 140001;
    // He is already at the target, but the NPC is not there. The task hears nothing and the id
    // moves to waitnpcid until a figure with that id appears.
    guide(me().getPos());
    game.wait(0.5);
    EXPECT_EQ(StoryTaskData::waitnpcid, 140001);
    EXPECT_THAT(results, ElementsAre());
    add(record(oid(1), OBJECT_NPC, me().getPos(), {{g_OBJ_ID, 140001}}));
    game.wait(1.5);
    EXPECT_THAT(results, ElementsAre(TaskResult::Arrived));
}

TEST_F(OwnWalk, TapsCountOnlyWhenThePlayerMayWalk) {
    struct Case {
        const char* name;
        void (*prepare)();
        Cell target;
    };
    constexpr Cell kTapped{141, 71};
    for (const Case& one : {Case{"free", [] {}, kTapped},
                            {"stunned", [] { sxtbBuffId = g_ITEM_XUAN_YUN; }, kHome},
                            {"dizzy", [] { sxtbBuffId = g_ITEM_YUN_TOU_ZHUAN_XIANG; }, {121, 65}},
                            {"observer", [] { bGMCamera = true; }, kHome},
                            {"loading", [] { playerTouchMove = false; }, kHome}}) {
        // Undoes what the case before has set. playerTouchMove is not put back, so the case that
        // clears it has to stay last.
        sxtbBuffId = g_ITEM_NO_SXTB_BUFF;
        bGMCamera = false;
        me().SetPos(kHome.x, kHome.y);
        // Keeps the taps apart, since one that follows too soon is ignored.
        game.wait(0.4);
        one.prepare();
        tapGround(kTapped);
        EXPECT_EQ(targetOf(me()), one.target) << one.name;
    }
}

TEST_F(OwnWalk, HastyTapsAndDragsAreThinnedOut) {
    tapGround({145, 68});
    tapGround({120, 68});
    EXPECT_EQ(targetOf(me()), (Cell{145, 68}));
    letAllArrive();
    game.server.requests.clear();
    game.drag({800, 400}, {900, 300}, 60);
    EXPECT_EQ(sentTargets().size(), 3u);
}

TEST_F(OwnWalk, ADoubleTapOnAWindowThatClosesReachesNoGroundBehindIt) {
    Widget& window = *sceneLayer(Layer::WinLayer).add(make<Panel>(Size(100, 60)));
    window.setPosition({700, 300});
    window.onClick([&window] { window.remove(); });
    // The first touch removes the window, so the second meets open ground at nearly the same point
    // and must still not start a walk. After 0.6 seconds the same point does.
    game.touch({740, 330}), game.touch({742, 331});
    EXPECT_TRUE(sentTargets().empty());
    game.wait(0.6);
    game.touch({742, 331});
    EXPECT_EQ(sentTargets().size(), 1u);
}

TEST_F(OwnWalk, ATapOnAFigurePicksItInPlaceOfWalking) {
    BaseObject& other = add(record(oid(1), OBJECT_HUMAN, {141, 68}));
    game.wait(0.5);
    const auto tapOther = [&] {
        // Facing 0 beforehand means that a 4 afterwards comes from this tap: the player turns to
        // the picked figure without leaving his cell.
        me().setFaceDir(0);
        tapGround({141, 71});
        game.wait(0.4);
        EXPECT_EQ(me().getPos(), kHome);
        return me().m_iFaceDir == 4;
    };
    other.m_bFlyObject = true;
    EXPECT_FALSE(tapOther());
    other.m_bFlyObject = false;
    HouseManager::getInstance().SetMoveFlag(true);
    EXPECT_FALSE(tapOther());
    HouseManager::getInstance().SetMoveFlag(false);
    EXPECT_TRUE(tapOther());
}

TEST_F(OwnWalk, TwoFingersFoldAndUnfoldTheHomeScreen) {
    std::vector<bool> folds;
    const Subscription listening = homeSignals.pinched.subscribe([&](bool folded) { folds.push_back(folded); });
    const auto gesture = [&](Vec2 from, Vec2 to) {
        using enum InputEvent::Kind;
        for (const auto& [kind, spread] :
             {std::pair{TouchBegan, from}, {TouchMoved, from * 1.01f}, {TouchMoved, to}, {TouchEnded, to}}) {
            // The fingers mirror each other around 640, 400, so their distance is twice the
            // spread.
            Director::inject({.kind = kind, .point = Vec2{640, 400} + spread, .finger = 0});
            Director::inject({.kind = kind, .point = Vec2{640, 400} - spread, .finger = 1});
            game.frames();
        }
        return std::exchange(folds, {});
    };
    // Spreading by 250 for each finger folds the screen, while 150 does nothing. Closing by 250
    // unfolds it, and the direction of the fingers does not matter.
    EXPECT_THAT(gesture({50, 0}, {300, 0}), ElementsAre(true));
    EXPECT_THAT(gesture({50, 0}, {200, 0}), ElementsAre());
    EXPECT_THAT(gesture({-300, 0}, {-50, 0}), ElementsAre(false));
    EXPECT_THAT(gesture({0, 20}, {0, 270}), ElementsAre(true));
    EXPECT_EQ(me().getPos(), kHome);
}

}  // namespace
}  // namespace vuro
