/*
 * Plays through the hub's gift pages from both ends: taps show what the client sends and draws,
 * while direct requests and pushed replies show what the server refuses and how the lists follow a
 * record. Most tests first claim something in the ordinary way, then repeat the claim past the
 * client and compare the bag. Counts in the bag are totals since the login, so an unchanged number
 * proves that nothing was paid twice. Entries in the hub and shortcuts on the home screen are
 * checked along with the pages, because they have to come and go with the same records.
 */
#include "config/rewards/FestivalGiftConf.h"
#include "engine/widget/ScrollView.h"
#include "features/gifts/GiftGame.h"
#include "features/gifts/festival/FestivalGifts.h"
#include "features/gifts/online/OnlineTime.h"
#include "features/gifts/weekly/WeeklyPicks.h"
#include "model/activities/Activities.h"
#include "server/features/events/Events.h"

namespace vuro {
namespace {

TEST(DailyPacks, AreBoughtUpToTheirLimitAndBothFreeGiftsComeOnceADay) {
    GiftGame game(10);
    // The purse is emptied so that the balance at the end is exact: 400 are granted later and 202
    // remain, so the one pack cost 198.
    ASSERT_TRUE(server::pay(game.player(), server::Goods::coin(g_COINS_COIN, game.coins(g_COINS_COIN))));
    game.open(mrlbIndex);
    EXPECT_TRUE(game.isRed(mrlbIndex));
    game.doubleTap("mfjlBtn");
    // Two taps, one message: the client itself has to swallow the second, without leaving it to
    // the server to refuse.
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_1004"), SizeIs(1));
    EXPECT_EQ(game.inBag(609), 2);
    EXPECT_TRUE(game.sees("ylqImg"));
    EXPECT_FALSE(game.isRed(mrlbIndex));

    // With nothing in the purse the button leads to the offer to recharge, and no pack is bought.
    game.claim("pack3__gmBtn");
    EXPECT_TRUE(game.seesText("元宝不足，是否前往充值？"));
    tips::close();
    server::grant(game.player(), server::Goods::coin(g_COINS_COIN, 400));
    game.wait(1);
    game.claim("pack3__gmBtn");
    EXPECT_TRUE(game.seesText("你已选择升星礼包，请确认是否购买！"));
    game.claim("btn_sure");
    EXPECT_FALSE(game.sees("btn_sure"));
    EXPECT_EQ(game.textOf("pack3__leftTxt"), "今日已售罄");
    // Index 3 is sold out for today and 0 is the free gift already taken. None of the three
    // requests may change the bag or the purse.
    for (const char* again : {R"({"code":1,"index":3})", R"({"code":1,"index":0})", R"({"code":1,"index":6})"})
        game.request("L_C2S_M_1004", again);
    EXPECT_EQ(std::tuple(game.inBag(613), game.inBag(609), game.coins(g_COINS_COIN)), std::tuple(50, 2, 202));

    game.open(mrxgIndex);
    game.claim("mfjlBtn");
    EXPECT_EQ(game.inBag(3008), 1);
    EXPECT_FALSE(game.isRed(mrxgIndex));
    // A new day brings both free gifts back, and with them the red marks of both pages.
    game.passTime(HubGame::kDay);
    EXPECT_TRUE(game.waitUntil([&] { return game.isRed(mrlbIndex) && game.isRed(mrxgIndex); }));

    game.push("L_S2C_M_1_2", json(R"({"10002": {}})"));
    game.push("L_S2C_M_1_2", json(R"({"10001": {"0": 0}})"));
    EXPECT_FALSE(RewardHub::findEntry(mrlbIndex));
}

TEST(GiftCodes, AreCleanedAndPaidOnce) {
    GiftGame game(10);
    game.open(lbmdhIndex);
    game.claim("duiHuanBtn");
    EXPECT_THAT(game.notices, Contains("请输入新手卡号或者礼包代码"));
    // A raw string, so backslash and letter are typed as two characters. Both such pairs are cut
    // out, while the space before the last one is kept: the server gets "xinshou " with the space
    // at its end.
    game.type("inputTxt", R"(xin\nshou \t)");
    game.doubleTap("duiHuanBtn");
    EXPECT_THAT(game.server.receivedScripts("LR_Redeem"), ElementsAre(json(R"({"p1": "xinshou "})")));
    EXPECT_EQ(game.inBag(609), 5);
    EXPECT_TRUE(game.sees("inputTxt"));

    UIManager::closeUI("RewardUI");
    game.push("s2cShowUiFn", json(R"({"uikey": "redeem"})"));
    // An empty field brings a request to type the code and sends nothing; the count of two
    // messages below includes the one from the hub page.
    game.claim("dhBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("请输入激活码"); }));
    // The same word in capitals does reach the server and closes the window, but the bag stays at
    // 5.
    game.type("input", "XINSHOU");
    game.claim("dhBtn");
    EXPECT_FALSE(UIManager::isShow("ExchangeCodeUI"));
    EXPECT_THAT(game.server.receivedScripts("LR_Redeem"), SizeIs(2));
    EXPECT_EQ(game.inBag(609), 5);
}

TEST(FestivalGifts, TheRunningOneIsClaimedAndTheNextOnesWait) {
    GiftGame game(10);
    game.open(mFestivalGiftIndex);
    EXPECT_EQ(game.textOf("festival100019__LabelTimeInfo"), "6月7日00:00-6月30日23:59");
    // This one cannot be claimed yet, so the tap sends nothing; the list of messages below holds
    // the running festival alone.
    game.claim("festival100008__ButtonGet");
    game.doubleTap("festival100019__ButtonGet");
    EXPECT_THAT(game.server.receivedScripts("JRZF_C2S_1"), ElementsAre(json(R"({"code":1,"activity_id":100019})")));
    EXPECT_TRUE(UIManager::isShow("AnimationTipsUI"));
    EXPECT_FALSE(game.isRed(mFestivalGiftIndex));
    // Straight to the server now: the first is already claimed and the second is not running, so
    // the count of 3002 stays at 3.
    game.request("JRZF_C2S_1", R"({"code":1,"activity_id":100019})");
    game.request("JRZF_C2S_1", R"({"code":1,"activity_id":100008})");
    EXPECT_EQ(game.inBag(3002), 3);
    game.wait(2);
    EXPECT_FALSE(UIManager::isShow("AnimationTipsUI"));

    // Field 2 is the state. In the first case id 3, in state 1, leads; of the two in state 2 only
    // id 1 stays, whose field 3 is 5 against 7; id 2, in state 3, is dropped. The second case has
    // four in state 1 and keeps the first three. State 0 is not listed at all.
    const std::pair<const char*, std::vector<int>> kCases[] = {
        {R"([{"1":1,"2":2,"3":5}, {"1":2,"2":3,"3":1}, {"1":3,"2":1,"3":9}, {"1":4,"2":2,"3":7}])", {3, 1}},
        {R"([{"1":1,"2":1}, {"1":2,"2":1}, {"1":3,"2":1}, {"1":4,"2":1}])", {1, 2, 3}},
        {R"([{"1":1,"2":0}])", {}}};
    for (const auto& [records, expected] : kCases) {
        game.push("JRZF_S2C_1", json(records));
        std::vector<int> ids;
        for (const FestivalGiftRecord& gift : FestivalGifts::mListData()) ids.push_back(gift.activityId);
        EXPECT_EQ(ids, expected);
        // An empty list must also take the entry out of the hub.
        EXPECT_EQ(RewardHub::isDataIdInBtnList(mFestivalGiftIndex), !expected.empty());
    }
}

TEST(FestivalGifts, TheNewYearIsOverAfterAMonth) {
    GiftGame game(10);
    // Months count from 0 and years from 1900, so this is noon on 15 February 2027, local time.
    // The -1 leaves it to mktime to find out about daylight saving.
    std::tm february{.tm_hour = 12, .tm_mday = 15, .tm_mon = 1, .tm_year = 127, .tm_isdst = -1};
    Clock::setWall(double(std::mktime(&february)));
    game.request("JRZF_C2S_1", R"({"code":1,"activity_id":100015})");
    EXPECT_THAT(game.notices, Contains("还没到领取时间"));
    // The message did arrive, so the notice is the server's refusal and not a check in the client.
    EXPECT_THAT(game.server.receivedScripts("JRZF_C2S_1"), SizeIs(1));
}

TEST(FestivalGifts, EachBlessingEndsAboveItsDate) {
    GiftGame game(10);
    game.open(mFestivalGiftIndex);
    for (const FestivalGiftConf::Row& row : FestivalGiftConf::data) {
        // Pushed alone and in state 1, the row is sure to be on the page, whatever the date.
        game.push("JRZF_S2C_1", Value::list({Value::table({{"1", row.activityId}, {"2", 1}})}));
        game.frames(2);
        // The cast gives null both for a missing node and for one that is no ScrollView, and the
        // assertion catches either.
        const auto* view =
            dynamic_cast<ScrollView*>(Hands::findOnScreen(valueToString("festival", row.activityId, "__PanelDesc")));
        ASSERT_TRUE(view) << row.title;
        // Text higher than its view would have to be scrolled and would run on past the date.
        EXPECT_LE(view->innerSize().height, view->height()) << row.title;
    }
}

TEST(OnlineRewards, LightUpWithTheTimeAndTheShortcutLeavesUntilTheNextDay) {
    GiftGame game(10);
    // Looked up anew at each call, because the shortcut leaves and returns during the test and a
    // kept pointer would not tell.
    const auto shortcut = [] { return HomeShortcuts::unit(mBtnIndexOnline); };
    ASSERT_TRUE(shortcut());
    EXPECT_FALSE(hasBadge(shortcut()));
    // No time has been counted yet, so the server must refuse the first slot.
    game.request("OR_C2S_1", R"({"code":2,"id":1})");
    EXPECT_EQ(game.inBag(609), 0);

    game.stayOnline(60);
    EXPECT_TRUE(hasBadge(shortcut()) && game.isRed(mBtnIndexOnline));
    game.tap("iconBtn80__btnIcon");
    game.wait(0.5);
    EXPECT_TRUE(game.sees("PanelItem2__PanelMsg"));
    // On a slot that is due, a tap on the item claims it and does not open the item's description.
    game.claim("PanelItem1__itemIconPanel");
    EXPECT_FALSE(UIManager::isShow("ItemBaseTips"));
    EXPECT_EQ(game.inBag(609), 2);
    EXPECT_TRUE(game.sees("PanelItem1__ImageGet"));
    EXPECT_FALSE(hasBadge(shortcut()) || game.isRed(mBtnIndexOnline));

    // The clock moves on but no online time is counted, so slot 6 is not due and the shortcut
    // stays.
    game.passTime(7200);  // asleep
    game.request("OR_C2S_1", R"({"code":2,"id":6})");
    EXPECT_TRUE(shortcut());
    game.stayOnline(7200);
    // Slot 1 was claimed before and is refused, which keeps 609 at 2. With the other five claimed
    // nothing is left, and the shortcut goes.
    for (int slot = 1; slot <= 6; ++slot) game.request("OR_C2S_1", valueToString(R"({"code":2,"id":)", slot, "}"));
    EXPECT_EQ(game.inBag(609), 2);
    EXPECT_FALSE(shortcut());
    game.passTime(HubGame::kDay);
    EXPECT_TRUE(game.waitUntil([&] { return shortcut() != nullptr; }));
    EXPECT_FALSE(hasBadge(shortcut()));
    Activities::setFestivals({});
    EXPECT_FALSE(shortcut() || RewardHub::isDataIdInBtnList(mBtnIndexOnline)) << "the festival is over";
}

TEST(OnlineRewards, ThePageCountsOnAndAsksOnceAfterAThresholdEvenWhenItsSecondIsMissed) {
    GiftGame game(10);
    // The server is kept from sending news of its own, and the next replacement leaves requests
    // unanswered. What the page shows from here on comes from the pushed record and its own
    // counting.
    game.server.service<server::HubRecords>().announced = false;
    game.player().queries.clear();  // nothing is told any more
    game.server.replaceScript("OR_C2S_1", [](server::Player&, const Value&) {});
    // 50 seconds online, with slots 1 and 3 open; slot 2 is left out and so gets no panel.
    game.push("OR_S2C_1",
              json(R"({"1": 50, "2": {"1": {"1":1,"2":103,"3":0,"4":1}, "3": {"1":3,"2":103,"3":0,"4":1}}})"));
    game.open(mBtnIndexOnline);
    EXPECT_TRUE(game.sees("PanelItem1__PanelMsg"));
    EXPECT_FALSE(game.sees("PanelItem2"));
    // The count jumps from 50 to 90, past the threshold at 60, so a page that waited for exactly
    // 60 would not ask.
    game.passTime(40);
    game.wait(3);
    EXPECT_TRUE(game.sees("PanelItem3__PanelMsg"));
    EXPECT_THAT(game.server.receivedScripts("OR_C2S_1"), SizeIs(2));

    using Place = OnlineTime::BarPlace;
    // A place is the next slot and the share of the way to it. 30 is half of the 60 for slot 1. 90
    // is 30 past that, a quarter of the 120 up to slot 3 at 180. Behind the last slot the bar runs
    // to the end of the day: 43,110 of 86,220 seconds is one half.
    for (const auto& [seconds, place] :
         {std::pair(0, Place{1, 0}), {30, {1, 0.5}}, {90, {3, 0.25}}, {43'290, {7, 0.5}}})
        EXPECT_EQ(OnlineTime::placeOnBar(seconds), place) << seconds;
    // Above 60 seconds whole minutes are shown, rounded down, so 61 gives 1 minute while 60 still
    // gives 60 seconds. A negative rest is shown as 0.
    for (const auto& [seconds, end] :
         {std::pair(3600, ">60</color>分钟"), {61, ">1</color>分钟"}, {60, ">60</color>秒"}, {-4, ">0</color>秒"}})
        EXPECT_THAT(OnlineTime::timeLeftText(seconds), testing::EndsWith(end));
    // A count longer than a day is held below a day.
    game.push("OR_S2C_1", json(R"({"1": 999999})"));
    EXPECT_LT(OnlineTime::secondsOnline(), HubGame::kDay);
}

TEST(WeeklyPicks, TheHubOpensOnThemAndEachLeadsWhereItsRecordSays) {
    GiftGame game(30);
    game.tap("btnAward");
    ASSERT_EQ(game.shownType(), mBtnIndexWeekly);
    game.wait(0.3);
    const Vec2 banner = Hands::findOnScreen("banner1")->worldBox().center();
    // Moved by 120, the finger is dragging and the picture must not open; moved by 30, it still
    // counts as a tap.
    game.drag(banner, banner + Vec2(120, 0));
    EXPECT_EQ(game.shownType(), mBtnIndexWeekly);
    game.drag(banner, banner + Vec2(30, 0));
    EXPECT_EQ(game.shownType(), czjjIndex);

    game.server.service<server::TimedEvents>().running = true;
    game.recharge(1);
    // Picture 10 leads out of the hub to ActivityUI, which leaves no entry shown, hence the 0.
    // Picture 11 leads to another page of the hub.
    for (const auto& [picture, opened] : {std::pair(10, 0), {11, dhhdIndex}}) {
        game.open(mBtnIndexWeekly);
        const auto pick = std::ranges::find(WeeklyPicks::mWeeklyData(), picture, &WeeklyPick::rewardType);
        ASSERT_NE(pick, WeeklyPicks::mWeeklyData().end());
        WeeklyPicks::onTouchWeeklyAndAlone(*pick);
        game.wait(0.5);
        EXPECT_EQ(game.shownType(), opened);
        EXPECT_EQ(UIManager::isShow("ActivityUI"), opened == 0);
        UIManager::closeUI("ActivityUI");
    }

    game.open(mBtnIndexAlone1);
    // Field 3 names the page and field 4 must be 1, so three records remain for page 60. They are
    // ordered by weight: the one without comes first, then 1, then 5. The record for 70 must not
    // make an entry. Of the two for page 61, the one with the link to VipAwardUI is shown.
    game.push("HDTJ_S2C_1", json(R"({"2": [
        {"1": 1, "2": 3, "3": 60, "4": 1, "5": {"weight": 5, "target": 7}},
        {"2": 4, "3": 60, "4": 1, "5": {"callFunc": "goTo_"}},
        {"1": 2, "2": 2, "3": 60, "4": 1, "5": {"weight": 1, "target": 55}},
        {"1": 3, "2": 9, "3": 60, "4": 0}, {"1": 3, "2": 9, "3": 70, "4": 1},
        {"1": 9, "2": 3, "3": 61, "4": 1},
        {"1": 8, "2": 3, "3": 61, "4": 1, "5": {"callFunc": "goTo_ui_VipAwardUI"}}]})"));
    EXPECT_FALSE(RewardHub::findEntry(70));
    game.tap("ImageBar");
    EXPECT_TRUE(UIManager::isShow("VipAwardUI") && !UIManager::isShow("RewardUI"));
    UIManager::closeUI("VipAwardUI");

    ASSERT_THAT(WeeklyPicks::mWeeklyData(), SizeIs(3));
    // The first picture's link names no place, so the tap leaves the hub where it is; the other
    // two go to their targets.
    for (int place = 1; const int type : {mBtnIndexWeekly, lcjlIndex, nktqIndex}) {
        game.open(mBtnIndexWeekly);
        game.tap(valueToString("banner", place++));
        EXPECT_EQ(game.shownType(), type);
    }
    // A reply without records removes both entries.
    game.push("HDTJ_S2C_1", json("{}"));
    EXPECT_FALSE(RewardHub::findEntry(mBtnIndexWeekly) || RewardHub::findEntry(mBtnIndexAlone1));
}

}  // namespace
}  // namespace vuro
