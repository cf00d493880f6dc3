/*
 * Follows gifts that cost money from the button through the store to the bag, with the server
 * counting the shop requests and orders on the way. Double taps must lead to one purchase, and a
 * refused or failed one must leave the page usable. The later tests deal with gifts tied to
 * recharged gold, where the day or the tier decides, and with the shortcuts and hub entries that
 * appear and leave as tiers are claimed. Balances are compared with a value taken at the start, so
 * a payment too many shows up in the sum.
 */
#include "base/Clock.h"
#include "base/Json.h"
#include "engine/widget/ImageView.h"
#include "features/gifts/GiftGame.h"
#include "features/pay/PayGame.h"
#include "server/features/gifts/Gifts.h"

namespace vuro {
namespace {

TEST(GrowthFund, IsBoughtOnceAndPaysEachReachedLevelOnce) {
    GiftGame game(35);
    const int64_t before = game.coins(g_COINS_BIND_COIN);
    // Level 30 is reached but the fund is not bought, so this must pay nothing; the sums below
    // would show it.
    game.request("CZJJ_C2S_2", R"({"p1":1,"p2":30})");
    game.open(czjjIndex);
    EXPECT_FALSE(game.isRed(czjjIndex) || game.inRow(1, "lqBtn")->isEnabled());
    game.doubleTap("ljgmBtn");
    payInStore(game);
    // One shop request and one order for two taps.
    EXPECT_THAT(game.server.receivedForms("shop_list"), SizeIs(1));
    EXPECT_THAT(game.server.receivedForms("build_order"), SizeIs(1));
    ASSERT_TRUE(game.waitUntil([&] { return game.isRed(czjjIndex); }));
    EXPECT_FALSE(game.sees("ljgmBtn"));

    // The second level moves up under the finger, and must not be claimed by the same double tap.
    const Vec2 claim = game.inRow(1, "lqBtn")->worldBox().center();
    // The point was taken beforehand, because after the first touch row 1 stands for level 35.
    game.touch(claim), game.touchAtOnce(claim), game.wait(1);
    EXPECT_EQ(game.coins(g_COINS_BIND_COIN), before + 520);
    EXPECT_THAT(game.notices, Contains(testing::HasSubstr("获得520")));
    EXPECT_EQ(game.inRow(1, "descTxt_1")->text(), "达到35级可领取");
    game.claimRow(1, "lqBtn");
    EXPECT_FALSE(game.isRed(czjjIndex));
    // 30 is already paid, 40 is above the player's level, and 31 is no level of the fund.
    for (const char* wrong : {R"({"p1":1,"p2":30})", R"({"p1":1,"p2":40})", R"({"p1":1,"p2":31})"})
        game.request("CZJJ_C2S_2", wrong);
    // 520 for level 30 and 620 for level 35, each once.
    EXPECT_EQ(game.coins(g_COINS_BIND_COIN), before + 520 + 620);

    // Every level is now in the claimed state. The page stays while the player is looking at it,
    // and the entry goes only when the hub is closed.
    game.push("CZJJ_S2C_1", json(R"({"1": {"30":2,"35":2,"40":2,"45":2,"50":2,"55":2,"60":2,"70":2,"80":2}})"));
    EXPECT_EQ(game.shownType(), czjjIndex);
    UIManager::closeUI("RewardUI");
    EXPECT_FALSE(RewardHub::findEntry(czjjIndex));
}

TEST(GrowthFund, IsListedFromLevel30AndTellsOfAShopThatLacksIt) {
    GiftGame game(29);
    EXPECT_FALSE(RewardHub::findEntry(czjjIndex));
    while (game.player().role.level < 30) ASSERT_TRUE(server::grant(game.player(), {.exp = 5000}));
    // On reaching level 30 the client has to ask for the fund's record by itself, without a new
    // login.
    ASSERT_TRUE(game.waitUntil([&] { return !game.server.receivedScripts("CZJJ_C2S_1").empty(); }));
    game.wait(8);
    BasePage::CloseAll();
    // The shop answers, but its section -4 holds no product, so the purchase ends in an error
    // message.
    game.serveShop(R"({"-4": {}})");
    game.open(czjjIndex);
    game.claim("ljgmBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("请求成长基金数据返回的信息错误"); }));
}

TEST(DailyLimitedGoods, ArePaidForAndDeliveredUpToTheirLimit) {
    GiftGame game(10);
    game.open(mrxgIndex);
    game.wait(0.5);
    game.doubleTap("goods1__gmBtn");
    // One request came from opening the page and one from the purchase, so the second tap added
    // none.
    EXPECT_THAT(game.server.receivedForms("shop_list"), SizeIs(2));
    ASSERT_TRUE(UIManager::isShow("RechargeGoodInfoUI"));
    game.tap("btnBuyGoods");
    payInStore(game);
    EXPECT_EQ(game.inBag(609), 10);
    game.open(mrxgIndex);
    game.wait(0.5);
    // Nothing is left of the daily limit of one.
    EXPECT_TRUE(game.seesText("每日限购0/1"));
}

TEST(DailyLimitedGoods, FollowTheirWeightAndAFailedPurchaseBlocksNoLaterOne) {
    GiftGame game(10);
    // Item 2 has no weight and so comes before item 1 with its 9. The picture name of item 1 leads
    // out of the folder and is not used; the page shows its default picture.
    game.serveShop(R"({"-1": {"1": {"item_id": 1, "name": "乙", "weight": 9, "price": 6, "pic": "../home/iconBtn0"},
                              "2": {"item_id": 2, "name": "甲", "price": 1, "pic": "xiangou_2"}}})");
    game.open(mrxgIndex);
    game.wait(0.5);
    EXPECT_EQ(game.textOf("goods1__titleTxt"), "甲");
    EXPECT_EQ(game.textOf("goods2__btnTxt"), "6元购买");
    EXPECT_EQ(Hands::findOnScreen("goods2")->find<ImageView>("iconImg")->path(), "godui/award/xiangou.png");

