/*
 * Compares single rows and lookups of the escort, mine, demon map and furniture tables with known
 * values. Two tests go beyond their own table: the items of an escort quality are looked up in the
 * item table, and the picture of each furniture piece is looked for on disk. The tests share no
 * state of their own.
 */
#include <gtest/gtest.h>

#include "base/Value.h"
#include "config/items/ItemsConf.h"
#include "config/world/activities/DemonMapConf.h"
#include "config/world/activities/EscortMapConf.h"
#include "config/world/activities/EscortQualityConf.h"
#include "config/world/activities/MineConf.h"
#include "config/world/house/FornitureConf.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

TEST(EscortConf, ARouteFollowsItsStationsAndCarriesRealItems) {
    EXPECT_EQ(EscortMapConf::getMapLineById(9)->desc.view(), "应天府-梁山泊-黄泥岗-清河县");
    EXPECT_NEAR(EscortMapConf::getMapLinePosArrById(1)->distance, 123.75, 0.01);
    EXPECT_NEAR(EscortMapConf::getMapLinePosArrById(3)->distance, 561.63, 0.01);
    EXPECT_EQ(EscortMapConf::getMapLinePosArrById(15)->path.back(), (MapPoint{90, 237}));
    EXPECT_FALSE(EscortMapConf::getMapLinePosArrById(16));
    for (const auto& share : EscortQualityConf::getQualityByQuality(3)->item)
        EXPECT_TRUE(ItemsConf::getItemsDataByItemId(share.itemId));
}

TEST(MineConf, SlotsOpenWithTheRolesLevel) {
    using Case = std::pair<std::optional<int>, int>;
    // An absent level opens nothing. The edge lies between 15, which gives 0, and 16, which gives
    // 1; 30 and 49 give the same 3.
    for (const auto& [level, open] : {Case({}, 0), {15, 0}, {16, 1}, {30, 3}, {49, 3}, {100, 8}})
        EXPECT_EQ(MineInfoConf::getMineNum(level), open);
    // An absent slot answers 16, the level at which the count above turns 1. Slots 0 and 9 answer
    // 9999, but -1 answers 0.
    for (const auto& [slot, level] : {Case({}, 16), {3, 30}, {0, 9999}, {9, 9999}, {-1, 0}})
        EXPECT_EQ(MineInfoConf::getMineUnlockLevel(slot), level);
    EXPECT_FALSE(MineIncomeConf::getInfo({}) || MineIncomeConf::getInfo(11));
}

TEST(DemonMapConf, NodesAlternateBetweenTwoTypes) {
    using Node = std::array<int, 5>;
    for (const Node& node : {Node{7, 4, 0, 6, 0}, Node{8, 1, 1, 0, 0}, Node{21, 11, 0, 0, 20}, Node{30, 2, 1, 0, 0}}) {
        const DemonNodeRow& row = *DemonMapConf::getDataById(node[0]);
        EXPECT_EQ((Node{row.id, row.icon, row.type, row.mask, row.scroll}), node);
    }
}

TEST(FornitureConf, EveryPieceHasItsPicture) {
    for (const FurnitureRow& piece : fornitureConf::data())
        EXPECT_TRUE(Files::exists(valueToString("resdata/effect/", piece.bodyid, ".pg2"))) << piece.id;
}

}  // namespace
}  // namespace vuro
