#include "features/activities/ActivityGame.h"
#include "features/sweep/Sweep.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "server/features/activities/Errands.h"

namespace vuro {
namespace {

using testing::ElementsAre;

void doAllOnTheDayBefore(ActivityGame& game) {
    const double now = Clock::wall();
    Clock::setWall(now - 86400);
    for (const SweepConf::Row& row : SweepConf::kRows) server::countActivity(game.server.player(), row.id);
    Clock::setWall(now);
    game.wait(1);
}

TEST(Sweep, FinishesWhatIsTickedAndPaysItOnce) {
    ActivityGame game(36, {.draw = true});
    doAllOnTheDayBefore(game);
    server::countActivity(game.server.player(), 1017, 3);
    server::openSweep(game.server.player());
    game.settle();
    const int64_t silver = game.role().coinsOf(g_COINS_MONEY);
    EXPECT_EQ(game.textOf("sweep8__countTxt"), "3/10");
    EXPECT_FALSE(game.sees("sweep1") || game.sees("sweep9"));
    game.click("sweep2__gouBtn");
    game.click("yjwcBtn");
    EXPECT_EQ(game.textOf("txtVerdict") + " " + game.textOf("txtGains"), "扫荡完成 经验 +7119　　银两 +117600");
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), silver + 117600);
    game.shot("activities/sweep_gains");
    game.click("btnOk");
    EXPECT_TRUE(game.sees("sweep8__ywcImg"));
    EXPECT_EQ(Activities::hyTotal(), 10);
    game.shot("activities/sweep");
    game.click("yjwcBtn");
    EXPECT_TRUE(game.isTold("请选择要扫荡的任务！"));

    Sweep::sweep({8, 8, 1, 12, 9, 77});
    game.settle();
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), silver + 117600);
}

TEST(Sweep, PaysNothingThatTheRoleHasNeverWon) {
    ActivityGame game(36);
    Sweep::sweep({2, 8});
    game.settle();
    EXPECT_EQ(server::timesDone(game.role(), 1017) + server::timesDone(game.role(), 1027), 0);
}

TEST(Sweep, TheSeniorBossIsChargedAndEveryRowCanBeSwept) {
    ActivityGame game(60);
    doAllOnTheDayBefore(game);
    game.role().vip = 1;
    game.role().coins[g_COINS_GMONEY] = 1500;
    NetSendScript("c2s_create_faction", Value::table({{"name", "云溪"}}));
    game.settle();
    game.role().coins[g_COINS_GMONEY] = 99;
    Sweep::sweep({1, 12, 2, 8, 9, 11});
    game.settle();
    EXPECT_EQ(server::livenessOf(game.role()), 45) << "all but the senior boss";

    game.role().coins[g_COINS_GMONEY] = 100;
    Sweep::sweep({12});
    game.settle();
    EXPECT_EQ(game.role().coinsOf(g_COINS_GMONEY), 0);
    EXPECT_EQ(server::timesLeft(game.role(), 1003), 0);
    EXPECT_TRUE(game.waitUntil([] { return Guild::GetMyContri() == 40; }));
}

TEST(Sweep, TheSeniorBossNeedsAYesWhichIsRemembered) {
    ActivityGame game(30);
    Guild::setRecord({.id = 5});
    const auto reopen = [&] {
        game.close("ActivitySaoDangUI");
        game.sayJson("SDM_S2C_1",
                     R"({"1": {"100": 0, "101": 1}, "12": {"100": 0, "101": 1}, "8": {"100": 0, "101": 0}})");
    };
    reopen();
    EXPECT_TRUE(game.sees("sweep1__gouImg") && !game.sees("sweep12__gouImg"));
    EXPECT_TRUE(game.sees("sweep8__descBgImg") && !game.sees("sweep8__gouBtn"));
    game.click("sweep1__gouBtn");
    game.click("sweep12__gouBtn");
    EXPECT_FALSE(game.sees("sweep12__gouImg"));
    game.click("btn_sure");
    game.click("sweep1__gouBtn");
    EXPECT_TRUE(game.sees("sweep1__gouImg") && game.sees("sweep12__gouImg"));
    reopen();
    game.click("yjwcBtn");
    EXPECT_THAT(game.server.receivedScripts("SDM_C2S_2"), ElementsAre(Value::table({{"ids", Value::list({1, 12})}})));
    reopen();
    game.click("sweep12__gouBtn");
    reopen();
    EXPECT_FALSE(game.sees("sweep12__gouImg"));
}

TEST(Sweep, TheGeneralsAreFoldedIntoOne) {
    const Sweep::Progress progress = Sweep::readProgress(
        parseJson(R"({"3": {"100": 2, "101": 3}, "5": {"100": 1, "101": 2}, "7": {"100": -4}, "8": {"101": 1}})")
            .value());
    EXPECT_EQ(progress.size(), 2u);
    EXPECT_EQ(std::pair(progress.at(2).done, progress.at(2).allowed), std::pair(int64_t{3}, int64_t{5}));
}

}  // namespace
}  // namespace vuro
