#include "base/Clock.h"
#include "features/bag/BagGame.h"
#include "features/chest/Carousel.h"
#include "features/home/Home.h"
#include "features/merchant/LuckyData.h"
#include "features/merchant/ShopData.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"
#include "ui/tips/DegreeTips.h"

namespace vuro {
namespace {

using namespace testing;

bool hasRedDot() { return Home::getChild("btnChest")->child(Func::kRedCircleTag) != nullptr; }

Carousel& carousel() { return dynamic_cast<Carousel&>(*Hands::findOnScreen("chestpanel")->children().back()); }

void turn(BagGame& game, float by) {
    const Vec2 middle = carousel().worldBox().center();
    game.touch(middle + Vec2(by, 0));
    game.wait(0.6);
}

void draw(BagGame& game, std::string_view button) {
    game.wait(0.6);
    game.click(button);
}

TEST(Chests, FreeDrawsAreTakenAndThenCountDownAndTheDotGoesOut) {
    BagGame game(7, {.draw = true});
    game.wait(1.2);
    EXPECT_TRUE(hasRedDot());
    Home::pressButton("btnChest");
    game.settle();
    EXPECT_EQ(game.textOf("txtFreeTips"), "免费次数1/1") << "the gold chest is preselected";
    game.shot("itemuse/chest-free");
    for (const int coin : {g_COINS_COIN, g_COINS_MONEY}) game.give(server::Goods::coin(coin, 10'000));
    const auto coins = game.role().coins;
    game.setSlow(true);
    for (int taps = 0; taps < 3; ++taps) draw(game, "btnFree");
    game.setSlow(false);
    game.settle();
    EXPECT_THAT(game.server.receivedScripts("treasure_drawBox"), SizeIs(1)) << "the next ones aren't free";
    EXPECT_GT(BackpackData::getCountByItemId(game.shownAt("prize1").first), 0);
    UIManager::closeUI("QuickUseUI");
    game.click("btnSure");
    EXPECT_THAT(game.textOf("downTimeTxt"), MatchesRegex("4[78]:..:..后免费"));

    turn(game, -270);
    EXPECT_EQ(game.textOf("txtFreeTips"), "免费次数10/10");
    draw(game, "btnFree");
    UIManager::closeUI("QuickUseUI");
    game.click("btnSure");
    game.wait(2);
    EXPECT_THAT(game.textOf("downTimeTxt"), MatchesRegex("00:09:5.后免费"));
    game.shot("itemuse/chest-waiting");
    draw(game, "btnBuyOne");
    EXPECT_TRUE(game.seesText("还没到下次免费的时间，是否花费10000银两购买一个？"));
    game.tap("btn_cancel");
    EXPECT_EQ(game.role().coins, coins);
    EXPECT_FALSE(hasRedDot());
    Clock::advance(600);  // the computer sleeps
    game.wait(2.5);
    EXPECT_EQ(game.textOf("txtFreeTips"), "免费次数9/10");
    EXPECT_TRUE(hasRedDot());
}

TEST(Chests, StayAwayWhenAnotherWindowWasOpenedBeforeTheAnswerCame) {
    BagGame game(7);
    for (const bool opensBag : {true, false}) {
        game.setSlow(true);
        Home::pressButton("btnChest");
        if (opensBag) UIManager::showUI("BackpackUI");
        DegreeTips::getInstance().showByDegree(100, 200);  // nobody has opened that
        game.wait(0.2);
        game.setSlow(false);
        game.settle();
        EXPECT_EQ(UIManager::isShow("Chest"), !opensBag);
        UIManager::closeUI("BackpackUI");
    }
}

TEST(Chests, PaidDrawsNeedTheirPriceAndTheJadeChestItsPrivilege) {
    BagGame game(7, {.draw = true});
    game.wait(1.2);
    Home::pressButton("btnChest");
    game.settle();
    turn(game, 270);
    EXPECT_EQ(game.textOf("txtTen"), "购买五个");
    EXPECT_EQ(Hands::findOnScreen("PanelItem2")->childCount(), 3u);
    draw(game, "btnTen");
    game.shot("itemuse/chest-jade");
    EXPECT_TRUE(game.seesText("VIP达到11级才开放灵玉宝箱的哦"));
    turn(game, 270);
    draw(game, "btnTen");
    EXPECT_TRUE(game.seesText("银两不足，是否使用招财罐？"));
    EXPECT_THAT(game.server.receivedScripts("treasure_drawBox"), IsEmpty());

    game.give(server::Goods::coin(g_COINS_MONEY, 200'000));
    const int64_t silver = game.role().coinsOf(g_COINS_MONEY);
    game.tap("btn_cancel");
    game.wait(0.6);
    for (int press = 0; press < 2; ++press) game.tap("btnTen");
    ASSERT_TRUE(game.waitFor("prize10"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), silver - 90'000);
}

TEST(Chests, TheCarouselSnapsToTheNearerChestAndComesRound) {
    Game game;
    UIManager::showUI("Chest");
    for (const auto& [travel, rest] : {std::pair(270 + 136, 540), {270 + 135, 270}, {-5, 15 * 270}, {7300, 15 * 270}}) {
        carousel().setContentOffset({-travel, 0});
        EXPECT_EQ(carousel().getContentOffset().x, -rest) << travel;
    }
    const Vec2 middle = carousel().worldBox().center();
    game.drag(middle, middle - Vec2(200, 0));
    game.wait(2);
    EXPECT_EQ(carousel().getContentOffset().x, -16 * 270);
    EXPECT_EQ(game.textOf("txtTen"), "购买五个");
}

TEST(Merchants, RepliesReachTheirMerchantAndTheJarKeepsToItsCap) {
    BagGame game(50);
    server::Player& player = game.server.player();
    const Value open = Value::table({{"status", 1}, {"lifetime", 99}});
    player.script("s2c_shop_set_status", Value::table({{"2", open}, {"77", open}}));
    player.script(
        "ss2c_businessman_item_list",
        Value::table({{"type", 5}, {"value", Value::table({{"3", Value::list({301, 1, 2, 1, 50, 0, 12})}})}}));
    player.script("s2c_vip_buy_money", Value::table({{"buyTimes", 40}}));
    game.settle();
    EXPECT_EQ(ShopData::merchant(2)->nexttime, 99);
    EXPECT_EQ(ShopData::merchant(1)->status, 0);
    EXPECT_FALSE(ShopData::merchant(77));
    EXPECT_EQ(ShopData::merchant(5)->lst->at(3).buyId, 12);
    EXPECT_TRUE(UIManager::isShow("Shop"));
    EXPECT_EQ(LuckyData::getBuyTimes(), 1);
    EXPECT_EQ(LuckyData::rewardsMoney(0), 25000);

    player.script("s2c_shop_open", 2);
    game.settle();
    EXPECT_TRUE(game.seesText("神秘商人开启，是否立即前往"));
}

}  // namespace
}  // namespace vuro
