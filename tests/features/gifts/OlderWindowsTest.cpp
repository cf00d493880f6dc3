/*
 * Checks the award menu and the windows it leads to, first from its own list and then through the
 * services of a character in the world. The list stays almost empty until the menu is opened;
 * after that each window is claimed by tap, and for the cards also by a direct request that must
 * pay nothing more. The claims of the first test build on each other, because the list at its end
 * shows what they have left.
 */
#include "features/gifts/GiftGame.h"
#include "features/gifts/menu/AwardMenu.h"
#include "server/features/rewards/Cards.h"
#include "server/features/world/Inhabitants.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

using Entry = AwardMenu::Entry;

TEST(AwardMenu, FillsOnlyOnceOpenedAndItsWindowsPayOnce) {
    GiftGame game(10);
    game.player().role.vip = 7;
    server::extendCard(game.player(), server::CardKind::Month);
    game.recharge(1);
    game.wait(1);
    EXPECT_THAT(AwardMenu::listData(), ElementsAre(Entry{mrqdIndex}));
    UIManager::showUI("AwardUI");
    EXPECT_THAT(AwardMenu::listData(),
                testing::UnorderedElementsAre(Entry{mrqdIndex}, Entry{sclbIndex, true}, Entry{vipjlIndex, true},
                                              Entry{ykjlIndex, true}, Entry{qtlbIndex, true}, Entry{djlbIndex, true}));
    // Starts from a clean screen each time, and expects the menu to close itself once an entry is
    // chosen.
    const auto choose = [&](int kind) {
        BasePage::CloseAll();
        UIManager::showUI("AwardUI");
        game.claim(valueToString("kind", kind));
        EXPECT_FALSE(UIManager::isShow("AwardUI"));
    };

    choose(vipjlIndex);
    EXPECT_EQ(game.textOf("Label_13"), "x 80");
    EXPECT_FALSE(game.sees("num_2"));
    game.doubleTap("getBtn");
    EXPECT_THAT(game.server.receivedScripts("vipGetDailyRwd"), SizeIs(1));
    EXPECT_EQ(game.textOf("getBtnLabel"), "已领取");
    // The second claim goes past the client's button, and the bag must stay at 80.
    game.request("vipGetDailyRwd");
    EXPECT_EQ(game.inBag(5000), 80);

    choose(ykjlIndex);
    EXPECT_EQ(game.textOf("Label_6"), "月卡生效中，剩余30天");
    server::extendCard(game.player(), server::CardKind::Year);
    game.wait(1);
    // The month's 30 days and the year's 365 are added up.
    EXPECT_EQ(game.textOf("Label_6"), "月卡生效中，剩余395天") << "the gold is paid as long as either card runs";
    const int64_t gold = game.coins(g_COINS_COIN);
    game.claim("getBtn");
    game.request("pay_monthDaily");
    // Paid once, although the claim was sent twice.
    EXPECT_EQ(game.coins(g_COINS_COIN), gold + 120);
    game.claim("xfBtn");
    EXPECT_THAT(game.notices, Contains("不足3天才能续费"));
    // With 395 days left the renewal is refused. An expiry three days from now is just near enough
    // to open the recharge window.
    game.push("s2c_pay_month_daily", Value::table({{"expire", Func::getCurServerTime() + 3 * HubGame::kDay}}));
    game.claim("xfBtn");
    EXPECT_TRUE(UIManager::isShow("RechargeUIPanel"));

    choose(qtlbIndex);
    EXPECT_FALSE(game.sees("day2__lqBtn"));
    game.claim("day1__lqBtn");
    EXPECT_TRUE(game.sees("day1__ylqImg"));
    EXPECT_EQ(game.inBag(10018), 10);
    EXPECT_FALSE(game.isRed(qtlbIndex));

    choose(djlbIndex);
    // At level 10 only the first of the level gifts can be claimed.
    EXPECT_FALSE(game.sees("20__lqBtn"));
    game.claim("10__lqBtn");
    EXPECT_TRUE(game.sees("10__ylqImg"));
    EXPECT_EQ(game.inBag(107), 20);
    // The VIP and card entries leave once claimed. The gifts for days and levels stay without a
    // mark, since later ones are still to come, and the first recharge is still unclaimed.
    EXPECT_THAT(AwardMenu::listData(), ElementsAre(Entry{mrqdIndex}, Entry{sclbIndex, true}, Entry{qtlbIndex, false},
                                                   Entry{djlbIndex, false}));

    // Logging in again must leave nothing of the former player's menu or card.
    GameScene::Instance().clearToReLogin();
    EXPECT_THAT(AwardMenu::listData(), ElementsAre(Entry{mrqdIndex}));
    EXPECT_EQ(AwardMenu::daily().leftDay(), 0);
}

TEST(AwardMenu, TheBlessingImmortalOpensEachWindow) {
    constexpr int kImmortal = 140010;
    GiftGame game(19);
    const std::pair<const char*, const char*> kServices[] = {
        {"c2s_npc_redeem", "ExchangeCodeUI"},       {"c2s_npc_award_menu", "AwardUI"},
        {"c2s_npc_card_gold", "MonthCardAwardUI"},  {"c2s_npc_vip_award", "VipAwardUI"},
        {"c2s_npc_seven_days", "SevenDaysGiftsUI"}, {"c2s_npc_level_gifts", "LevelGiftsUI"}};
    const auto askFor = [&](const char* service) {
        // The talk comes first and its button is awaited, so that the service is asked for while
        // the player is in conversation with this character.
        game.server.world.talkedTo(game.player(), server::npcOid(kImmortal));
        ASSERT_TRUE(game.waitFor("btnindex1"));
        game.request(service, valueToString(R"({"oid":)", server::npcOid(kImmortal), "}"));
    };
    for (const auto& [service, window] : kServices) {
        askFor(service);
        EXPECT_TRUE(UIManager::isShow(window)) << window;
        // Only some of the windows have this button; there it must say that neither VIP nor card
        // is active.
        if (game.sees("getBtnLabel")) EXPECT_EQ(game.textOf("getBtnLabel"), "未开通") << window;
        BasePage::CloseAll();
    }
    // Level 19 is one short of the 20 required, so the player gets a message and no window.
    askFor("c2s_npc_liveness_event");
    EXPECT_TRUE(game.isTold("等级不足，20级再来吧！") && !UIManager::isShow("RewardUI"));
    game.player().role.level = 20;
    askFor("c2s_npc_liveness_event");
    EXPECT_TRUE(UIManager::isShow("RewardUI"));
}

}  // namespace
}  // namespace vuro
