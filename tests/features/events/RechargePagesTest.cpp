#include "core/Features.h"
#include "core/Settings.h"
#include "core/func/Times.h"
#include "features/events/EventGame.h"
#include "features/events/recharge/RechargePages.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "server/GoldFlow.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using namespace testing;

struct EmptyWindow final : Page<EmptyWindow> {
    EmptyWindow() : Page("EmptyWindow") { setLayout(""); }
};

// So that its opening can be seen in a client that has no such window.
void provideWindow(const std::string& name) {
    if (!Registry::instance().findModule(name)) Features(Registry::instance()).window<EmptyWindow>(name);
}

TEST(RechargePages, TakenDaysGoLastButTheLatestStaysWhileTheNextIsFarOff) {
    const RechargeTier taken{.taken = true}, waiting{}, today{.offersRecharge = true}, reached{.reached = true};
    const std::pair<std::vector<RechargeTier>, std::vector<size_t>> cases[] = {
        {{taken, taken, taken, waiting, waiting}, {2, 3, 4, 0, 1}},
        {{taken, taken, taken}, {2, 0, 1}},
        {{taken, today, waiting}, {1, 2, 0}},
        {{taken, reached, waiting}, {1, 2, 0}},
        {{waiting, waiting}, {0, 1}},
        {{}, {}}};
    for (const auto& [days, order] : cases) EXPECT_EQ(DailyRechargePage::getMrczSortListData(days), order);
}

TEST(RechargePages, ARechargeIsRewardedOnceFromItsShortcut) {
    constexpr int kSingleRechargeGroup = 5, kPrize = 3002;
    EventGame game(EventGame::Served);
    game.server.service<server::GoldFlow>().recharged(game.server.player(), 300);
    game.settle();
    const int before = game.owned(kPrize);
    game.touch(HomeShortcuts::unit(kSingleRechargeGroup)->worldBox().center());
    game.click("btnConfirm");
    EXPECT_EQ(game.owned(kPrize), before + 5);
    EXPECT_FALSE(RewardHub::findEntry(dbczIndex) || HomeShortcuts::unit(kSingleRechargeGroup));
}

TEST(RechargePages, WhatAMonthHasEarnedAndNobodyHasFetchedComesByMail) {
    EventGame game(EventGame::Served);
    server::Player& player = game.server.player();
    player.server.service<server::GoldFlow>().recharged(player, 300);
    player.server.service<server::GoldFlow>().spent(player, 60);
    const auto mails = [&] { return toJson(player.role.states.saved()["mailbox"]); };
    for (const char* event : {"累充奖励", "累计消费", "单笔充值"}) EXPECT_THAT(mails(), Not(HasSubstr(event)));
    Clock::setWall(Clock::wall() + 40 * 24 * 3600);
    game.wait(1.5);
    for (const char* event : {"累充奖励", "累计消费", "单笔充值"}) EXPECT_THAT(mails(), HasSubstr(event));
}

