#include "features/home/HomeState.h"

#include <utility>

#include "core/KMTimer.h"
#include "core/state/FightState.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr std::string_view kDelayedTask = "DelayCallTask";
constexpr int kHeroMode = 2, kBattleMode = 1, kTrackerMode = 2, kNoTasksMode = 1001;

constexpr int kGuildTrialMap = 2, kCampWarMap = 14;

HomeState state;
std::function<void()> g_HomeUI_DelayCallTask_callback;
double g_HomeUI_DelayCallTask_delay = 0;

HomeLayout layoutFor(bool whole, std::optional<int> mode) {
    if (whole)
        return mode == kHeroMode      ? HomeLayout::WholeWithHero
               : mode == kNoTasksMode ? HomeLayout::WithoutTasks
                                      : HomeLayout::Whole;
    return mode == kBattleMode    ? HomeLayout::Battle
           : mode == kTrackerMode ? HomeLayout::TrackedInstance
                                  : HomeLayout::Instance;
}

}  // namespace

const HomeState& homeState() { return state; }

Signal<>& homeChanged() {
    static Signal<> signal;
    return signal;
}

void changeHome(const std::function<void(HomeState&)>& change) {
    change(state);
    homeChanged()();
}

void ProcHomeUIWin(bool whole, std::optional<int> mode) {
    changeHome([&](HomeState& home) { home.layout = layoutFor(whole, mode); });
}

void setMapType(int type) {
    const int before = state.mapType;
    if (type == before) return;
    changeHome([type](HomeState& home) { home.mapType = type; });
    if (type == kCampWarMap || before == kCampWarMap)
        UIManager::callUIFunction("CampUI", "startAutoSendMatch", type == kCampWarMap);
}

void setEnterFight(bool onMap) {
    const bool returns = onMap && state.inFight;
    changeHome([onMap](HomeState& home) { home.inFight = !onMap; });
    TipsLayer::Instance().setEffectGlobalPosition(!onMap);
    if (onMap) UIManager::closeUI("FightBtnUI");
    if (returns && state.mapType == kGuildTrialMap) UIManager::callUIFunction("PointStaticsUI", "requestShow");
}

void DelayCallTask(std::function<void()> call, double seconds) {
    DelDelayCallTask();
    if (!call) return;
    KMTimer::delayCall(kDelayedTask, seconds, [call = std::move(call), seconds] {
        if (!fightState().inFight) return call();
        g_HomeUI_DelayCallTask_callback = call;
        g_HomeUI_DelayCallTask_delay = seconds;
    });
    KMTimer::setTimerGroupId(kDelayedTask, kDelayedTask);
}

void DelDelayCallTask() {
    KMTimer::killTimerGroup(kDelayedTask);
    g_HomeUI_DelayCallTask_callback = nullptr;
}

void resumeDelayedTask() {
    if (auto call = std::exchange(g_HomeUI_DelayCallTask_callback, nullptr))
        DelayCallTask(std::move(call), g_HomeUI_DelayCallTask_delay);
}

}  // namespace vuro