    // Both attempts must ask the shop, which with the opening of the page makes three requests. If
    // the first failure left the page waiting, the second tap would send nothing.
    game.serveShop(R"({"error": "empty"})");
    game.claim("goods1__gmBtn");
    game.claim("goods1__gmBtn");
    EXPECT_THAT(game.notices, Contains("请求商城数据返回的信息错误"));
    EXPECT_THAT(game.server.receivedForms("shop_list"), SizeIs(3));
    EXPECT_TRUE(game.sees("goods2") && !game.sees("imgLoading"));
    game.wait(3);
    game.notices.clear();
    // The purse changes three times with no purchase asked for. Anything left over from the failed
    // attempts would show as one more notice.
    for (int times = 0; times < 3; ++times) {
        server::grant(game.player(), server::Goods::coin(g_COINS_MONEY, 100));
        game.wait(1);
    }
    EXPECT_THAT(game.notices, Not(Contains("请求商城数据返回的信息错误"))) << "nobody has asked";
}

TEST(DailyRecharge, EachDaysGiftIsForThatDaysGold) {
    constexpr int kFirstGift = 609, kSecondGift = 3008;  // each recharge of 300 brings three of the first besides
    GiftGame game(60);
    const auto claim = [&](int day) {
        // The message counts the days from 0.
        game.request("lpm_c2s_msg_2", valueToString(R"({"1":105,"2":)", day - 1, "}"));
        game.wait(0.5);
    };
    // The starting counts are captured when the lambda is made, so each call gives the gain since
    // then.
    const auto gained = [&, first = game.inBag(kFirstGift), second = game.inBag(kSecondGift)] {
        return std::pair(game.inBag(kFirstGift) - first, game.inBag(kSecondGift) - second);
    };
    game.recharge(300);
    // Only day 1 is due and it pays once: 3 from the recharge and 3 from the gift make 6. Both
    // claims for day 2 come too early.
    for (const int day : {2, 1, 1, 2}) claim(day);
    EXPECT_THAT(gained(), testing::Pair(6, 0));
    Clock::setWall(Clock::wall() + 24 * 3600);
    // The gold of the day before does not count for day 2. After a new recharge 609 rises by 3 to
    // 9, and the gift itself brings 5 of 3008.
    claim(2);
    EXPECT_THAT(gained(), testing::Pair(6, 0));
    game.recharge(300);
    claim(2);
    EXPECT_THAT(gained(), testing::Pair(9, 5));

    // One day with a recharge whose gift is not claimed, then a day without one. By then the
    // server must have noted the forgotten gift in the player's saved state.
    for (const int gold : {680, 0}) {
        Clock::setWall(Clock::wall() + 24 * 3600);
        game.wait(1);
        if (gold > 0) game.recharge(gold);
    }
    EXPECT_THAT(toJson(game.server.player().role.states.saved()), testing::HasSubstr("礼包忘了领取"));
}

TEST(PermanentRecharge, ItStandsInTheHubUntilTheFirstRechargesShortcutHasLeft) {
    constexpr int kFirstRechargeGroup = 1, kEvent = 18050401;
    GiftGame game(60);
    game.server.service<server::HubRecords>().paced = true;
    HomeShortcuts::clearGroup(HomeShortcuts::kPermanentRechargeGroup);  // left by the unpaced login
    game.recharge(980);
    // 980 is enough for all three tiers. Before each claim the first shortcut must still stand and
    // hold back the permanent one, which the hub lists instead; the third claim swaps them.
    for (int tier = 0; tier < 3; ++tier) {
        game.wait(0.5);
        EXPECT_TRUE(HomeShortcuts::unit(kFirstRechargeGroup));
        EXPECT_FALSE(HomeShortcuts::unit(HomeShortcuts::kPermanentRechargeGroup));
        EXPECT_TRUE(RewardHub::findEntry(sclbIndex) && RewardHub::findEntry(lcjlIndex, kEvent));
        game.request("lpm_c2s_msg_2", valueToString(R"({"1":101,"2":)", tier, "}"));
    }
    EXPECT_FALSE(HomeShortcuts::unit(kFirstRechargeGroup) || RewardHub::findEntry(lcjlIndex, kEvent));
    EXPECT_TRUE(HomeShortcuts::unit(HomeShortcuts::kPermanentRechargeGroup));
}

TEST(PermanentRecharge, TheFirstWindowBuysTheCheapestGoldAndHandsOverToTheSecond) {
    GiftGame game(20);
    const auto shortcut = [] { return HomeShortcuts::unit(HomeShortcuts::kPermanentRechargeGroup); };
    ASSERT_TRUE(shortcut());
    game.touchNode(*shortcut()->child("btnIcon"));
    game.wait(0.3);
    game.doubleTap("czBtn");
    payInStore(game);
    // The double tap has made a single order.
    EXPECT_THAT(game.server.receivedForms("build_order"), SizeIs(1));
    ASSERT_TRUE(game.waitFor("lqBtn"));
    EXPECT_TRUE(hasBadge(shortcut()));
    game.claim("lqBtn");
    EXPECT_EQ(game.inBag(524), 1);
    EXPECT_FALSE(UIManager::isShow("YjlcOneRewardUI") || hasBadge(shortcut()));

    game.recharge(925);
    game.wait(1);
    // Tier 1 is claimed by message, which leaves only the third tab with a badge.
    game.request("lpm_c2s_msg_2", R"({"1":18050401,"2":1})");
    game.wait(1);
    game.open(mBtnIndexAlone1);
    game.claim("ImageBar");
    // 98.5 yuan stand for 985 gold: the 925 recharged here and 60 from the purchase in the first
    // window.
    EXPECT_EQ(game.textOf("czRmbTxt"), "98.5元");
    EXPECT_TRUE(hasBadge(Hands::findOnScreen("tabBtn_3")));
    game.claim("lqBtn");
    EXPECT_EQ(game.inBag(5101), 2);
    EXPECT_EQ(game.textOf("btnTxt"), "已领取");
    EXPECT_FALSE(hasBadge(shortcut()) || hasBadge(Hands::findOnScreen("tabBtn_3")));

    // When its time is over, the window closes even while it is open, and the shortcut goes with
    // it.
    game.passTime(8 * HubGame::kDay);
    EXPECT_TRUE(game.waitUntil([&] { return !UIManager::isShow("YjlcTwoRewardUI") && !shortcut(); }));
}

}  // namespace
}  // namespace vuro
