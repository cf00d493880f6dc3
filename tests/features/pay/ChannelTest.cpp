/*
 * Covers what the client exchanges with a channel's native side: order serials, payments, role
 * reports, and the observer mode that the server can switch on. The payment tests choose a
 * channel, set the reply to build_order, call payProcess() and compare the recorded showPay
 * fields. Native answers are imitated with raiseCallback(), whose text is split at commas.
 */
#include "base/Log.h"
#include "core/platform/JavaGameInterface.h"
#include "core/state/Observer.h"
#include "engine/platform/Platform.h"
#include "features/login/LoginFlow.h"
#include "features/pay/Buyer.h"
#include "features/pay/OrderSerial.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;
using namespace JavaGameInterface;

constexpr char kOrderReply[] = R"({"res": "ok", "orderid": "S1", "sign": "s3cr3t-sign", "extension": "ext"})";

TEST(OrderSerial, FollowsFromTheDigestAndTheRole) {
    // A serial has 27 characters and depends on nothing but the digest and the role's id, so the
    // same pair gives the same text. createOrderSerial() must differ from call to call, even for
    // one role.
    EXPECT_EQ(orderSerialOf("0123456789abcdef0123456789abcdef", 1000), "842h84ffjnq47bh6i08v0000a05");
    EXPECT_EQ(orderSerialOf(std::string(32, 'f'), 4294967295), "000000vvvvvvvvvvvv0000003c9");
    EXPECT_EQ(orderSerialOf(std::string(32, '0'), 0), std::string(26, '0') + "3");
    EXPECT_NE(createOrderSerial(), createOrderSerial());
    // Positions count from one: reading starts at the first f and ends at the g, which is no hex
    // digit, so "fF" gives 0xff. Of the nine digits in the next call eight are used.
    EXPECT_EQ(hexStringToNumber("1fFg9", 2, 5), 0xffu);
    EXPECT_EQ(hexStringToNumber("123456789", 1, 9), 0x12345678u);
}

TEST(ChannelPay, TheAppleStoreGetsTheOrderAndEachOfItsReceiptsIsConfirmed) {
    Buyer game;
    game.useChannel("1");
    game.bridge().setAnswers(Value::table({{"getPayToken", "pay-token-77"}}));
    game.answerWith("build_order", {kOrderReply});
    game.answerWith("check_order", {R"({"res": "ok"})"});
    payProcess(kSmallPack);
    reachStore(game);

    const Value form = game.server.receivedForms("build_order").at(0);
    EXPECT_EQ(form["sid"], "pay-token-77");
    // The text is percent-encoded: %3d stands for = and %23 for #, so the end reads
    // #amount=6#itemid=1#level=1.
    EXPECT_THAT(form["info"].toText(),
                ContainsRegex("^serverid%3d[0-9]+%23zoneid.*%23amount%3d6%23itemid%3d1%23level%3d1$"));
    const std::vector<std::string> fields = game.sent("showPay").at(0);
    ASSERT_THAT(fields, SizeIs(24));
    // The places count from one, hence the place - 1 below. A price of 6 appears as 60 gold in
    // fields 14 and 19.
    for (const auto& [place, text] : std::map<int, std::string>{{1, "goods.1"},
                                                                {2, "S1"},
                                                                {3, "6"},
                                                                {7, form["info"].toText()},
                                                                {8, settings().g_GamePayUrl + "1"},
                                                                {14, "60元宝"},
                                                                {19, "60"},
                                                                {22, "s3cr3t-sign"}})
        EXPECT_EQ(fields[place - 1], text) << place;

    // The receipt itself contains a comma, so everything after the transaction belongs to it. The
    // second callback stands for a restored purchase: it is confirmed too, but goes to check_order
    // without an order id, since the one order made here belongs to the first receipt.
    game.bridge().raiseCallback("nativePayCallback,301,goods.1,t1,rec,eipt");
    game.bridge().raiseCallback("nativePayCallback,301,goods.1,t2,restored");
    game.wait(1);
    EXPECT_THAT(game.sent("payconfirm"), UnorderedElementsAre(ElementsAre("0", "t1"), ElementsAre("0", "t2")));
    for (const Value& check : game.server.receivedForms("check_order"))
        EXPECT_EQ(check["orderid"].toText(), check["receipt-data"] == "rec,eipt" ? "S1" : "");
    // Neither the pay token, the order's signature nor the receipt may turn up in the log.
    for (const char* secret : {"pay-token-77", "s3cr3t-sign", "rec,eipt"})
        EXPECT_THAT(Log::collected(), Not(HasSubstr(secret)));

    // A code other than 301 is told to the player as a failure, with its number.
    game.bridge().raiseCallback("nativePayCallback,999,x");
    EXPECT_TRUE(game.comesToSee("购买失败，错误号：999"));
    EXPECT_EQ(game.bridge().raiseCallback("nativePayGetCheckUrl"), game.server.url("/PayPHP/index.php/pay/sign_order"));
}

