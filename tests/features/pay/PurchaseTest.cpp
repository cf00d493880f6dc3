/*
 * Follows purchases from the price question through the desktop's store to the delivery of gold or
 * cards. The client first orders at build_order, then hands the store's receipt to check_order,
 * and the back end credits the role. Most tests disturb one step of that chain by replacing a
 * page, changing an address or cutting the link, and then check messages, gold and the number of
 * orders. Many figures build on the role's first 100 gold.
 */
#include "base/Log.h"
#include "base/Text.h"
#include "core/platform/StandInReceipt.h"
#include "features/login/LoginFlow.h"
#include "features/pay/Buyer.h"
#include "features/pay/DesktopStore.h"
#include "features/recharge/RechargeParts.h"
#include "model/rewards/MYCardData.h"
#include "server/features/pay/Shop.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace testing;
using JavaGameInterface::payProcess;

TEST(Purchase, EndsInGoldInThePurseAndLightsTheRechargeEvents) {
    Buyer game(1, {.draw = true});
    std::vector<int64_t> recharged;
    // Listens to the server's own record of recharges, to compare it with the gold that the client
    // shows.
    game.server.service<server::GoldFlow>().recharged.connect([&](auto&, int64_t gold) { recharged.push_back(gold); });
    const auto firstGiftIsLit = [] { return RewardHub::findEntry(RewardType::sclbIndex)->red; };
    EXPECT_FALSE(firstGiftIsLit());
    game.wait(4);
    game.tap("btnRecharge");
    ASSERT_TRUE(game.waitFor("goods2"));
    game.shot("pay/panel");
    game.tap("goods2");
    EXPECT_TRUE(game.comesToSee("你确定要花30元购买300元宝吗？"));
    reachStore(game);
    EXPECT_TRUE(game.comesToSee("不会花费任何真实钱款"));
    game.shot("pay/store");
    // Having an order and an open store changes nothing yet; gold comes after btnPay.
    EXPECT_EQ(game.gold(), 100);

    game.tap("btnPay");
    ASSERT_TRUE(game.waitFor("txtVipLevel"));
    EXPECT_EQ(game.textOf("txtVipLevel"), "VIP3");
    game.wait(6);
    game.shot("pay/vip");
    game.tap("btnVipOk");
    ASSERT_TRUE(game.waitFor("txtOwnGold"));
    // The 100 from the start, the 300 bought and 15 on top. The 15 are not part of the recharge,
    // which is noted below as 300.
    EXPECT_EQ(game.textOf("txtOwnGold"), "415");
    EXPECT_EQ(game.textOf("txtVipHint"), "再充值200元宝即可成为VIP4");
    EXPECT_THAT(recharged, ElementsAre(300));
    EXPECT_TRUE(firstGiftIsLit());
    EXPECT_THAT(Log::collected(), Not(HasSubstr(game.server.receivedForms("check_order")[0]["receipt-data"].toText())));

    game.tap("goods201");
    ASSERT_TRUE(game.waitFor("btnBuyGoods"));
    game.shot("pay/card");
    game.tap("btnBuyGoods");
    payInStore(game);
    EXPECT_EQ(myCardData().GetMyCardInfo().monthFlag, MyCardInfo::Runs);
    // The card adds 300 to the 415 from before, besides starting its term.
    EXPECT_EQ(game.gold(), 715);
    EXPECT_FALSE(game.sees("btnBuyGoods"));
    EXPECT_TRUE(game.comesToSee("剩余30天"));
}

TEST(Purchase, TheHubsCardPageSellsTheYearCard) {
    Buyer game;
    RewardHub::addAwardType(RewardType::nktqIndex, false);
    game.open(RewardType::nktqIndex);
    game.tap("czbnkBtn");
    game.tap("btnBuyGoods");
    payInStore(game);
    EXPECT_EQ(myCardData().GetMyCardInfo().yearFlag, MyCardInfo::Runs);
    EXPECT_EQ(game.gold(), 3080);
    EXPECT_TRUE(game.sees("czbnkBtn"));
}

