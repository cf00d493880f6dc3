/*
 * Places house furniture on the map and checks how it blocks walking and follows a finger in
 * moving mode. Pieces come in as server records through onAddHouseObject, and input goes through
 * Director as touches at a cell's place on the screen. Movement of furniture needs the
 * HouseManager flag to be set first; without it the tests tap the ground to make the player walk.
 */
#include "engine/world/SceneManager.h"
#include "support/OpenField.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"
#include "world/registry/ClientObjects.h"

namespace vuro {
namespace {

using namespace ObjectMng;

class FurnitureOnTheMap : public OpenField {
protected:
    static constexpr int kTable = 70003, kRug = 70009;
    static constexpr Cell kLeft{115, 68}, kRight{145, 68};

    // Positions travel as thousandths of a pixel, so 1.5 is sent as 1500 and fractions survive.
    static Value pieceRecord(int number, Vec2 pixel, int id = kTable) {
        return Value::table({{"oid", oid(number)}, {"id", id}, {"pa", pixel.x * 1000}, {"pb", pixel.y * 1000}});
    }
    static Vec2 onScreen(Cell cell) { return SceneManager::getInstance().toWorld(centerOf(cell)); }

    BaseObject& place(int number, Cell cell, bool blocks = true) {
        onAddHouseObject(pieceRecord(number, centerOf(cell), blocks ? kTable : kRug));
        game.wait(0.4);
        return await(oid(number));
    }
    // Runs a frame after each event, so that it has been handled before the next one is sent.
    void finger(InputEvent::Kind kind, Cell cell) {
        Director::inject({.kind = kind, .point = onScreen(cell)});
        game.frames();
    }
};

TEST_F(FurnitureOnTheMap, StandsOnPixelsAndARecordReplacesIt) {
    onAddHouseObject(pieceRecord(1, {1.5f, 2}));
    ASSERT_NE(getObject(oid(1)), nullptr);
    EXPECT_EQ(getObject(oid(1))->position(), (Vec2{1.5f, 2}));
    // The same oid with the id 5 takes the old piece away, and no new one appears in its place.
    onAddHouseObject(pieceRecord(1, {}, 5));
    EXPECT_EQ(getObject(oid(1)), nullptr);
}

TEST_F(FurnitureOnTheMap, ThePlayerWalksOntoARugButNotOntoATable) {
    place(1, kLeft);
    place(2, kRight, false);
    tapGround(kLeft);
    EXPECT_FALSE(me().IsInMove());
    EXPECT_TRUE(SceneManager::IsBlock(kLeft.x, kLeft.y));
    tapGround(kRight);
    EXPECT_EQ(targetOf(me()), kRight);
}

TEST_F(FurnitureOnTheMap, OnePieceAtATimeFollowsTheFinger) {
    using enum InputEvent::Kind;
    HouseManager::getInstance().SetMoveFlag(true);
    BaseObject& rug = place(1, kLeft, false);
    BaseObject& table = place(2, kRight);
    finger(TouchBegan, kLeft);
    EXPECT_EQ(HouseMObject::movedOid, oid(1));
    // Lifting the finger leaves the rug at its new cell but does not finish its placement, which
    // is why the table is refused below.
    for (const auto kind : {TouchMoved, TouchEnded}) finger(kind, {120, 72});
    EXPECT_EQ(rug.getPos(), (Cell{120, 72}));

    finger(TouchBegan, kRight);
    for (const auto kind : {TouchMoved, TouchEnded}) finger(kind, {138, 72});
    // The table stays put, a message asks to finish the current piece first, and the touches must
    // not make the player walk either.
    EXPECT_EQ(table.getPos(), kRight);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("请先完成当前家具布置"); }));
    EXPECT_EQ(me().getPos(), kHome);
}

TEST_F(FurnitureOnTheMap, APieceThatGoesUnderTheFingerDoesntKeepThePlayerFromWalking) {
    HouseManager::getInstance().SetMoveFlag(true);
    place(1, kLeft);
    finger(InputEvent::Kind::TouchBegan, kLeft);
    // The piece vanishes between touch down and touch up. The grip on it has to end too, or the
    // next tap would not reach the ground.
    DelAllFurniture();
    finger(InputEvent::Kind::TouchEnded, kLeft);
    tapGround(kRight);
    EXPECT_EQ(targetOf(me()), kRight);
}

}  // namespace
}  // namespace vuro
