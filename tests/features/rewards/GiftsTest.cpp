/*
 * Claims level gifts, daily sign-ins and the seven-day gifts, both by tapping and by sending the
 * scripts directly. The taps show what the client holds back, and the scripts what the server
 * refuses when a claim comes too early or twice. Results are read from the bag, the coins, the
 * notices and the red marks, most of them after a wait that lets the server's answer arrive.
 */
#include "features/rewards/HubGame.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/items/BackpackData.h"
#include "model/tasks/TaskData.h"
#include "network/NetSend.h"
#include "server/features/items/Belongings.h"

namespace vuro {
namespace {

using namespace RewardType;
using testing::Contains, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

TEST(RewardGifts, ALevelGiftLightsTheAwardButtonUntilItIsInTheBag) {
    HubGame game(9);
    // Clears the other red marks, so that the award button can be lit by the level gift alone. The
    // loop runs over a copy, so updates can't disturb it.
    for (const HubEntry& entry : std::vector(RewardHub::btnListData()))
        RewardHub::updateAwardTypeRed(entry.type, false, entry.dataId);
    ASSERT_FALSE(game.awardBadge());

    game.player().role.level = 10;
    // The state of level 10 comes as text and that of level 20 as a number; both must be
    // understood.
    game.push("s2c_lvlawd_info", Value::table({{"10", "1"}, {"20", 0}}));
    EXPECT_TRUE(game.awardBadge());

    game.tap("btnAward");
    game.frames(2);
    EXPECT_TRUE(hasBadge(Hands::findOnScreen("tabWelfare")));
    game.tap("tabWelfare");
    game.tap("btnType6");
    game.frames(2);
    EXPECT_EQ(game.textOf("10__lqTxt"), "10级领取");
    // The role has level 10, so the tap on the gift for level 20 must send nothing.
    game.claim("20__lqBtn");
    EXPECT_THAT(game.server.receivedScripts("lvlawd_get_award"), IsEmpty());

    game.claim("10__lqBtn");
    EXPECT_EQ(BackpackData::getCountByItemId(10018), 5);
    EXPECT_FALSE(game.awardBadge());
    EXPECT_FALSE(hasBadge(Hands::findOnScreen("btnType6")));
    EXPECT_EQ(game.inRow(1, "titleLabel")->text(), "20级礼包") << "the claimed one has gone to the end";
}

TEST(RewardGifts, ALevelOfWhichTheServerTellsNothingKnownHasABrightButtonWithoutATouch) {
    HubGame game(20);
    // Level 10 has a known state, level 20 the unknown 7, and higher levels aren't named. The rows
    // after the first must look enabled yet take no touch.
    game.push("s2c_lvlawd_info", Value::table({{"10", 1}, {"20", 7}}));
    game.open(djlbIndex);
    const auto looks = [&](int place) {
        const Widget& button = *game.inRow(place, "lqBtn");
        return std::pair(button.isEnabled(), button.isTouchEnabled());
    };
    EXPECT_EQ(looks(1), std::pair(true, true));
    for (const int place : {2, 3}) EXPECT_EQ(looks(place), std::pair(true, false)) << place;
    EXPECT_FALSE(game.inRow(1, "conditionLabel")->isVisible());
}

TEST(RewardGifts, ADoubleTapClaimsOnceAndTheServerPaysOnce) {
    HubGame game(20);
    game.open(djlbIndex);
    // The spot is read before the first touch, because a claimed row moves to the end. The second
    // touch must hit the same place on the screen, not follow the button.
    const Vec2 firstButton = game.inRow(1, "lqBtn")->worldBox().center();
    game.touch(firstButton);
    game.frames(3);
    game.touchAtOnce(firstButton);
    game.wait(0.6);
    EXPECT_THAT(game.server.receivedScripts("lvlawd_get_award"), SizeIs(1));
    EXPECT_THAT(game.notices, Contains(HasSubstr("获得")).Times(1)) << "of the whole set";

    // Sent past the page, so that the server itself has to decide; level 20 hasn't been claimed
    // yet and is paid.
    NetSendScript("lvlawd_get_award", Value::table({{"level", 20}}));
    game.wait(0.3);
    const auto given = game.player().role.state<server::Belongings>().where(
        [](const ItemRecord& item) { return item.id == 100002 && item.pos == g_ITEM_POSITION_POCKET; });
    ASSERT_EQ(given.size(), 1u);
    EXPECT_EQ(given.front().quality, 2) << "as its frame has it";
    // None of these may pay: 10 is already claimed, 30 is above the role's level 20, and 11 isn't
    // a gift's level. The day, target, recharge and card claims that follow haven't been earned,
    // and -1 is no valid tier. The bag must still hold the 5 from the one valid claim of level 10.
    for (const int level : {10, 30, 11}) NetSendScript("lvlawd_get_award", Value::table({{"level", level}}));
    NetSendScript("SDA_get_award", Value::table({{"p1", 2}}));
    NetSendScript("dailySignMuBiao", Value::table({{"index", 1}}));
    NetSendScript("lpm_c2s_msg_2", Value::table({{"1", 101}, {"2", 0}}));
    NetSendScript("lpm_c2s_msg_2", Value::table({{"1", 101}, {"2", -1}}));
    NetSendScript("PGB_C2S_award", Value::table({{"p1", 1}}));
    game.wait(0.3);
    EXPECT_EQ(game.inBag(10018), 5);
    EXPECT_EQ(game.inBag(143) + game.inBag(223), 0);
    EXPECT_EQ(game.player().role.coinsOf(g_COINS_BIND_COIN), 0);
    EXPECT_THAT(game.notices, Contains("已经领取过了"));
}

TEST(RewardGifts, SigningInOnTwoDaysReachesTheFirstTarget) {
    HubGame game;
    const int64_t silver = game.player().role.coinsOf(g_COINS_MONEY);
    // Whether that told what the day brings.
    const auto tapDay = [&](int day) {
        game.claim(valueToString("signDay", day));
        const bool told = tips::getCurShowTips();
        tips::close();
        return told;
    };
    game.open(mrqdIndex);
    EXPECT_FALSE(game.sees("PanelRatebar"));
    // Day 2 isn't due, so the tap just tells what it brings. Day 1 signs in instead and shows no
    // tip.
    EXPECT_TRUE(tapDay(2));
    EXPECT_THAT(game.server.receivedScripts("dailySignDoSign"), IsEmpty());

    EXPECT_FALSE(tapDay(1));
    EXPECT_TRUE(tapDay(2));
    // A second sign-in on the same day, sent directly. The count must stay at 1 and the silver
    // must have grown by 50,000 once.
    NetSendScript("dailySignDoSign");
    game.frames(3);
    EXPECT_EQ(game.textOf("signCntLabel"), "1");
    EXPECT_EQ(game.player().role.coinsOf(g_COINS_MONEY), silver + 50'000);
    EXPECT_TRUE(game.sees("signDay1__signGouImg"));
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(mrqdIndex)->red);
    // The first target takes two days, so one day fills half the stretch: 21 of 42.
    EXPECT_NEAR(Hands::findOnScreen("PanelRatebar")->width(), 21, 0.1) << "half of the first stretch";

    // Moves on in quarter hours until the local hour matches, across midnight if need be. The
    // steps are far shorter than an hour, so the wanted one can't be skipped.
    const auto passTo = [&](std::string_view hour) {
        while (Clock::formatLocalTime("%H", Clock::wall()) != hour) game.passTime(900);
    };
    // The next sign-in opens at six in the morning and not at midnight, so the hours on both sides
    // of that are checked.
    passTo("05");
    EXPECT_FALSE(game.sees("signDay2__signEffectImg"));
    passTo("06");
    EXPECT_TRUE(game.sees("signDay2__signEffectImg"));
    tapDay(2);
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(mrqdIndex)->red) << "for the target";
    game.claim("PanelItem1__PanelItemView");
    EXPECT_EQ(game.player().role.coinsOf(g_COINS_BIND_COIN), 50);
    EXPECT_TRUE(game.sees("PanelItem1__ImageItemDone"));
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(mrqdIndex)->red);
    // The reward is gone, so the same tap now shows the item's tip.
    game.claim("PanelItem1__PanelItemView");
    EXPECT_TRUE(UIManager::isShow("ItemBaseTips"));