TEST(Purchase, ADoubleTapOrdersOnceAndACancelledPaymentCostsNothing) {
    Buyer game;
    payProcess(kSmallPack);
    game.tap("btn_sure");
    // This second call comes while the first order is being made. It must yield a notice and no
    // further order, as the count of 1 below shows.
    payProcess(kSmallPack);
    ASSERT_TRUE(game.comesToSee("你是否确定要购买60元宝"));
    game.tap("btn_sure");
    ASSERT_TRUE(game.waitFor("btnPay"));
    // With the store's page open another product is turned away before its price question appears.
    payProcess({.itemId = 2, .price = 30, .productId = "goods.2"});
    EXPECT_FALSE(game.sees("btn_sure"));
    game.tap("btnCancelPay");
    game.wait(3);
    EXPECT_THAT(game.notices, IsSupersetOf({HasSubstr("正在购买中"), HasSubstr("交易失败。")}));
    EXPECT_EQ(std::pair(game.orders(), game.gold()), std::pair(1ul, 100l));

    payProcess(kSmallPack);
    game.tap("btn_sure");
    EXPECT_TRUE(game.comesToSee("间隔不能小于15秒"));
    // Together with the wait of 3 above this makes up the 15 seconds since the order. The refused
    // try in between must not start the interval anew.
    game.wait(12);
    payProcess(kSmallPack);
    payInStore(game);
    EXPECT_EQ(game.gold(), 160);
    // The receipt ends with the id of the order it pays for. Both must belong to the new order,
    // although the cancelled one was made first.
    const Value check = game.server.receivedForms("check_order").at(0);
    EXPECT_THAT(check["receipt-data"].toText(), EndsWith(check["orderid"].toText())) << "not the cancelled order";
}

TEST(Purchase, EachFailureOfTheOrderIsToldAndLeavesTheWayFree) {
    Buyer game;
    // A product id of "0" marks goods that are not on sale, which is told without a price
    // question. The next goods fail later, after the question, because their price differs from
    // the server's.
    payProcess({.itemId = 1, .price = 6, .productId = "0"});
    EXPECT_TRUE(game.comesToSee("此商品还未对外出售"));
    payProcess({.itemId = 6, .price = 6, .productId = "goods.6"});
    game.tap("btn_sure");
    EXPECT_TRUE(game.comesToSee("商品价格有变"));

    const std::pair<server::WebReply, const char*> cases[] = {{{"", 503}, "发送订单失败"},
                                                              {{"<html>"}, "生成订单失败，请稍后再试。"},
                                                              {{"\xff\xfe"}, "发送订单失败"},
                                                              {{R"({"res": "ok", "orderid": 7})"}, "生成订单失败，请"}};
    // The rounds follow each other without a pause, so a failed order must neither block the next
    // one nor start the 15 second interval.
    for (const auto& [reply, text] : cases) {
        game.answerWith("build_order", reply);
        payProcess(kSmallPack);
        game.tap("btn_sure");
        EXPECT_TRUE(game.comesToSee(text)) << reply.body;
    }
    settings().g_GamePayOrderUrl = settings().g_GoodsPhp = "";
    payProcess(kSmallPack);
    game.tap("btn_sure");
    EXPECT_TRUE(game.comesToSee("提交订单失败，请稍后再试。"));
    game.tap("btn_sure");
    game.tap("btnRecharge");
    EXPECT_TRUE(game.comesToSee("请求充值列表数据失败"));
    // With the address back, the reload button alone has to bring the list; the panel is not
    // opened again.
    settings().g_GoodsPhp = game.server.url("/shop_list");
    game.tap("btnReload");
    EXPECT_TRUE(game.waitFor("goods1"));
}

TEST(Purchase, AReceiptIsOfferedAgainUntilTheBackEndTakesIt) {
    Buyer game;
    // The address is taken away before the payment and kept in url. The player thus pays in the
    // store while the receipt cannot be handed in.
    const std::string url = std::exchange(settings().g_GameApplePayOrderUrl, "");
    payProcess(kSmallPack);
    payInStore(game);
    EXPECT_TRUE(game.seesText("无法连接游戏支付服务器"));

    settings().g_GameApplePayOrderUrl = game.server.url("/broken");
    const std::pair<server::WebReply, const char*> cases[] = {
        {{"", 500}, "游戏支付服务器连接失败"},
        {{""}, "无返回信息"},
        {{"\xff"}, "无法解析"},
        {{R"({"res": 1})"}, "没返回有效信息"},
        {{R"({"res": "no"})"}, "发货失败"},
        {{R"({"res": "no", "msg": "维护中"})"}, "游戏支付发货异常：维护中"}};
    for (const auto& [reply, text] : cases) {
        game.answerWith("broken", reply);
        // Confirming the last message hands in the same receipt again, which meets the next reply
        // in the list. The gold must stay at 100 through all of them.
        game.tap("btn_sure");
        EXPECT_TRUE(game.comesToSee(text)) << text;
    }
    EXPECT_EQ(game.gold(), 100);
    settings().g_GameApplePayOrderUrl = url;
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil([] { return Buyer::gold() == 160; }));

    DesktopStore::restorepay();
    game.wait(1);
    // The failed tries went to the page "broken", so check_order has seen the one that succeeded.
    // A second form would mean that restorepay() had found the settled receipt again.
    EXPECT_THAT(game.server.receivedForms("check_order"), SizeIs(1)) << "the store has forgotten it";
}