TEST(RechargePages, AButtonClaimsItsOwnTierOrLeadsToRecharging) {
    EventGame game(EventGame::Silent);
    provideWindow("RechargeUIPanel");
    game.server.replaceScript("lpm_c2s_msg_2", [](auto&, auto&) {});
    const auto lastClaim = [&] { return toJson(game.server.receivedScripts("lpm_c2s_msg_2").back()); };
    const auto leadsToRecharge = [] {
        return UIManager::isShow("RechargeUIPanel") && UIManager::closeUI("RechargeUIPanel");
    };

    game.offerRecharges(Value::list({json(R"({"1": 31, "2": 3, "10": 1000, "11": 900000000, "20": 1500,
        "100": [{"1": 500, "3": 1}, {"1": 1000, "4": 1}, {"1": 3000}]})")}));
    game.open(ljxfIndex, 31);
    EXPECT_THAT(game.column("txtCount"), ElementsAre("500/500", "1000/1000", "1500/3000"));
    EXPECT_EQ(game.textOf("txtTime"), "");
    game.clickIn(1, "btnGet");
    game.clickIn(2, "btnGet");
    EXPECT_EQ(lastClaim(), R"({"1":31,"2":1})");

    game.offerRecharges(Value::list({json(R"({"1": 51, "2": 5, "100": [{"3": 1}, {"4": 1}, {"5": 1}]})")}));
    game.open(mrczIndex, 51);
    game.clickIn(0, "opBtn");
    EXPECT_EQ(lastClaim(), R"({"1":51,"2":1})");
    game.clickIn(1, "opBtn");
    EXPECT_TRUE(leadsToRecharge());

    game.offerRecharges(Value::list({json(R"({"1": 41, "2": 4, "100": [{"1": 680, "4": 1, "2": [{"1000": 641}]}]})")}));
    game.open(dbczIndex, 41);
    game.click("btnConfirm");
    EXPECT_EQ(lastClaim(), R"({"1":41,"2":0})");
    game.offerRecharges(Value::list({json(R"({"1": 41, "2": 4, "100": [{"1": 680, "3": 1, "2": [{"1000": 641}]}]})")}));
    EXPECT_EQ(game.textOf("txtOpt"), "前往充值");
    game.click("btnConfirm");
    EXPECT_TRUE(leadsToRecharge());
    game.touch(Hands::findOnScreen("PanelList")->children().at(0)->worldBox().center());
    game.settle();
    EXPECT_TRUE(UIManager::isShow("ItemSourceTips"));
}

TEST(RechargePages, TheBonusPageFillsSixSlotsAndCountsDown) {
    EventGame game(EventGame::Silent);
    game.offerRecharges(Value::list({json(R"({"1": 61, "2": 6, "100": [{"2": [{"1000": 301}, {"1000": 302, "server": 1},
        {"1000": 303}, {"1000": 641}, {"1000": 643}, {"1000": 617}, {"1000": 780}, {"1000": 880}]}]})")
                                         .set("11", Func::getCurServerTime() + 2)}));
    game.open(czhlsIndex, 61);
    EXPECT_THAT(game.itemsIn(*Hands::findOnScreen("widgetPanel")), ElementsAre(301, 303, 641, 643, 617, 780));
    EXPECT_NE(game.textOf("timeTxt"), "活动剩余时间：0秒");
    game.wait(3);
    EXPECT_EQ(game.textOf("timeTxt"), "活动剩余时间：0秒");
}

TEST(CardPrivileges, ACardIsLookedUpOnceAndEveryFailureIsTold) {
    EventGame game(EventGame::Silent);
    provideWindow("RechargeGoodInfoUI");
    server::WebReply reply;
    game.server.replacePage("shop_list", [&](const auto&) { return reply; });
    settings().g_GoodsPhp = game.server.url("/shop/shop_list");
    game.open(nktqIndex);
    EXPECT_TRUE(game.seesText("年卡每日可领取"));

    const std::tuple<int, const char*, const char*> failures[] = {
        {500, "", "请求年卡数据失败"},
        {200, "\xff\xfe", "请求年卡数据失败,请稍后再试!"},
        {200, R"({"-2": {"1": {}}})", "请求年卡数据返回的信息错误"}};
    for (const auto& [status, body, notice] : failures) {
        reply.status = status, reply.body = body;
        game.click("czbnkBtn");
        EXPECT_TRUE(game.isTold(notice));
    }
    EXPECT_FALSE(UIManager::isShow("RechargeGoodInfoUI"));

    Widget& month = *dynamic_cast<Widget*>(Hands::findOnScreen("czykBtn"));
    month.fire(TouchPhase::Ended), month.fire(TouchPhase::Ended);
    game.settle();
    EXPECT_THAT(game.server.receivedForms("shop_list"), SizeIs(4));
    EXPECT_TRUE(UIManager::isShow("RechargeGoodInfoUI"));
    UIManager::closeUI("RechargeGoodInfoUI");

    settings().g_GoodsPhp = "";
    game.click("czykBtn");
    EXPECT_TRUE(game.isTold("请求月卡数据失败"));

    const ShopGoods goods{json(R"({"-3": {"12": {"name": "乙"}, "9": {"name": "甲"}}})")};
    EXPECT_EQ(goods.group(ShopGoods::YearCard).at(0), json(R"({"name": "甲", "weight": 9, "type": 3})"));
}

}  // namespace
}  // namespace vuro
