#include "base/Clock.h"
#include "features/events/EventGame.h"
#include "features/events/preview/Previews.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "server/features/tasks/Tasks.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using namespace testing;

TEST(LoginEvents, EachDayIsPaidOnceAndNotBeforeItHasCome) {
    EventGame game(EventGame::Served);
    for (const int type : {hgdlIndex, zhdlIndex, hghydIndex, zhhydIndex})
        EXPECT_FALSE(RewardHub::findEntry(type)) << type << " is for who was away";
    game.comeBackAfterAWeek();
    const int potions = game.owned(301), stones = game.owned(609);
    game.walkTo(hgdlIndex);
    EXPECT_FALSE(game.in(1, "lqBtn").isVisible());
    game.clickIn(0, "lqBtn");
    EXPECT_EQ(game.in(0, "descLabel").text(), "累计登录2天可领取");
    EXPECT_FALSE(game.isRed(hgdlIndex));
    EXPECT_TRUE(game.isRed(zhdlIndex));

    for (const int day : {1, 2, 0, 8}) NetSendScript("hgsd_get_rwd", Value::table({{"1", 1701}, {"2", day}}));
    game.settle();
    EXPECT_EQ(game.owned(301), potions + 10);
    EXPECT_EQ(game.owned(609), stones);

    Clock::setWall(Clock::wall() + 24 * 3600);
    game.settle();
    BasePage::CloseAll();  // the new day's reminders
    game.open(hgdlIndex);
    game.clickIn(0, "lqBtn");
    EXPECT_EQ(game.owned(609), stones + 3);

    // Online all the time, to the end of the week in which the 14 days end.
    for (int day = 3; day <= 21; ++day) {
        Clock::setWall(Clock::wall() + 24 * 3600);
        game.wait(1.5);
        EXPECT_EQ(RewardHub::findEntry(hgdlIndex) != nullptr, day <= 14) << day;
        if (day <= 14) EXPECT_TRUE(RewardHub::findEntry(hghydIndex) && RewardHub::findEntry(zhhydIndex)) << day;
    }
    for (const int type : {zhdlIndex, hghydIndex, zhhydIndex}) EXPECT_FALSE(RewardHub::findEntry(type)) << type;
}

TEST(LoginEvents, TheLastClaimTakesTheEntryAwayButLeavesThePage) {
    EventGame game(EventGame::Silent);
    game.say("s2c_zhsd_info",
             R"({"name": "故友", "act": 5, "x": 3, "1": {"2": 2}, "99": {"1": [[301, 1, 3]], "2": "1"}})");
    EXPECT_EQ(RewardHub::findEntry(zhdlIndex)->title, "故友");
    game.open(zhdlIndex);
    game.clickIn(0, "lqBtn");
    EXPECT_THAT(game.server.receivedScripts("zhsd_get_rwd"), ElementsAre(json(R"({"1": 5, "2": 99})")));
    game.say("s2c_zhsd_info", R"({"act": 5, "1": {"2": 2}, "99": {"2": 2}})");
    EXPECT_FALSE(RewardHub::findEntry(zhdlIndex));
    EXPECT_TRUE(game.in(1, "ylqImg").isVisible());
}

TEST(TaskEvents, AFinishedTaskIsPaidOnceAndAnUnfinishedOneLeadsOn) {
    EventGame game(EventGame::Served);
    const int stones = game.owned(609);
    EXPECT_TRUE(game.isRed(rsyjIndex));
    EXPECT_FALSE(game.sees("homeTask46001") || game.sees("homeTask46101"));
    game.walkTo(rsyjIndex);
    EXPECT_THAT(game.column("proTxt"), ElementsAre("30/30", "0/1"));
    game.clickIn(0, "lqBtn");
    EXPECT_THAT(game.column("proTxt"), ElementsAre("0/1", "40/50", "30/30"));
    EXPECT_FALSE(game.isRed(rsyjIndex));
    for (const int id : {46001, 46003, 46004}) NetSendScript("c2s_commit_task", Value::table({{"id", id}}));
    game.settle();
    EXPECT_EQ(game.owned(609), stones + 3);
    EXPECT_EQ(game.owned(3002), 0);

    game.clickIn(0, "taskDescPanel");
    EXPECT_TRUE(UIManager::isShow("FactionList"));
    EXPECT_TRUE(UIManager::isShow("RewardUI"));

    for (int done = 0; done < 3; ++done) game.server.service<server::Story>().handedIn(game.server.player(), 30001);
    game.settle();
    EXPECT_TRUE(game.isRed(bwczIndex));
}

TEST(TaskEvents, TheEntryFollowsTheOpenFlagAndAClaimedTaskShowsOnce) {
    EventGame game(EventGame::Silent);
    game.say("S7", R"({"1": 46102, "3": 1, "10": {"gold": 5, "coin": 2, "item": [[301, 1]]}})");
    game.say("S7", R"({"1": 46101, "6": 1, "7": 3})");
    EXPECT_FALSE(RewardHub::findEntry(bwczIndex));
    game.say("S66", "1");
    game.open(bwczIndex);
    EXPECT_THAT(game.column("proTxt"), ElementsAre("1/1", "1/3"));
    EXPECT_THAT(game.itemsIn(game.in(0, "itemListPanel")), ElementsAre(10011, 10001, 301));
    game.say("S65", "[46102, 123]");
    EXPECT_THAT(game.column("proTxt"), ElementsAre("1/3", "20/20"));
    EXPECT_FALSE(game.isRed(bwczIndex));
    game.say("S66", "0");
    EXPECT_FALSE(RewardHub::findEntry(bwczIndex));
}

TEST(Previews, AnAnnouncementIsSplitIntoHeadingsAndFollowsItsRecord) {
    using Segment = PreviewSegment;
    EXPECT_THAT(previewSegments("A<title>B</title>C"),
                ElementsAre(Segment{false, "A"}, Segment{true, "B"}, Segment{false, "C"}));
    EXPECT_THAT(previewSegments("<title>B</title>C"), ElementsAre(Segment{true, "B"}, Segment{false, "C"}));

    EventGame game(EventGame::Silent);
    game.say("S39", R"({"1": 1, "2": 4, "5": "<title>短</title>甲"})");
    game.open(yghdIndex, 4);
    const float shortBar = Hands::findOnScreen("headingBar")->width();
    game.say("S39", R"({"1": 1, "2": 4, "5": "<title>长得多的标题</title>乙", "6": "别名"})");
    EXPECT_GT(Hands::findOnScreen("headingBar")->width(), shortBar + 80);
    EXPECT_EQ(RewardHub::findEntry(yghdIndex, 4)->title, "预告活动");
    game.say("S39", R"({"1": 0, "2": 4})");
    EXPECT_FALSE(RewardHub::findEntry(yghdIndex, 4));
}

}  // namespace
}  // namespace vuro
