#include "features/purchase/Purchase.h"

#include "features/bag/BagGame.h"
#include "features/numberpad/NumberPad.h"
#include "network/Protocol.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace testing;

TEST(Purchase, TheContinuationRunsOnceWhenItsOwnItemsHaveCome) {
    BagGame game;
    game.give(kIron, 3);
    int runs = 0;
    Purchase::aotoBuyItemById(kIron, 7, [&] { ++runs; });
    ASSERT_TRUE(game.waitFor("btnBuy"));
    game.give(kPotion, 7);
    EXPECT_EQ(runs, 0);
    game.click("btnBuy");
    EXPECT_EQ(BackpackData::getCountByItemId(kIron), 10);
    EXPECT_FALSE(game.sees("btnBuy"));
    game.give(kIron, 7);
    EXPECT_EQ(runs, 1);

    game.give(kSword, 100);
    Purchase::aotoBuyItemById(kIron, 1, [&] { ++runs; });
    game.click("btnBuy");
    EXPECT_EQ(runs, 2) << "his own stack has room in a full bag";
}

TEST(Purchase, BoundGoldPaysForGoodsButNotForSilver) {
    constexpr int64_t kBound = 50;
    BagGame game;
    const int64_t gold = game.role().coinsOf(g_COINS_COIN);
    game.give(server::Goods::coin(g_COINS_BIND_COIN, kBound));
    Purchase::aotoBuyItemById(kIron, 1, nullptr);
    ASSERT_TRUE(game.waitFor("btnBuy"));
    EXPECT_EQ(game.textOf("txtGold") + game.textOf("txtCoin"), valueToString(kBound, "用绑定元宝支付"));
    const int64_t price = Value(game.textOf("txtPrice")).toInt64();
    game.click("btnBuy");
    game.wait(0.5);
    Purchase::aotoBuyItemById(g_ITEM_YIN_QIAN_DAI, 1, nullptr);
    ASSERT_TRUE(game.waitFor("btnBuy"));
    EXPECT_EQ(game.textOf("txtCoin"), "用元宝支付");
    game.click("btnBuy");
    EXPECT_EQ(game.role().coinsOf(g_COINS_BIND_COIN), kBound - price);
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold - 1);
}

TEST(Purchase, TheContinuationIsDroppedWhenThePurchaseFails) {
    BagGame game;
    int runs = 0;
    const auto offer = [&](int itemId, int count) {
        Purchase::aotoBuyItemById(itemId, count, [&] { ++runs; });
        game.settle();
    };
    offer(kSword, 1);
    EXPECT_TRUE(game.seesText("便捷购买失败:商城还没有上架这个商品"));
    offer(kIron, 500);
    game.click("btnBuy");
    EXPECT_TRUE(game.seesText("元宝不足，是否前往充值？"));
    game.click("btn_cancel");

    game.give({.items = {{.id = kIron, .bound = true}}});
    game.give(kSword, 99);
    const int64_t gold = game.role().coinsOf(g_COINS_COIN);
    offer(kIron, 1);
    game.click("btnBuy");
    EXPECT_TRUE(game.seesText("背包已满，请先整理背包"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold);

    game.server.replaceScript("c2s_exchange_money",
                              [](server::Player& player, const Value&) { player.notice("不行"); });
    Purchase::autoExchangeGoldCoin(150, [&] { ++runs; });
    game.setSlow(true);
    for (int taps = 0; taps < 2; ++taps) game.click("btnBuy");
    game.setSlow(false);
    game.settle();
    game.click("btnCancel");
    game.give(server::Goods::coin(g_COINS_GMONEY, 1000));
    EXPECT_THAT(game.server.receivedScripts("c2s_exchange_money"),
                ElementsAre(Value::table({{"from", g_COINS_COIN}, {"to", g_COINS_GMONEY}, {"count", 2}})));
    EXPECT_EQ(runs, 0);
}

TEST(Purchase, BoughtStarStonesAreSpentOnceHoweverOftenTheButtonIsTapped) {
    BagGame game(60);
    game.give({.coins = {{g_COINS_MONEY, 10'000'000}, {g_COINS_COIN, 100'000}}});
    game.server.replaceScript("c2s_equip_star", [](server::Player&, const Value&) {});
    game.server.replaceFrame(C2S_HEARBEAT, [](server::Player&, const Value&) {});
    UIManager::callUIFunction("EquipUpStarUI", "showUI");
    game.click("stuffPanel");
    EXPECT_TRUE(UIManager::isShow("ItemSourceTips")) << "what he lacks can be looked at";
    UIManager::closeUI("ItemSourceTips");
    game.click("btnRaise");
    game.click("btnBuy");
    for (int taps = 0; taps < 3; ++taps) game.click("btnRaise");
    EXPECT_EQ(game.server.receivedScripts("c2s_equip_star").size(), 1u);
    for (int second = 0; second < 8; ++second) {
        game.give(server::Goods::coin(g_COINS_MONEY, 1));
        game.wait(1);
    }
    game.click("btnRaise");
    EXPECT_EQ(game.server.receivedScripts("c2s_equip_star").size(), 2u) << "not every server answers each heartbeat";
}

TEST(Purchase, APurseIsBoughtFromTheBagAndOpened) {
    BagGame game;
    game.click("btnBackpack");
    game.click("btnAddYB");
    game.click("addBtn");
    game.click("btnBuy");
    game.click("PanelList__cell1");
    game.click("btnUse");
    EXPECT_EQ(game.shownAt("PanelList__cell1"), stack(g_ITEM_JIN_QIAN_DAI));
    EXPECT_EQ(game.textOf("goldTxt"), "600");
    EXPECT_TRUE(game.isTold("100<img"));
}

TEST(NumberSelect, AnswersOnlyWhenConfirmed) {
    Game game;
    std::vector<int> chosen;
    const auto ask = [&] { NumberPad::showInput("几个？", 5, 30, [&](int number) { chosen.push_back(number); }); };
    ask();
    game.tap("btnClose");
    ask();
    for (const char* button : {"lessBtn", "cntBg", "btnDigit2", "btnDigit4", "btnDone", "addBtn", "btnSure"})
        game.tap(button);
    EXPECT_THAT(chosen, ElementsAre(25));
}

}  // namespace
}  // namespace vuro
