/*
 * Checks the VIP tables and their generated texts, the prices that rise with each purchase, and
 * the lists of the shop. The lookups treat a number outside the table in different ways: some
 * clamp it, some charge the highest price and some find nothing. The samples therefore sit on both
 * sides of such edges.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/shop/BuyMoneyConf.h"
#include "config/shop/CardDescConf.h"
#include "config/shop/DanBiChongZhiPosConf.h"
#include "config/shop/EnergyConf.h"
#include "config/shop/PayShopConf.h"
#include "config/shop/ShopDialogConf.h"
#include "config/shop/UnknowRewardBoxConfig.h"
#include "config/shop/VipConf.h"
#include "config/shop/VipLvConf.h"
#include "support/Column.h"

namespace vuro {
namespace {

using namespace testing;

TEST(VipTables, LevelsAreClampedAndUnknownColumnsHaveNoAnswer) {
    // The getters for single columns clamp the level, so -2 answers like the lowest and 20 like
    // the highest. getDataById does not clamp and finds nothing for 16.
    EXPECT_EQ(VipConf::getSweepUse(-2), 0);
    EXPECT_EQ(VipConf::getBuyCopper(12), 150);
    EXPECT_EQ(VipConf::getReel(20), 160);
    EXPECT_EQ(VipConf::getVipInfo(5, 15), std::nullopt);
    EXPECT_EQ(VipConf::getVipInfo(5, 0), std::nullopt);
    EXPECT_TRUE(VipConf::getDataById(0));
    EXPECT_FALSE(VipConf::getDataById(16));
    EXPECT_EQ(VipConf::lowestLevelWith(VIP_FACTION), 1);
    // Has to agree with the texts below, where the box is missing at level 10 and appears at level
    // 11.
    EXPECT_EQ(VipConf::lowestLevelWith(VIP_BOX), 11);
}

TEST(VipTables, TextsFollowTheNumbersOfTheirLevel) {
    EXPECT_FALSE(VipLvConf::getDataById(0) || VipLvUpConf::getDataById(16));
    EXPECT_THAT(*VipLvConf::getDataById(1), AllOf(Not(HasSubstr("VIP0")), Not(HasSubstr("精英")), HasSubstr("元宝")));
    EXPECT_THAT(*VipLvConf::getDataById(10),
                AllOf(HasSubstr("<20|02>10000<20|01>"), HasSubstr("VIP9"), HasSubstr("招财罐次数：<20|02>100"),
                      HasSubstr("心魔"), Not(HasSubstr("宝箱"))));
    EXPECT_THAT(*VipLvConf::getDataById(11), HasSubstr("宝箱"));
    EXPECT_THAT(*VipLvUpConf::getDataById(1), Not(HasSubstr("<img")));
    // A number that changes is shown as old, image, new: 2 becomes 3 at level 2. A privilege that
    // is new at this level has just its one number.
    EXPECT_THAT(*VipLvUpConf::getDataById(2),
                AllOf(HasSubstr("<20|02>2<img=cc><20|01>3"), HasSubstr("<br><20|01>每天可重置精英关卡次数：1")));
    // The second argument is the level to compare with, so the old value is 3, which level 2 had
    // reached above, and not that of level 5.
    EXPECT_THAT(*VipLvUpConf::getDataById(6, 2),
                AllOf(HasSubstr("<20|02>3<img=cc><20|01>7"), HasSubstr("扫荡十次"), Not(HasSubstr("开启扫荡关卡"))));
}

TEST(ShopTables, PricesRiseByCountAndCountsOutsideCostTheMost) {
    // Counts 3 and 4, 12 and 13, and 52 and 53 lie on either side of a price step. Negative and
    // very large counts cost the maximum of 240.
    for (const auto& [count, gold] : {std::pair(0, 10),
                                      {1, 20},
                                      {3, 20},
                                      {4, 30},
                                      {12, 40},
                                      {13, 50},
                                      {52, 90},
                                      {53, 100},
                                      {300, 240},
                                      {5000, 240},
                                      {-1, 240}})
        EXPECT_EQ(BuyMoneyConf::getNeedGoldByCount(count), gold) << count;
    // Here counting starts at 1, so 0 is already outside and costs 400, while BuyMoneyConf above
    // charges its lowest price for 0.
    for (const auto& [count, gold] : {std::pair(1, 50), {3, 100}, {11, 200}, {0, 400}, {17, 400}})
        EXPECT_EQ(EnergyConf::getNeedGoldByCount(count), gold) << count;
}

TEST(ShopTables, ListsHoldTheRowsOfTheirKind) {
    const auto benefits = [](int card) { return column(CardDescConf::getInfoByType(card), &CardDescConf::Row::index); };
    EXPECT_THAT(benefits(1), ElementsAre(3, 5, 7, 8, 11, 12, 15));
    EXPECT_THAT(benefits(3), ElementsAre(7, 8));
    EXPECT_THAT(ShopDialogConf::getAllDialogById(5), SizeIs(6));
    EXPECT_THAT(ShopDialogConf::getAllDialogById(6), IsEmpty());

    const auto box = UnknowRewardBoxConfig::getReward();
    // Asserted first because the next line reads the entries 3 and 4.
    ASSERT_THAT(box, SizeIs(25));
    EXPECT_EQ(std::pair(box[3].id, box[4].id), std::pair(60923, 18009));

    EXPECT_THAT(PayShopConf::getOnSaleData(), SizeIs(9));
    EXPECT_EQ(PayShopConf::getDataById(5)->description.view(), "另赠送1980元宝（限购一次）");
    EXPECT_TRUE(PayShopConf::getDataById(9)->description.empty());
}

TEST(ShopTables, NoTwoRewardGridsShareAPlace) {
    std::set<std::pair<int, int>> places;
    // Only the pair of x and y must be unique; grids may share a row or a column.
    for (const auto& [x, y] : DanBiChongZhiPosConf::data) EXPECT_TRUE(places.emplace(x, y).second);
}

}  // namespace
}  // namespace vuro
