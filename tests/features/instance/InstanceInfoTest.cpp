#include "core/state/CrossServer.h"
#include "core/state/FightState.h"
#include "features/home/HomeState.h"
#include "support/CallLog.h"
#include "support/OnlineGame.h"
#include "ui/page/UIManager.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class InstanceInfo : public testing::Test {
protected:
    InstanceInfo() {
        game.enterWorld();
        game.wait(1);
    }

    void script(std::string_view fn, const Value& data) {
        game.server.player().script(fn, data);
        game.wait(0.2);
    }
    void typeIs(int type) { script("s2c_instance_info", Value::table({{"type", type}})); }

    OnlineGame game;
};

TEST_F(InstanceInfo, ThePlayTypeSetsLayoutButtonAndTracker) {
    using enum HomeLayout;
    const struct {
        int type;
        HomeLayout layout;
        bool button;
        std::string tracker;
    } cases[] = {
        {2, Instance, true}, {3, TrackedInstance, true},  {5, WholeWithHero, true}, {34, Whole, true, "FYMXDInfoUI"},
        {24, Whole, false},  {23, Whole, true, "SXTBUI"}, {15, Whole, true},        {1002, Whole, true, "ShiJieDaTiUI"},
        {27, Whole, false},  {1001, WithoutTasks, true},  {0, Whole, false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.type);
        typeIs(one.type);
        EXPECT_EQ(homeState().layout, one.layout);
        EXPECT_EQ(homeState().shownSingles.contains("btnFB"), one.button);
        for (const char* tracker : {"FYMXDInfoUI", "SXTBUI", "ShiJieDaTiUI"}) {
            EXPECT_EQ(UIManager::isShow(tracker), one.tracker == tracker) << tracker;
        }
    }
    EXPECT_EQ(game.server.receivedScripts("CFM_C2S_Main").size(), 1u);
    EXPECT_FALSE(game.sees("btnHero"));

    crossServer().g_KuaFuJbsBtn = true;
    typeIs(27);
    EXPECT_TRUE(game.sees("btnFB"));
}

TEST_F(InstanceInfo, OnlyThePanelOfTheSameInstanceStaysAlsoWhenAFightHidTheChange) {
    constexpr const char* kPanels[] = {"PointStaticsUI", "ActivityQuestionUI", "FactionFightDead"};
    constexpr std::pair<int, const char*> kOwn[] = {{2, kPanels[0]}, {22, kPanels[1]}, {15, kPanels[2]}, {5, ""}};
    for (const bool fights : {false, true}) {
        for (const auto& [type, own] : kOwn) {
            for (const char* panel : kPanels) UIManager::showUI(panel);
            fightState().inFight = fights;
            typeIs(type);
            if (std::exchange(fightState().inFight, false)) MapManager::EnterFighting(true);
            for (const std::string panel : kPanels) EXPECT_EQ(UIManager::isShow(panel), panel == own) << type << panel;
        }
    }
}

TEST_F(InstanceInfo, InAFightItIsOnlyStored) {
    script("s2c_instance_info", Value::table({{"name", "无名"}}));
    EXPECT_EQ(MapManager::plate().name, "西岐城");

    UIManager::showUI("ActivityQuestionUI");
    fightState().inFight = true;
    script("s2c_instance_info", Value::table({{"type", 3}, {"fuben", 1}, {"name", "十八层"}}));
    EXPECT_FALSE(UIManager::isShow("ActivityQuestionUI")) << "nobody could close it";
    EXPECT_EQ(MapManager::mapInfo->typeinfo, 3);
    EXPECT_EQ(MapManager::mapInfo->fuBenType, 1);
    EXPECT_EQ(MapManager::plate().name, "十八层");
    EXPECT_EQ(homeState().layout, HomeLayout::Whole);
}

TEST_F(InstanceInfo, TheHellTrackerGoesOnAndYieldsToTheTeamTab) {
    for (const char* member : {"gotoNeXtStage", "setUiVisible"}) CallLog::listen("HellPassInfo", member);
    script("s2c_hell_monsters", Value::table());
    script("s2c_hell_stage_over", Value::table({{"stage", 4}}));
    UIManager::closeUI("HellPassInfo");
    changeHome([](HomeState& home) { home.taskTabSel = Home::Tab::Team; });
    script("s2c_hell_monsters", Value::table());
    EXPECT_THAT(CallLog::take(), ElementsAre("HellPassInfo.gotoNeXtStage(5)", "HellPassInfo.setUiVisible(false)"));
}

}  // namespace
}  // namespace vuro