    game.passTime(25 * HubGame::kDay);
    EXPECT_EQ(taskData().signDays, 0) << "a new month";
}

TEST(RewardGifts, TheSevenDaysAreClaimedFromTheirShortcutsAndThenLeave) {
    HubGame game;
    EXPECT_TRUE(hasBadge(HomeShortcuts::unit(57)));
    EXPECT_FALSE(hasBadge(HomeShortcuts::unit(56)));
    game.tap("iconBtn60__btnIcon");
    game.frames(2);
    EXPECT_TRUE(game.inRow(2, "mtzlImg")->isVisible());
    EXPECT_FALSE(game.inRow(2, "lqBtn")->isVisible());
    game.claimRow(1, "lqBtn");
    EXPECT_EQ(game.inBag(626), 10);
    EXPECT_FALSE(hasBadge(HomeShortcuts::unit(57)));
    UIManager::closeUI("RewardUI");

    game.passTime(HubGame::kDay);
    EXPECT_TRUE(hasBadge(HomeShortcuts::unit(56)));
    // This shortcut claims the second day's gift directly, without opening the page, and then
    // goes.
    game.claim("iconBtn55__btnIcon");
    EXPECT_EQ(game.inBag(223), 1);
    EXPECT_FALSE(HomeShortcuts::unit(56));

    game.open(qtlbIndex);
    // Claimed days leave the top of the list, so the day that is due is at row 1 each time.
    for (int day = 3; day <= 7; ++day) {
        game.passTime(HubGame::kDay);
        game.claimRow(1, "lqBtn");
    }
    EXPECT_FALSE(RewardHub::checkAwardTypeByIdx(qtlbIndex));
    EXPECT_FALSE(HomeShortcuts::unit(57));
    EXPECT_TRUE(game.inRow(1, "ylqImg")->isVisible()) << "the page stays";
}

}  // namespace
}  // namespace vuro
