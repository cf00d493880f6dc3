/*
 * Arranges furniture in the player's house by drag and button, and checks each result both on
 * screen and in the map's blocked cells. A piece is taken into the hand, dragged and then put
 * down, put back or packed away. The server decides whether it fits, so some cases send the
 * placing request directly. The last test calls the list handlers itself, to see which records a
 * guest's client accepts.
 */
#include "Outing.h"
#include "config/world/house/FornitureConf.h"
#include "engine/map/PathFinder.h"
#include "features/house/HouseFurniture.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"

namespace vuro {
namespace {

constexpr int kBuilder = 140601, kTable = 70003, kVase = 70006, kScroll = 70010;

class House : public Outing {
protected:
    // The builder's first service gives the house and leads into it, so each test starts on the
    // house map.
    House() {
        takeFirstServiceOf(kBuilder);
        awaitMap(server::kHouseMap);
    }

    // Searches the objects standing in the house by their item id. Returns null for a piece that
    // is packed away, which tests use as the sign for it.
    static BaseObject* piece(int itemId) {
        for (const auto& [oid, object] : ObjectMng::getTypeObject(EObjectType_House)) {
            if (HouseMObject::of(*object).mItemId == itemId) return object.get();
        }
        return nullptr;
    }
    static bool isBlocked(Vec2 pixel) { return SceneManager::IsBlock(cellAt(pixel).x, cellAt(pixel).y); }

