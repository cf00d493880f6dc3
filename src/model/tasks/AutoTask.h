#pragma once

#include <limits>
#include <optional>

namespace vuro {

// Since when the player has been idle, and the task that runs by itself. MaskLayer (features/quest) acts on it.
// Times are those of the monotonic clock.
struct AutoTask {
    static constexpr double kNever = -std::numeric_limits<double>::infinity();
    static constexpr double kEnterGameTimeout = 65, kIdleSpan = 60;

    void setAutoTask(std::optional<int> taskId = {});  // none: the player takes over
    void checkAutoTask(int taskId);                    // it is being acted on: keep, follow or stop

    void noteStep();  // a task goes on
    // A walk, a change of map or a fight begins. When the player has touched the screen since the last step of a task,
    // he has started it himself, by whatever button, link or window, and takes over.
    void noteDeparture();

    // Something happened; with `left`, so long ago that this many seconds of its idle span remain.
    void setTouchTimeout(double left = kIdleSpan);
    void setMoveTimeout(double left = kIdleSpan);
    void setActionTimeout(double left = kIdleSpan);
    void setFightEndTimeout(double left = kIdleSpan);
    void setAutoTaskWaitBegin(double seconds = 0);  // the next step waits that long, and two seconds more

    bool hasIdledLongEnough() const;
    bool playsToNobody() const;  // the player hasn't touched anything for a whole idle span

    std::optional<int> doingTaskId;
    std::optional<int> autoTalkNpcId;  // whose menu the running task has opened
    std::optional<int> mWaitTaskId;    // the running task, once one of its `waitWnd` was seen
    std::optional<int> mTaskIdAction;  // the task that ran when the player last moved

    double validTaskTime = kNever, mTaskWaitTime = kNever, mAutoTaskTime = kNever, lastStepTime = kNever;
    double lastTouchTime = kNever, lastMoveTime = kNever, lastActionTime = kNever, lastFightEndTime = kNever;
};

AutoTask& autoTask();

}  // namespace vuro