TEST(Purchase, WhatWasPaidComesAfterACutLinkOrAtTheNextLogin) {
    Buyer game;
    payProcess(kSmallPack);
    reachStore(game);
    game.tap("btnPay");
    // The link is cut right after the payment, so the gold can only show once the client is
    // connected again; hence the long limit of 40.
    game.server.cut();
    EXPECT_TRUE(game.waitUntil([] { return Buyer::gold() == 160; }, 40));
    game.wait(2);
    UIManager::closeUI("VipUpUI");

    const std::string url = std::exchange(settings().g_GameApplePayOrderUrl, "");
    payProcess({.itemId = 2, .price = 30, .productId = "goods.2"});
    payInStore(game);
    // Declines to hand in the receipt again, so the payment is still open at the logout. The
    // address returns before the next login, which then has to deliver it.
    game.tap("btn_cancel");
    setLoginWin();
    settings().g_GameApplePayOrderUrl = url;
    game.enterWorld();
    // 160 from the first purchase plus 315 for the second pack, its extra 15 included. Both came
    // from two orders; the late delivery made no new one.
    EXPECT_TRUE(game.waitUntil([] { return Buyer::gold() == 475; }));
    EXPECT_EQ(game.orders(), 2u);
}

TEST(Purchase, TheBackEndPaysEachOrderOnceAndRefundsWhatIsSoldOut) {
    Buyer game;
    int left = 1, delivered = 0;
    server::sellForMoney(
        game.server,
        {.id = 900, .price = 5, .left = [&](auto&) { return left; }, .deliver = [&](auto&) { ++delivered; }});
    const PayGoods rare{.itemId = 900, .price = 5, .productId = "goods.900"};
    payProcess(rare);
    reachStore(game);
    // Sold out between order and payment. The price of 5 then comes back as 50 gold, which makes
    // 150, and nothing is delivered.
    left = 0;
    game.tap("btnPay");
    game.wait(1.5);
    EXPECT_EQ(std::pair(game.gold(), delivered), std::pair(150l, 0));

    const Value paid = game.server.receivedForms("check_order").at(0);
    const auto handIn = [&](const Value& transaction, const Value& receipt) {
        game.bridge().raiseCallback(valueToString("nativePayCallback,301,goods.900,", transaction, ",", receipt));
        game.wait(1);
    };
    // The same transaction with the same receipt may be repeated without a complaint, but it pays
    // nothing more: the gold is still 150 at the end. Under another transaction number the receipt
    // is told to be paid already, and a receipt that names an unknown order finds none.
    handIn(paid["channelorderid"], paid["receipt-data"]);
    EXPECT_FALSE(game.seesText("发货异常"));
    handIn("other", paid["receipt-data"]);
    EXPECT_TRUE(game.seesText("已经支付过了"));
    handIn("forged", "stand-in:P1");
    EXPECT_TRUE(game.seesText("没有找到订单"));
    EXPECT_EQ(game.gold(), 150);

    payProcess(rare);
    game.tap("btn_sure");
    EXPECT_TRUE(game.comesToSee("购买次数已用完"));
}

TEST(Purchase, OfOrdersThatNobodyPaysOnlyTheNewestAreKept) {
    Buyer game;
    server::sellForMoney(game.server, {.id = 900, .price = 5});
    const server::Role& role = game.server.player().role;
    std::vector<Value> orders;
    for (int i = 0; i < 30; ++i) {
        const std::string serial = strformat("%027d", i);
        orders.push_back(postForm(game.server, "/build_order",
                                  Value::table({{"charid", role.charid},
                                                {"username", role.username},
                                                {"itemid", 900},
                                                {"amount", 5},
                                                {"orderid", serial}}))["orderid"]);
        // Moves the clock on by a second, so that the orders differ in age and it is clear which
        // are the newest.
        Clock::setWall(Clock::wall() + 1);
    }
    // Asking is not free of effects: it hands in a receipt for the order, and an "ok" means that
    // the back end still had it.
    const auto isKnown = [&](const Value& order) {
        return postForm(game.server, "/check_order",
                        Value::table({{"receipt-data", valueToString(kStandInReceiptPrefix, order)},
                                      {"channelorderid", "t"}}))["res"] == "ok";
    };
    EXPECT_FALSE(isKnown(orders[0]));
    // Numbers 10 to 29 are the newest twenty of the thirty. The oldest of them is still known,
    // while the very first order is gone.
    EXPECT_TRUE(isKnown(orders[10]));
    EXPECT_TRUE(isKnown(orders[29]));
}

TEST(Purchase, APictureNameFromTheWebLeadsNowhereElse) {
    Game game;
    const auto pictureOf = [](const char* name) { return pictureOfGoods(Value::table({{"pic", name}})); };
    EXPECT_EQ(pictureOf("card_year"), "godui/award/card_year.png");
    // A path that climbs out, a name with a folder, one without a picture and an empty one all end
    // at the same default picture. Just a plain name that exists in the award folder is used.
    for (const char* name : {"../../skin/window", "NO/02no_01", "missing", ""})
        EXPECT_EQ(pictureOf(name), "godui/award/gold_1.png") << name;
}

}  // namespace
}  // namespace vuro