TEST(ChannelPay, AndroidAsksOnceAndNoOrderReachesItsSdkTwice) {
    Buyer game;
    game.useChannel("9999");
    Platform::setKind(Platform::Kind::Android);
    game.answerWith("build_order", {kOrderReply});
    int ordered = 0;
    payProcess({.itemId = 1}, [&] { ++ordered; });
    game.wait(0.5);
    EXPECT_EQ(ordered, 1);
    // The page replies with the same order id as before, so this second order is refused as a
    // duplicate and showPay stays at a single call. The fifth field of that call carries the
    // reply's extension.
    payProcess({.itemId = 1});
    EXPECT_TRUE(game.comesToSee("重复的订单号，无法生成订单"));
    ASSERT_THAT(game.sent("showPay"), ElementsAre(SizeIs(22)));
    EXPECT_EQ(game.sent("showPay")[0][4], "ext");
}

TEST(ChannelPay, AnOrderThatIsAnsweredAfterALogoutIsDropped) {
    Buyer game;
    payProcess(kSmallPack);
    game.tap("btn_sure");
    ASSERT_TRUE(game.comesToSee("正在提交订单"));
    // The logout comes while the order is under way. The server has received it, as the count of 1
    // shows, yet the store's question must not open any more.
    setLoginWin();
    game.wait(1);
    EXPECT_EQ(game.orders(), 1u);
    EXPECT_FALSE(game.sees("btn_sure"));
}

TEST(RoleReport, GoesOutOnceASignInAndOnceForANewRole) {
    Buyer game;
    EXPECT_TRUE(bSumitInfo) << "the server has asked for it";
    game.useChannel("1");
    // Entering the world has already set the flag. It is reset here so that the pushes below start
    // from a fresh sign-in.
    bSumitInfo = false;
    // The first id belongs to nobody, the second is the role's own. With the push after the loop
    // S47 arrives three times, and still each command may go out once.
    for (const int64_t created : {int64_t{-5}, game.player().role.charid}) {
        submitCreateRoleCharid = std::to_string(created);
        game.push("S47", {});
    }
    game.push("S47", {});
    for (const char* command : {"submitExtendData", "submitRoleInfo", "submitRoleCreate", "initios", "restorepay"})
        EXPECT_THAT(game.sent(command), SizeIs(1)) << command;
    EXPECT_THAT(game.sent("submitExtendData").at(0),
                ElementsAre("loginGameRole", HasSubstr("\"roleName\":\"程远山\"")));
}

TEST(Observer, SeesTheWorldAnewAndCannotSteer) {
    Buyer game;
    game.tap("btnRecharge");
    game.push("DV_S2C_possess", Value::table({{"flag", 1}}));
    EXPECT_TRUE(bGMCamera);
    EXPECT_FALSE(game.sees("goodsPanel"));
    EXPECT_EQ(ObjectManager::getSelfObject(), nullptr);
    // Becoming an observer has removed the own object, so the map is sent again. It has to become
    // valid without that object, and touches must not move anybody until flag 0 ends the mode.
    game.server.world.sendMap(game.player());
    EXPECT_TRUE(game.waitUntil([] { return MapManager::mMapValid; }));
    EXPECT_FALSE(ObjectMng::playerTouchMove);

    game.push("DV_S2C_possess", Value::table({{"flag", 0}}));
    EXPECT_FALSE(bGMCamera);
    EXPECT_TRUE(ObjectMng::playerTouchMove);
}

}  // namespace
}  // namespace vuro
