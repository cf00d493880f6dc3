#include "base/Clock.h"
#include "features/events/EventGame.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/social/MailData.h"
#include "network/NetSend.h"
#include "ui/list/TableViewWrap.h"

namespace vuro {
namespace {

using namespace testing;

std::vector<int> pagesAsked(EventGame& game) {
    std::vector<int> pages;
    for (const Value& request : game.server.receivedScripts("L_C2S_M_44")) pages.push_back(request["page"].toInt());
    return pages;
}

void dragList(EventGame& game, float up) {
    const Vec2 middle = Hands::findOnScreen("phhdListPanel")->worldBox().center();
    game.drag(middle - Vec2(0, up / 2), middle + Vec2(0, up / 2), 12);
    game.wait(1.5);
}

void becomeStrongest(EventGame& game) {
    game.server.addingBonuses.connect([](const auto&, auto& bonuses) { bonuses[server::Attr::GJ] += 10'000; });
}

TEST(RankingEvent, TheShortcutLeadsToTheListAndAPullBringsTheNextPage) {
    EventGame game(EventGame::Served);
    HomeShortcuts::HomeBtnChickCall(HomeShortcuts::unit(8)->tag());
    game.wait(0.5);
    EXPECT_EQ(game.textOf("title3"), "战力");
    EXPECT_TRUE(game.seesText("剑啸九天"));
    EXPECT_GT(Value(game.textOf("myinfo1")).toInt(), 3);
    dragList(game, -200);
    EXPECT_THAT(pagesAsked(game), ElementsAre(1));

    dragList(game, 200);
    EXPECT_THAT(pagesAsked(game), ElementsAre(1, 2));
    const auto* view = dynamic_cast<TableViewWrap*>(Hands::findOnScreen("phhdListPanel")->children().at(0));
    EXPECT_EQ(view->numberOfCells(), 16);
    EXPECT_FLOAT_EQ(view->getContentOffset().y - view->minOffset().y, view->ItemH);

    game.click("jlBtn");
    EXPECT_TRUE(game.seesText("4~10"));
    game.click("btnClose");

    Director::inject({.kind = InputEvent::Kind::Wheel, .point = view->worldBox().center(), .wheel = -30});
    game.wait(1);
    EXPECT_THAT(pagesAsked(game), ElementsAre(1, 2, 3));

    const HubKey ranking = *RewardHub::shownEntry();
    RewardHub::onSwitchToSubPage(mrqdIndex);
    RewardHub::events().selectionWanted(ranking);
    game.settle();
    EXPECT_THAT(pagesAsked(game), SizeIs(3)) << "what has come stays until the hub is closed";
    game.open(phhdIndex, ranking.dataId);
    EXPECT_THAT(pagesAsked(game), ElementsAre(1, 2, 3, 1));
}

TEST(RankingEvent, LevelsAndTheFirstExchangesHaveListsOfTheirOwn) {
    EventGame game(EventGame::Served);
    game.open(phhdIndex, 2202);
    EXPECT_EQ(game.textOf("title3"), "等级");
    EXPECT_EQ(game.textOf("myinfo2"), "40");

    game.setSlow(true);
    openBy("RewardUI", "showRewardByType", phhdIndex, 2203);
    game.wait(0.3);
    EXPECT_FALSE(game.seesText("虚席以待") || game.seesText("未上榜")) << "nobody knows yet";
    game.setSlow(false);
    game.settle();
    EXPECT_TRUE(game.seesText("虚席以待"));
    EXPECT_EQ(game.textOf("myinfo2"), "无");
    game.doActivity(kGuildErrand, 5);
    NetSendScript("CCA_C2S_MSG_1", json(R"({"p1": 20, "p2": 1501})"));
    game.wait(0.5);
    game.open(phhdIndex, 2203);
    EXPECT_THAT(game.textOf("myinfo2"), StartsWith(Clock::formatLocalTime("%m-%d %H:%M", Clock::wall())));
    Clock::setWall(double(server::events::endOfWeek()) + 1);
    game.settle();
    EXPECT_EQ(game.owned(103), 5);
}

TEST(RankingEvent, ThePrizeIsPaidOnceWhenTheWeekIsOver) {
    EventGame game(EventGame::Served);
    becomeStrongest(game);
    Clock::setWall(double(server::events::endOfWeek()) + 1);
    game.settle();
    EXPECT_EQ(game.owned(3002), 10);
    Clock::setWall(Clock::wall() + 3600);
    game.settle();
    EXPECT_EQ(game.owned(3002), 10);
}

TEST(RankingEvent, APrizeThatFindsNoRoomComesByMail) {
    EventGame game(EventGame::Served);
    becomeStrongest(game);
    while (server::grant(game.server.player(), server::Goods::item(101200))) {
    }
    game.settle();
    Clock::setWall(double(server::events::endOfWeek()) + 1);
    game.settle();
    EXPECT_EQ(game.owned(3002), 0);
    EXPECT_GT(MailData::getInstance().mailCount, 0);
}

TEST(RankingEvent, OddRecordsAndRepliesDoNoHarm) {
    EventGame game(EventGame::Silent);
    game.server.replaceScript("L_C2S_M_44", [](auto&, auto&) {});
    game.say("S140", R"([{"1": 1}, {"1": 6, "7": 9, "6": [{"1": 1, "2": 1, "3": {"2": [
        {"1": 303, "5": 3}, {"1": 301, "5": 1}, {"1": 302, "5": 2}]}}]}])");
    EXPECT_TRUE(HomeShortcuts::unit(8));
    game.open(phhdIndex, 9);
    EXPECT_THAT(game.itemsIn(*Hands::findOnScreen("rewardListPanel")), ElementsAre(301, 302, 303));

    game.say("S141", R"({"type": 1, "top": 1, "data": [{"2": "别的榜"}]})");
    game.say("S141", R"({"type": 6, "top": 2147483647, "data": [{"2": "别的榜"}, {}]})");
    EXPECT_TRUE(game.seesText("虚席以待") && !game.seesText("别的榜"));
    EXPECT_EQ(game.textOf("myinfo1"), "未上榜");
    EXPECT_EQ(game.textOf("myinfo2"), "无");
    game.say("S141", R"({"type": 6, "top": 0, "data": [{"2": "头名", "5": 1, "10": 86400}], "own": {"5": 7}})");
    EXPECT_TRUE(game.seesText(Clock::formatLocalTime("%m-%d %H:%M:%S", 86400)));
    EXPECT_EQ(game.textOf("myinfo1"), "7");
    game.say("S141", R"({"type": 6, "top": 1, "data": []})");
    EXPECT_EQ(game.textOf("myinfo1"), "未上榜");

    game.say("S140", "[]");
    EXPECT_FALSE(HomeShortcuts::unit(8));
    EXPECT_TRUE(RewardHub::findEntry(phhdIndex, 9));
}

}  // namespace
}  // namespace vuro
