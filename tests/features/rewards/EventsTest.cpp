/*
 * Plays reward events through HubGame, by pushing server messages or by acting as the player
 * would, and compares the hub's entries, the home shortcuts, the pages and the scripts sent. Word
 * exchanges, login events, shortcuts and lottery wheels are covered. Several tests let an event
 * run out by moving the clock, so the end times they push are chosen to fall before or after that
 * jump.
 */
#include "features/rewards/HubGame.h"
#include "features/rewards/events/FinishTimes.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "server/features/activities/Calendar.h"

namespace vuro {
namespace {

using namespace RewardType;
using testing::Contains, testing::IsEmpty;

TEST(RewardEvents, TheLoginGiftsWordsAreExchanged) {
    HubGame game(15);
    // The exchange can't be paid yet. Claiming the login gift brings the words for it, which is
    // why the entry is red afterwards.
    EXPECT_FALSE(RewardHub::findEntry(jzhdIndex)->red);
    game.tap("iconBtn4__btnIcon");
    game.claim("lqBtn");
    EXPECT_EQ(game.textOf("lqTxt"), "已领取");
    EXPECT_FALSE(HomeShortcuts::unit(3));
    EXPECT_TRUE(RewardHub::findEntry(jzhdIndex)->red);

    game.open(jzhdIndex);
    EXPECT_EQ(game.inRow(1, "item1Count")->text(), "1 / 1");
    // The second row can't be paid, so the tap must be stopped in the client before a script is
    // sent. The first row can: its count falls from 1 / 1 to 0 / 1, and four of five exchanges
    // remain.
    game.claimRow(2, "dhBtn");
    EXPECT_THAT(game.server.receivedScripts("CEA_C2S_MSG_1"), IsEmpty());
    game.claimRow(1, "dhBtn");
    EXPECT_EQ(game.inBag(609), 1);
    EXPECT_EQ(game.inRow(1, "item1Count")->text(), "0 / 1");
    EXPECT_EQ(game.inRow(1, "timesTxt")->text(), "还可以兑换4次");
    EXPECT_FALSE(RewardHub::findEntry(jzhdIndex)->red);
}

TEST(RewardEvents, ActivitiesYieldAWordADayAndTheHelpListNamesThem) {
    HubGame game(20);
    for (const int64_t days : {1, 2}) {
        // The activity is counted twice a day but yields one word, so the bag holds 1 after the
        // first day and 2 after the second.
        for (int times = 0; times < 2; ++times) server::countActivity(game.player(), 1001);
        EXPECT_EQ(game.inBag(18101), days);
        game.passTime(HubGame::kDay);
    }
    UIManager::closeUI("ActivityTipsUI");  // the new day has begun
    game.open(jzhdIndex);
    game.tap("txtShowPanel");
    EXPECT_TRUE(game.seesText("西岐任务") && game.seesText("曜穹奇缘"));
}

TEST(RewardEvents, EachWordEventKeepsItsOwnEndsAndChecksEveryWord) {
    HubGame game;
    server::grant(game.player(), {.items = {{18101}, {18102}}});
    // The row asks for three words and the player holds the first two. A check that stopped before
    // the last one would let the exchange through.
    const Value row = Value::table({{"20", 1}, {"21", 103}, {"23", 1}, {"24", Value::list({18101, 18102, 18103})}});
    const auto event = [&](int id, int64_t end) {
        return Value::table(
            {{"1", 1}, {"2", id}, {"4", end}, {"5", end}, {"7", Value::list({row})}, {"11", Value::table()}});
    };
    // Event 1 ended long ago, event 2 has 100 seconds left. Opening the first must show its own
    // end, not that of the event pushed last.
    game.push("S35", event(1, 5));
    game.push("S35", event(2, Func::getCurServerTime() + 100));
    game.open(jzhdIndex, 1);
    EXPECT_EQ(game.textOf("txtTime1"), "结束");
    game.claimRow(1, "dhBtn");
    EXPECT_THAT(game.notices, Contains("兑换道具不足"));
    EXPECT_THAT(game.server.receivedScripts("CEA_C2S_MSG_1"), IsEmpty());
}

TEST(RewardEvents, ALoginEventAndItsShortcutGoWhenItIsClosedOrOver) {
    HubGame game;
    // The end lies 60 seconds times the id ahead, so events 1, 2 and 3 end after 60, 120 and 180
    // seconds.
    const auto event = [](int open, int id) {
        return Value::table({{"1", open}, {"2", id}, {"5", Func::getCurServerTime() + 60 * id}, {"20", 1}});
    };
    for (const int id : {1, 2, 3}) game.push("S34", event(1, id));
    game.push("S34", event(0, 1));
    ASSERT_EQ(HomeShortcuts::mBtnData().at(3).size(), 2u);
    EXPECT_EQ(HomeShortcuts::mBtnData().at(3).front().id, 2);

    // A finish time of 0 is already over, so this entry must disappear along with event 2.
    FinishTimes::addFinishTime(djlbIndex, 0);
    // With the waits, the clock ends up about 133 seconds on: past the end of event 2 and short of
    // that of event 3.
    game.passTime(120);
    game.wait(10.2);
    ASSERT_EQ(HomeShortcuts::mBtnData().at(3).size(), 1u);
    EXPECT_EQ(HomeShortcuts::mBtnData().at(3).front().id, 3);
    EXPECT_FALSE(RewardHub::checkAwardTypeByIdx(xsdlIndex, 2));
    EXPECT_TRUE(RewardHub::checkAwardTypeByIdx(xsdlIndex, 3));
    EXPECT_FALSE(RewardHub::isDataIdInBtnList(djlbIndex));
}

TEST(RewardEvents, MessagesGiveAndTakeShortcuts) {
    HubGame game;
    const int64_t now = Func::getCurServerTime();
    const auto span = [](int64_t from, int64_t to) {
        return Value::table({{"time", Value::table({{"101", from}, {"23", to}})}});
    };
    // The cases run in one game, and each false row takes away the shortcut that the row before
    // gave. The ten pushes take about 5 seconds, so the span starting 40 seconds ahead is still in
    // the future and the ends at 50 haven't been reached.
    const std::tuple<const char*, Value, int, bool> cases[] = {
        {"S312", span(now - 5, now + 50), 7, true},
        {"S312", span(now + 40, now + 50), 7, false},
        {"S315", Value::table({{"1", 1}}), 9, true},
        {"S315", Value::table({{"1", 3}}), 9, false},
        {"S315", Value::table({{"1", 4}, {"2", now + 50}}), 9, true},
        {"S315", Value::table({{"1", 5}}), 9, false},
        {"s2c_520_time", Value::table({{"1", now + 50}}), 11, true},
        {"s2c_520_time", Value::table({{"1", 0}}), 11, false},
        {"SJDT_S2C_7", Value::table({{"status", 2}}), 55, true},
        {"SJDT_S2C_7", Value::table({{"status", 3}}), 55, false},
    };
    for (const auto& [message, data, group, shown] : cases) {
        game.push(message, data);
        EXPECT_EQ(HomeShortcuts::unit(group) != nullptr, shown) << message;
    }
    EXPECT_THAT(game.notices, Contains("还没到领取红包时间"));
}

TEST(RewardEvents, AWheelIsRedUntilSeenOrWhileItsItemIsHeld) {
    HubGame game;
    // Wheel 1 is red until it has been opened. Wheel 2 names the item 18101 under "16" and is red
    // while the player holds one. Wheel 3, with "25" set, isn't listed at all.
    game.push("DZP_S2C_get_info", Value::table({{"22", 1}, {"23", "转盘"}, {"7", 1}}));
    game.push("DZP_S2C_get_info", Value::table({{"22", 2}, {"7", 50}, {"16", 18101}}));
    game.push("DZP_S2C_get_info", Value::table({{"22", 3}, {"25", 1}}));
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(lotteryIndex, 1)->red);
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(lotteryIndex, 2)->red);
    EXPECT_FALSE(RewardHub::checkAwardTypeByIdx(lotteryIndex, 3));

    server::grant(game.player(), server::Goods::item(18101));
    game.open(lotteryIndex, 1);
    game.frames(2);
    EXPECT_TRUE(UIManager::isShow("LotteryUI"));
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(lotteryIndex, 1)->red);
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(lotteryIndex, 2)->red);

    // Wheel 1, whose page is open, is closed last. With it the type leaves the hub and LotteryUI
    // shuts.
    for (const int id : {2, 1}) game.push("DZP_S2C_get_info", Value::table({{"22", id}, {"18", 0}}));
    EXPECT_THAT(game.notices, Contains("幸运转盘活动已结束"));
    EXPECT_FALSE(RewardHub::isDataIdInBtnList(lotteryIndex));
    EXPECT_FALSE(UIManager::isShow("LotteryUI"));
}

}  // namespace
}  // namespace vuro