    void drag(int itemId, Vec2 to) {
        // The finger takes hold 45 pixels above the piece's position, on its picture, but lets go
        // on the target itself.
        game.drag(onScreen(piece(itemId)->position() + Vec2(0, 45)), onScreen(to));
        game.wait(0.3);
    }
    void press(std::string_view button) {
        game.tap(button);
        // Leaves time for the server's answer and keeps one press apart from the next.
        game.wait(0.6);
    }
};

TEST_F(House, APieceIsPlacedRefusedOnAnotherAndStandsThereAfterARelogin) {
    game.shot("outings/house");
    EXPECT_EQ(HouseFurniture::pieces().size(), fornitureConf::data().size());
    const Vec2 table = piece(kTable)->position(), spot = me().position() + Vec2(180, 64);
    // The later checks mean something only if the table blocks its place and the chosen spot is
    // free.
    ASSERT_TRUE(isBlocked(table) && !isBlocked(spot));

    press(valueToString("piece", kVase));
    drag(kVase, table);
    // A refused piece stays in the hand, so the next drag can go on with it.
    press("btnPutDown");
    EXPECT_TRUE(game.isTold("这里放不下"));
    game.shot("outings/house-refused");
    drag(kVase, spot);
    game.shot("outings/house-dragging");
    press("btnPutDown");
    EXPECT_FALSE(game.sees("btnPutDown") || game.sees(valueToString("piece", kVase)));
    EXPECT_TRUE(isBlocked(spot));

    // Coordinates are sent in thousandths of a pixel. The request would set the vase onto the
    // table, which the server has to refuse by itself.
    NetSendScript("c2s_house_place",
                  Value::table({{"oid", piece(kVase)->GetOid()}, {"pa", table.x * 1000}, {"pb", table.y * 1000}}));
    EXPECT_TRUE(game.isTold("家具不能挡住"));

    relogin();
    awaitMap(server::kHouseMap);
    ASSERT_NE(piece(kVase), nullptr);
    EXPECT_EQ(piece(kVase)->getPos(), cellAt(spot));
    // The vase blocks a real stretch of floor: a line of 120 pixels through its spot is no longer
    // free.
    EXPECT_FALSE(SceneManager::map().blocks.isLineFree(spot - Vec2(60, 0), spot + Vec2(60, 0)));

    press("btnFB");
    awaitMap(kTown);
    EXPECT_FALSE(game.sees("btnArrange") || piece(kVase));
}

TEST_F(House, PiecesAreMovedPutBackAndPackedAway) {
    const Vec2 first = piece(kTable)->position(), second = me().position() + Vec2(180, 64);
    drag(kTable, second);
    // A piece in the hand no longer blocks the place it was taken from.
    EXPECT_FALSE(isBlocked(first));
    press("btnPutBack");
    EXPECT_TRUE(piece(kTable)->position() == first && isBlocked(first));

    drag(kTable, second);
    // On a slow link the answer to the put-down arrives while the table is already being dragged
    // again. It may confirm the new place but not move the piece under the finger.
    game.setSlow(true);
    press("btnPutDown");
    drag(kTable, first);
    game.setSlow(false);
    game.wait(0.5);
    EXPECT_LT((piece(kTable)->position() - first).length(), 20) << "the late answer took it out of the hand";
    press("btnPutBack");
    // Putting back returns to the last confirmed place, which is now the second one.
    EXPECT_TRUE(isBlocked(second) && !isBlocked(first));

    drag(kScroll, first);
    press("btnPutDown");
    EXPECT_TRUE(game.isTold("只能挂在墙上"));
    press("btnPack");
    EXPECT_TRUE(game.isTold("你收起了山水挂轴,已放入背包"));
    const Vec2 list = Hands::findOnScreen("pieces")->worldBox().center(), half(220, 0);
    // Scrolls the list by 440 pixels, because the entry for the packed scroll lies outside the
    // visible part.
    game.drag(list + half, list - half);
    game.wait(1);
    EXPECT_TRUE(!piece(kScroll) && game.sees(valueToString("piece", kScroll)));

    press("btnArrange");
    // With arranging over, a touch shows the piece's name and comfort instead of picking it up.
    game.touch(onScreen(second + Vec2(0, 45)));
    EXPECT_TRUE(game.isTold("普通小桌子：舒适度30"));
}

TEST_F(House, WhoHasDonePutsDownWhatHeHoldsUnlessItHasNoRoom) {
    const Vec2 table = piece(kTable)->position(), spot = me().position() + Vec2(180, 64);
    press(valueToString("piece", kVase));
    drag(kVase, table);
    // Ending the arranging counts as putting down. On the table there is no room, so arranging
    // goes on with the vase still in hand.
    press("btnArrange");
    EXPECT_TRUE(game.isTold("这里放不下") && game.sees("btnPutDown"));
    drag(kVase, spot);
    press("btnArrange");
    EXPECT_EQ(game.textOf("btnArrange"), "布置家具");
    EXPECT_FALSE(game.sees("btnPutDown") || game.sees(valueToString("piece", kVase)));
    EXPECT_TRUE(piece(kVase) && isBlocked(spot));
}

TEST_F(House, NoWallOfFurnitureClosesTheDoor) {
    // Places on every side of the door, whose cell {120, 23} has its centre at 120 * 16 + 8 = 1928
    // and 23 * 16 + 8 = 376.
    constexpr struct {
        int id, x, y;
    } kAroundTheDoor[] = {{70001, 1928, 440}, {70002, 1928, 296}, {70004, 1800, 344},
                          {70005, 2056, 344}, {70006, 1848, 408}, {70007, 2008, 408}};
    for (const auto& [id, x, y] : kAroundTheDoor) {
        // Finds the owned piece for a config id, as the request needs its oid. The player must own
        // all six.
        const auto owned = std::ranges::find_if(HouseFurniture::pieces(),
                                                [id](const auto& entry) { return entry.second["id"].toInt() == id; });
        NetSendScript("c2s_house_place", Value::table({{"oid", owned->first}, {"pa", x * 1000}, {"pb", y * 1000}}));
    }
    game.wait(0.5);
    EXPECT_TRUE(game.isTold("家具不能挡住"));
    // Whichever of the six were accepted, a path to the door has to remain.
    EXPECT_FALSE(findPath(SceneManager::map().blocks, me().position(), centerOf({120, 23})).empty());
}

TEST_F(House, AGuestGetsOnlyTheObjectsOfHisFloorAndHouse) {
    const size_t owned = HouseFurniture::pieces().size();
    const auto record = [](int oid, int id, int floor, int house) {
        return Value::table({{"oid", oid}, {"id", id}, {"fr", floor}, {"mhid", house}, {"pa", 9000}, {"pb", 9000}});
    };
    bool called = false;
    HouseManager::getInstance().SetFloorData(Value::table({{"fr", 2}, {"mhid", 7}}));
    HouseManager::getInstance().callback = [&] { called = true; };
    // The guest is on floor 2 of house 7. Only 901 matches both; 902 lies on floor 3 and 903
    // belongs to house 8.
    HouseFurniture::s2cHouseJiajuList(
        Value::list({record(901, 70001, 2, 7), record(902, 70002, 3, 7), record(903, 70004, 2, 8)}));
    EXPECT_TRUE(called && piece(70001) && !piece(70002) && !piece(70004));
    // The pieces shown to a guest must not be counted among his own.
    EXPECT_EQ(HouseFurniture::pieces().size(), owned);
    HouseFurniture::s2cHouseJiajuDel(Value::table({{"oid", 901}}));
    EXPECT_EQ(piece(70001), nullptr);
}

}  // namespace
}  // namespace vuro
