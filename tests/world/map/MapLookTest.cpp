/*
 * Checks what is switched globally around a map: the colour mode of its renderer, the particle
 * budget and the layout of the home screen. Each test walks a table of cases through one running
 * Game, so state left by a case is still there for the next. The order of the rows is therefore
 * part of the test in places.
 */
#include "world/map/MapLook.h"

#include "base/Clock.h"
#include "core/state/CrossServer.h"
#include "core/state/PlayerOptions.h"
#include "engine/map/DRMapManager.h"
#include "engine/model/KMPUParticleSystem3D.h"
#include "engine/render/HueMatrix.h"
#include "features/home/HomeState.h"
#include "support/Game.h"
#include "world/click/GuidedWalk.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using namespace MapManager;

TEST(MapLook, EachColourModeHasItsMatrixAndItsLight) {
    Game game;
    // The expected hue matrix comes from the same function the renderer may use, so the table
    // checks which matrix is chosen, not its numbers.
    const std::optional<ColorMatrix> none, grey = kGreyMatrix, hue = getColorSwitchMat4(120);
    const struct {
        bool lightMask;
        const char* type;
        int info;
        std::optional<ColorMatrix> matrix;
        bool light;
    } modes[] = {
        {true, "gray", 0, grey, true},           {true, "graymask", 0, grey, true},
        {true, "nolightgray", 0, grey, false},   {true, "graymask", 0, grey, false},  // keeps what the mode before had
        {true, "switchcolor", 120, hue, true},   {true, "nolightswitchcolor", 120, hue, false},
        {true, "switchcolor", 0, none, true},    {true, "close", 120, none, false},
        {true, "default", 120, none, true},      {false, "graymask", 0, grey, false},
        {false, "switchcolor", 120, hue, false}, {false, "default", 0, none, false},
    };
    for (const auto& mode : modes) {
        mbLightMask = mode.lightMask;
        updateMapRenderer(mode.type, mode.info);
        EXPECT_EQ(DRMapManager::getInstance().colorMatrix(), mode.matrix) << mode.type;
        EXPECT_EQ(DRMapManager::getInstance().child("maprendersprite") != nullptr, mode.light) << mode.type;
    }
}

TEST(MapLook, TheParticleBudgetFollowsTheFrameRateByBands) {
    Game game;
    // Plays the given seconds at a steady rate by moving the clock one frame's length before each
    // tick, then reads the limit. At 27 frames a second, 10.5 seconds make 284 ticks.
    const auto limitAfter = [](double rate, double seconds) {
        for (int frame = 0; frame < rate * seconds; ++frame) {
            Clock::advance(1 / rate);
            tick();
        }
        return KMPUParticleSystem3D::globalEmitLimit;
    };
    // 27 and 28 share a band and so give the same 125. The last row goes straight from 0 at a rate
    // of 10 to 200 at 30, so the limit need not climb through the bands between.
    const std::pair<double, int> windows[] = {{27, 125}, {28, 125}, {22, 21}, {17, 1}, {10, 0}, {30, 200}};
    for (const auto& [rate, limit] : windows) {
        restartFrameWindow(2);
        EXPECT_EQ(limitAfter(rate, 10.5), limit) << rate;
    }

    playerOptions().g_Config_close_effect = true;
    EXPECT_EQ(limitAfter(30, 20), 0);
    playerOptions().g_Config_close_effect = false;
    // Switching effects back on does not restore the budget at once: it is still 0 after 7 seconds
    // and back at 200 two seconds later.
    EXPECT_EQ(limitAfter(30, 7), 0);
    EXPECT_EQ(limitAfter(30, 2), 200);
}

TEST(BattleHud, TheHomeScreenReturnsToTheLayoutOfThePlayType) {
    Game game;
    const struct {
        std::optional<int> type;
        int mapId;
        HomeLayout layout;
        bool instanceButton;
    } types[] = {
        {{}, 1001, HomeLayout::Whole, true},
        {0, 1001, HomeLayout::Whole, false},
        {0, 2058, HomeLayout::Whole, true},
        {12, 1001, HomeLayout::Instance, true},
        {17, 1001, HomeLayout::TrackedInstance, true},
        {5, 1001, HomeLayout::WholeWithHero, true},
        {1001, 1001, HomeLayout::WithoutTasks, true},
        {25, 1001, HomeLayout::Whole, false},
        {27, 1001, HomeLayout::Whole, false},
    };
    for (const auto& each : types) {
        mapInfo = EnterMapRecord{.typeinfo = each.type};
        mMapId = each.mapId;
        // The argument reads the other way round from the name: false enters the battle layout and
        // true returns from it.
        EnterFighting(false);
        EXPECT_EQ(homeState().layout, HomeLayout::Battle);
        EXPECT_TRUE(homeState().inFight);
        EnterFighting(true);
        EXPECT_EQ(homeState().layout, each.layout) << each.type.value_or(-1);
        EXPECT_EQ(homeState().shownSingles.contains("btnFB"), each.instanceButton) << each.type.value_or(-1);
    }

    std::optional<TaskResult> told;
    StoryTaskData::setTaskCallback([&](TaskResult result) { told = result; });
    EnterFighting(false);
    EXPECT_EQ(told, TaskResult::Interrupted);

    // The record of the last row, type 27, is still set. That type hides the button, so it can
    // only come from this flag.
    crossServer().g_KuaFuJbsBtn = true;
    EnterFighting(true);
    EXPECT_TRUE(homeState().shownSingles.contains("btnFB"));
}

}  // namespace
}  // namespace vuro
