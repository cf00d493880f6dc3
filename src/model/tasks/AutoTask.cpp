/*
 * Tracks the task that runs by itself and the times of the player's last touch, move and action.
 * Starting, following or stopping a task goes through setAutoTask, which also restarts the action
 * span. The idle checks compare the stored times with the clock when called, so no timer runs
 * here.
 */
#include "model/tasks/AutoTask.h"

#include "base/Clock.h"
#include "config/tasks/StoryTaskConf.h"
#include "core/state/GlobalValues.h"

namespace vuro {

namespace {

const StoryTaskRow* rowOf(std::optional<int> taskId) { return taskId ? StoryTaskConf::getDataById(*taskId) : nullptr; }

// With 10 seconds left, the start lies 50 seconds back. Clamping keeps it from falling in the
// future: 90 left counts as 60, which is now.
double startOfSpan(double left) {
    return Clock::monotonic() - AutoTask::kIdleSpan + std::clamp(left, 0.0, AutoTask::kIdleSpan);
}

}  // namespace

AutoTask& autoTask() {
    static AutoTask task;
    return task;
}

void AutoTask::setAutoTask(std::optional<int> taskId) {
    const StoryTaskRow* row = rowOf(taskId);
    if (row && row->skipAutoTask == StoryTaskRow::kNeverDriven) {
        const StoryTaskRow* running = rowOf(doingTaskId);
        // A task that is never driven leaves the running one alone, unless it is its successor:
        // then the chain ends here.
        if (running && running->nextTaskId.contains(*taskId)) setAutoTask();
        return;
    }
    // An unknown id works like none and stops the running task.
    doingTaskId = row ? taskId : std::nullopt;
    validTaskTime = row ? Clock::monotonic() : kNever;
    autoTalkNpcId = mWaitTaskId = std::nullopt;
    if (row) setActionTimeout();
}

void AutoTask::checkAutoTask(int taskId) {
    const StoryTaskRow* row = rowOf(taskId);
    if (!doingTaskId && row && row->skipAutoTask == StoryTaskRow::kStartsDriver) setAutoTask(taskId);
    if (!doingTaskId) return;
    const StoryTaskRow* running = rowOf(doingTaskId);
    if (!running || !row) return setAutoTask();
    // If task 5 runs and names 6 as its next, acting on 6 follows it, while acting on 9 stops the
    // driver.
    if (taskId != doingTaskId) setAutoTask(running->nextTaskId.contains(taskId) ? std::optional(taskId) : std::nullopt);
}

void AutoTask::noteStep() { lastStepTime = Clock::monotonic(); }

void AutoTask::noteDeparture() {
    if (lastTouchTime > lastStepTime) setAutoTask();
}

void AutoTask::setTouchTimeout(double left) { g_globalValues.lastPressKeyTime = lastTouchTime = startOfSpan(left); }
void AutoTask::setMoveTimeout(double left) { lastMoveTime = startOfSpan(left); }
void AutoTask::setActionTimeout(double left) { lastActionTime = startOfSpan(left); }

void AutoTask::setFightEndTimeout(double left) {
    lastFightEndTime = Clock::monotonic();
    setMoveTimeout(left);
}

void AutoTask::setAutoTaskWaitBegin(double seconds) { mTaskWaitTime = Clock::monotonic() + seconds; }

bool AutoTask::hasIdledLongEnough() const {
    const double now = Clock::monotonic();
    if (g_globalValues.enterGameTime == 0 || now - g_globalValues.enterGameTime < kEnterGameTimeout) return false;
    // The latest of the four times counts. Any still at kNever are infinitely far back and don't
    // hold the idle state off.
    return now - std::max({lastTouchTime, g_globalValues.lastPressKeyTime, lastMoveTime, lastActionTime}) >= kIdleSpan;
}

bool AutoTask::playsToNobody() const {
    return Clock::monotonic() - std::max(lastTouchTime, g_globalValues.lastPressKeyTime) >= kIdleSpan;
}

}  // namespace vuro
