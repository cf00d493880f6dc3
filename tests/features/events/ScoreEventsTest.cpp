#include "features/events/EventGame.h"
#include "features/events/score/ScoreEvents.h"
#include "model/links/Links.h"
#include "network/NetSend.h"

namespace vuro {
namespace {

using namespace testing;

TEST(ScoreEvents, PointsLightTheEntryAndATierIsPaidOnce) {
    EventGame game(EventGame::Served);
    const int potions = game.owned(301);
    game.walkTo(hydhdIndex);
    game.clickIn(0, "lqBtn");
    EXPECT_TRUE(game.isTold("积分不足"));
    EXPECT_FALSE(game.isRed(hydhdIndex));

    game.doActivity(kGuildErrand, 3);
    EXPECT_TRUE(game.isRed(hydhdIndex));
    EXPECT_THAT(game.column("proTxt"), ElementsAre("20/20", "30/100", "30/250", "30/500"));
    game.clickIn(0, "lqBtn");
    EXPECT_EQ(game.owned(301), potions + 5);
    EXPECT_THAT(game.column("proTxt"), ElementsAre("30/100", "30/250", "30/500", "20/20"));
    EXPECT_TRUE(game.in(3, "ylqImg").isVisible());
    EXPECT_FALSE(game.isRed(hydhdIndex));

    NetSendScript("CSA_C2S_MSG_1", json(R"({"p1": 20, "p2": 1401})"));
    EXPECT_TRUE(game.isTold("已经领取过了"));
    EXPECT_EQ(game.owned(301), potions + 5);
}

TEST(ScoreEvents, AnExchangeSpendsPointsUpToItsLimit) {
    EventGame game(EventGame::Served);
    const int stones = game.owned(609);
    game.doActivity(kGuildErrand, 3);
    game.walkTo(dhhdIndex);
    EXPECT_EQ(game.in(0, "proTxt").text(), "30/20");
    game.clickIn(0, "dhBtn");
    EXPECT_EQ(game.owned(609), stones + 1);
    EXPECT_EQ(game.in(0, "proTxt").text(), "10/20");
    game.clickIn(0, "dhBtn");
    EXPECT_THAT(game.server.receivedScripts("CCA_C2S_MSG_1"), SizeIs(1));

    game.doActivity(kGuildErrand, 7);
    game.doActivity(1001, 20);
    for (int tries = 0; tries < 6; ++tries) NetSendScript("CCA_C2S_MSG_1", json(R"({"p1": 20, "p2": 1501})"));
    game.settle();
    EXPECT_EQ(game.owned(609), stones + 5);
    EXPECT_EQ(game.in(0, "countLabel").text(), "还可兑换0次");
    EXPECT_FALSE(game.in(0, "dhBtn").isEnabled());
    EXPECT_TRUE(game.in(1, "dhBtn").isEnabled());
}

TEST(ScoreEvents, TheScorePanelsPayTheirOwnTiers) {
    EventGame game(EventGame::Served);
    game.comeBackAfterAWeek();
    game.doActivity(kGuildErrand, 4);
    for (const auto& [type, item] : {std::pair{hghydIndex, 3008}, {zhhydIndex, 4013}, {zrwlIndex, 3008}}) {
        SCOPED_TRACE(type);
        const int before = game.owned(item);
        EXPECT_TRUE(game.isRed(type));
        game.open(type);
        game.clickIn(0, "lqBtn");
        EXPECT_EQ(game.owned(item), before + 1);
        EXPECT_FALSE(game.isRed(type));
    }
    game.click("helpBtn");
    EXPECT_TRUE(UIManager::isShow("HellRuleUI"));
}

TEST(ScoreEvents, AnArrivingEventChangesNeitherTheOpenPageNorItsClaim) {
    EventGame game(EventGame::Silent);
    game.say("S49", R"({"1": 1, "2": "7", "7": {"100": 3}, "12": 250, "14": {"100": [[301, 0, 1], [999999, 0, 1]]}})");
    game.open(dhhdIndex, 7);
    game.say("S36", R"({"1": 1, "15": 3, "11": {}, "12": 60, "14": {"50": [[302, 0, 1]]}})");
    game.say("S49", R"({"1": 1, "2": 2, "7": {"5": 1}, "12": 9, "14": {"5": [[303, 0, 1]]}})");
    game.say("S50", R"({"2": 2, "12": 1})");
    EXPECT_THAT(game.column("proTxt"), ElementsAre("250/100"));
    EXPECT_THAT(game.itemsIn(game.in(0, "itemListPanel")), ElementsAre(301));
    game.clickIn(0, "dhBtn");
    EXPECT_THAT(game.server.receivedScripts("CCA_C2S_MSG_1"), ElementsAre(json(R"({"p1": 100, "p2": "7"})")));
}

TEST(ScoreEvents, RecordsKeepTheEntryAndItsDot) {
    Game game;
    struct Case {
        int type;
        const char* record;
        std::optional<bool> red;  // nothing: no entry
    };
    const Case cases[] = {
        {hydhdIndex, R"({"1": 1, "15": 7, "11": {"50": 1}, "12": 120, "14": {"50": [], "100": []}})", true},
        {hydhdIndex, R"({"1": 1, "15": 7, "11": {"50": 1}, "12": 99, "14": {"50": [], "100": []}})", false},
        {hydhdIndex, R"({"1": 1, "15": 7, "12": 120, "14": {"50": []}})", false},
        {hydhdIndex, R"({"1": 1, "15": 7, "11": {}, "12": 0, "14": {"0": []}})", false},
        {hydhdIndex, R"({"1": "1", "15": 7})", {}},
        {hydhdIndex, R"({"1": 1, "15": 0})", {}},
        {dhhdIndex, R"({"1": 1, "2": 7, "7": {"100": 3}, "12": 250, "14": {"100": []}})", true},
        {dhhdIndex, R"({"1": 1, "2": 7, "7": {"100": 3}, "11": {"100": 3}, "12": 250, "14": {"100": []}})", false},
        {dhhdIndex, R"({"1": 1, "2": 7, "7": {}, "11": {}, "12": 250, "14": {"100": []}})", false},
        {zrwlIndex, R"({"1": 1, "15": 7, "11": {}, "12": {"50": 3}, "14": {"50": {"2": 3}}})", true},
        {zrwlIndex, R"({"1": 1, "15": 7, "11": {}, "12": 60, "14": {"50": {"2": 3}}})", false},
    };
    for (const auto& [type, record, red] : cases) {
        scoreEvents(type).setRecord(json(record));
        const HubEntry* entry = RewardHub::findEntry(type);
        EXPECT_EQ(entry ? std::optional(entry->red) : std::nullopt, red) << record;
    }

    ScoreEvents& helping = scoreEvents(zrwlIndex);
    helping.setScore(json(R"({"15": 7, "12": {"50": 3}})"));
    EXPECT_TRUE(EventGame::isRed(zrwlIndex));
    helping.setScore(json(R"({"15": 7, "11": {"50": 1}})"));
    EXPECT_FALSE(EventGame::isRed(zrwlIndex));
    helping.setScore(json(R"({"15": 8, "12": {}})"));
    EXPECT_FALSE(helping.find(8));
    helping.setRecord(json(R"({"1": 1, "15": 7, "16": "别名"})"));
    EXPECT_EQ(RewardHub::findEntry(zrwlIndex)->title, "助人为乐");
}

TEST(ScoreEvents, TheHelpListLeadsToAnActivityOrSaysWhyNot) {
    EventGame game(EventGame::Silent);
    std::vector<std::string> followed;
    FuncKey::dispatcher = [&](std::string_view key, auto, auto) { return followed.emplace_back(key), true; };
    const auto goTo = [&](int activity) {
        game.say("S36", valueToString(R"({"1": 1, "15": 3, "13": {"1009": 2}, "6": {"77777": {}, ")", activity,
                                      R"(": {"20": 5, "21": 3}}})"));
        UIManager::closeUI("HydhdHelpUI");
        game.open(hydhdIndex);
        game.click("helpBtn");
        game.click("cjBtn");
    };
    for (const auto& [activity, notice] :
         {std::pair{1022, "你的等级不足，无法参加"}, {1, "活动还没开启，无法参加"}, {1016, "你还没有加入帮派"}}) {
        goTo(activity);
        EXPECT_TRUE(game.isTold(notice));
    }
    goTo(1041);  // has no link
    EXPECT_TRUE(UIManager::isShow("HydhdHelpUI"));
    EXPECT_THAT(followed, IsEmpty());

    goTo(1009);
    EXPECT_THAT(followed, ElementsAre("activity_1009"));
    EXPECT_FALSE(UIManager::isShow("HydhdHelpUI") || UIManager::isShow("RewardUI"));
    game.open(hydhdIndex);
    game.click("helpBtn");
    EXPECT_EQ(game.textOf("descLabel"), "剿灭幻魔（已完成2/3）每次5积分");

    openBy("JzhdHelpUI", "showUiByData", json(R"({"1009": 1})"), "集字的去处");
    EXPECT_EQ(game.textOf("descLabel"), "剿灭幻魔");
    EXPECT_EQ(game.textOf("Label_1"), "集字的去处");
}

}  // namespace
}  // namespace vuro
