/*
 * Takes pictures of the gift pages and windows in three stages, waiting, claimable and claimed,
 * which the letters a, b and c mark in the picture names. One game carries its state through all
 * three, so the order of grants, requests and pictures matters. Little is expected besides: a page
 * must be the one asked for and not empty, and a window must open.
 */
#include "features/gifts/GiftGame.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/rewards/Cards.h"

namespace vuro {
namespace {

// The pictures stay in `shots`, to be looked at.
void drawPages(GiftGame& game, std::string_view stage, std::initializer_list<int> types) {
    for (const int type : types) {
        game.open(type);
        game.wait(0.3);
        EXPECT_EQ(game.shownType(), type);
        EXPECT_FALSE(game.sees("emptyPage")) << type;
        game.shot(valueToString("gifts-", stage, "-", type));
    }
    // Closed so that the hub is not behind the windows that are drawn next.
    UIManager::closeUI("RewardUI");
}

void drawWindows(GiftGame& game, std::string_view stage, std::initializer_list<const char*> names) {
    for (const char* name : names) {
        EXPECT_TRUE(UIManager::showUI(name));
        game.wait(0.3);
        game.shot(valueToString("gifts-", stage, "-", name));
        UIManager::closeUI(name);
    }
}

TEST(GiftPages, AreDrawnWaitingClaimableAndClaimed) {
    GiftGame game(80, {.draw = true});
    game.wait(6);
    drawPages(game, "a",
              {mrlbIndex, mrxgIndex, czjjIndex, lbmdhIndex, mBtnIndexWeekly, mBtnIndexAlone1, mBtnIndexOnline,
               mFestivalGiftIndex});
    drawWindows(game, "a", {"YjlcOneRewardUI", "ExchangeCodeUI", "LevelGiftsUI", "SevenDaysGiftsUI", "AwardUI"});

    game.player().role.vip = 12;
    server::grantGrowthFund(game.player());
    server::extendCard(game.player(), server::CardKind::Month);
    game.recharge(325);
    // Slot 1 falls due after 60 seconds online, so its claim on the next line is accepted.
    game.stayOnline(1000);
    game.request("OR_C2S_1", R"({"code":2,"id":1})");
    game.wait(6);
    BasePage::CloseAll();
    drawPages(game, "b", {czjjIndex, mBtnIndexOnline});
    drawWindows(game, "b", {"YjlcOneRewardUI", "AwardUI", "MonthCardAwardUI", "VipAwardUI"});
    game.request("lpm_c2s_msg_2", R"({"1":18050401,"2":0})");
    game.wait(5);
    drawWindows(game, "b", {"YjlcTwoRewardUI"});

    server::grant(game.player(), server::Goods::coin(g_COINS_COIN, 1000));
    game.stayOnline(7200);
    for (const int level : {30, 35, 40, 45, 50, 55, 60, 70, 80})
        NetSendScript("CZJJ_C2S_2", Value::table({{"p1", 1}, {"p2", level}}));
    // Index 0 is the free gift; 1 is bought three times and 2 twice.
    for (const int index : {0, 1, 1, 1, 2, 2, 3, 4, 5})
        NetSendScript("L_C2S_M_1004", Value::table({{"code", 1}, {"index", index}}));
    for (int slot = 2; slot <= 6; ++slot) NetSendScript("OR_C2S_1", Value::table({{"code", 2}, {"id", slot}}));
    game.request("JRZF_C2S_1", R"({"code":1,"activity_id":100019})");
    game.wait(30);
    // An empty shop, so the limited goods page is drawn with nothing on offer.
    game.serveShop("{}");
    drawPages(game, "c", {czjjIndex, mrlbIndex, mrxgIndex, mBtnIndexOnline, mFestivalGiftIndex});
}

}  // namespace
}  // namespace vuro
