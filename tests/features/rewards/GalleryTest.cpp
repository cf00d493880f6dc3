/*
 * Draws the reward pages in different states and saves a picture of each; the expectations mainly
 * make sure that the right page was on screen. One game is carried through each test, and claims,
 * recharges and clock jumps bring it from one stage to the next. The order therefore matters: a
 * page has to be drawn before the step that changes its state.
 */
#include "features/rewards/HubGame.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "network/NetSend.h"
#include "server/features/rewards/Cards.h"

namespace vuro {
namespace {

using namespace RewardType;

// The pictures stay in `shots`, to be looked at.
void drawPages(HubGame& game, std::string_view stage, std::initializer_list<int> types) {
    // Stage and type make the picture's name, such as "rewards-a-" followed by the type. The shown
    // entry is compared first, so a picture can't be filed under a type that didn't open.
    for (const int type : types) {
        game.open(type);
        EXPECT_EQ(RewardHub::shownEntry()->type, type);
        EXPECT_FALSE(game.sees("emptyPage")) << type;
        game.shot(valueToString("rewards-", stage, "-", type));
    }
}

TEST(RewardPages, AreDrawnWaitingClaimableAndClaimed) {
    HubGame game(45, {.draw = true});
    game.wait(3);
    game.shot("rewards-home");
    // Given straight to the client's pack list. The end is 27.5 hours ahead, so the pack is still
    // running when the first stage is drawn.
    LimitedPacks::ProcXRecharge({{.price = 88,
                                  .end = Func::getCurServerTime() + 99'000,
                                  .items = {{10018, 10}, {627, 5}},
                                  .tip = "修炼礼包",
                                  .discount = "3折"}},
                                0, {});
    drawPages(game, "a",
              {mrqdIndex, sclbIndex, qtlbIndex, djlbIndex, lcjlIndex, xsthIndex, xsdlIndex, jzhdIndex, xslbIndex});

    server::extendCard(game.player(), server::CardKind::Month);
    server::extendCard(game.player(), server::CardKind::Year);
    game.recharge(700);
    // The claims are sent as scripts instead of taps, since just their results are to be drawn.
    NetSendScript("CLA_C2S_MSG_1", Value::table({{"p1", 1101}}));
    NetSendScript("lpm_c2s_msg_2", Value::table({{"1", 101}, {"2", 0}}));
    NetSendScript("lpm_c2s_msg_2", Value::table({{"1", 102}, {"2", 0}}));
    NetSendScript("PGB_C2S_award", Value::table({{"p1", 2}}));
    for (int day = 1; day <= 9; ++day) {
        NetSendScript("dailySignDoSign");
        if (day <= 7) NetSendScript("SDA_get_award", Value::table({{"p1", day}}));
        // Opened while its entry still exists: the seventh claim removes it from the hub, but the
        // open page stays. That is why "rewards-b-5" is taken below without opening anything.
        if (day == 6) game.open(qtlbIndex);
        game.frames(2);
        game.passTime(HubGame::kDay);
    }
    NetSendScript("dailySignMuBiao", Value::table({{"index", 1}}));
    game.wait(12);
    game.shot("rewards-b-5");
    drawPages(game, "b", {mrqdIndex, sclbIndex, lcjlIndex, mycardIndex, xsdlIndex, jzhdIndex});

    game.push("DZP_S2C_get_info", Value::table({{"22", 1}, {"19", "转动轮盘，赢取好礼。"}}));
    game.open(lotteryIndex);
    // Opening the lottery type also shows LotteryUI, which is closed so that the picture has the
    // page beneath it.
    UIManager::closeUI("LotteryUI");
    game.shot("rewards-b-10");
    // This entry is added by hand and has nothing behind it. The empty page is expected here, so
    // drawPages(), which forbids it, can't be used.
    RewardHub::addAwardType(vipjlIndex, false);
    game.open(vipjlIndex);
    EXPECT_TRUE(game.sees("emptyPage"));
    game.shot("rewards-b-3");
}

TEST(RewardPages, AreDrawnWithNothingToClaimAndWithAllClaimed) {
    HubGame game(1, {.draw = true});
    game.wait(3);
    drawPages(game, "c", {djlbIndex, xsdlIndex});
    RewardHub::addAwardType(mycardIndex, false);
    drawPages(game, "c", {mycardIndex});

    // Unlike drawPages(), this opens nothing: it checks that the page opened earlier is still the
    // one shown once its data has changed.
    const auto drawShown = [&](int type) {
        game.wait(8);
        EXPECT_EQ(RewardHub::shownEntry()->type, type);
        game.shot(valueToString("rewards-d-", type));
    };
    game.open(djlbIndex);
    game.push("s2c_lvlawd_info", Value::table({{"10", 2}, {"20", 2}, {"30", 2}, {"40", 2}, {"50", 2}, {"60", 2}}));
    drawShown(djlbIndex);

    server::extendCard(game.player(), server::CardKind::Month);
    game.recharge(7000);
    for (int tier = 0; tier < 5; ++tier) NetSendScript("lpm_c2s_msg_2", Value::table({{"1", 102}, {"2", tier}}));
    for (int gift = 1; gift <= 2; ++gift) NetSendScript("PGB_C2S_award", Value::table({{"p1", gift}}));
    server::grant(game.player(), {.items = {{18101, 9}, {18102, 9}, {18103, 9}, {18104, 9}}});
    game.wait(40);
    drawPages(game, "c", {sclbIndex, jzhdIndex});
    // Five rounds on each of the four rows use up the exchanges, so that stage d shows the same
    // page with nothing left to do.
    for (int row = 1; row <= 4; ++row) {
        for (int time = 0; time < 5; ++time)
            NetSendScript("CEA_C2S_MSG_1",
                          Value::table({{"p1", row}, {"p2", RewardHub::findEntry(jzhdIndex)->dataId}}));
    }
    game.wait(20);
    drawPages(game, "d", {lcjlIndex, mycardIndex, jzhdIndex});

    // Ends in 2 seconds while the picture is taken after 3, so it shows the pack run out on an
    // open page. The push below does the same with an end 3 seconds ahead and a wait of 4.
    const LimitedPack ending{
        .price = 88, .end = Func::getCurServerTime() + 2, .items = {{10018, 10}}, .tip = "修炼礼包"};
    LimitedPacks::ProcXRecharge({ending}, 0, {});
    game.open(xsthIndex);
    game.wait(3);
    game.shot("rewards-d-8");
    game.push("ltl_s2c_msg_1",
              Value::list({Value::table({{"1", 7}, {"4", 88}, {"10", Func::getCurServerTime() + 3}})}));
    game.open(xslbIndex);
    game.wait(4);
    game.shot("rewards-d-30");
}

}  // namespace
}  // namespace vuro
