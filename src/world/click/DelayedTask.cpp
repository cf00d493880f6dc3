#include "world/click/DelayedTask.h"

#include <utility>

#include "core/KMTimer.h"
#include "core/state/FightState.h"

namespace vuro {

namespace {

constexpr std::string_view kDelayedTask = "DelayCallTask";

std::function<void()> g_HomeUI_DelayCallTask_callback;
double g_HomeUI_DelayCallTask_delay = 0;

}  // namespace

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
