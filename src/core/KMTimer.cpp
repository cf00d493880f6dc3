/*
 * Keeps named timers in one map and fires them from a single per-frame scheduler entry. Setting a
 * timer stores a record and makes sure that entry exists; update then adds the frame's delta to a
 * running time and offers each record to onTimerCallback, which decides whether it is due. Records
 * are shared pointers, so functions hold their own reference while a callback changes the map. The
 * group functions work on a copied list of ids for the same reason.
 */
#include "core/KMTimer.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "base/Clock.h"
#include "base/Guard.h"
#include "engine/Scheduler.h"

namespace vuro::KMTimer {
namespace {

// Keeps a sum of frame deltas that falls a rounding error short of a grid point from firing a frame late.
constexpr double kGridTolerance = 1e-9;

struct TimerRecord {
    std::string timerId;
    std::string groupId;
    double iDelay = kEveryFrame;
    int64_t iLoopNum = 0;
    int iLoopMax = 1;
    Callback pfnCall;
    // Empty until the first update in which the timer is not paused.
    std::optional<double> beginTime;
    int64_t triggerKey = 0;  // the period in which it last fired
    uint64_t incKey = 0;
    bool bPause = false;
};

// Shared, so that a callback survives the removal of its own timer.
using Timer = std::shared_ptr<TimerRecord>;

struct State {
    std::map<std::string, Timer, std::less<>> listTimer;
    Scheduler::Handle scheduleId = 0;
    double updateTime = 0;
    uint64_t autoTimerKey = 1;
    uint64_t setTimerIncKey = 1;
    int64_t lastTime = 0;
};

// Never destroyed, so timers can still be killed by destructors that run at program exit.
State& state() {
    static State& instance = *new State;
    return instance;
}

Timer find(std::string_view id) {
    const auto found = state().listTimer.find(id);
    return found == state().listTimer.end() ? nullptr : found->second;
}

double clampedDelay(double delay) { return delay > kEveryFrame ? delay : kEveryFrame; }

// With a delay of 0.5 and a start at 10.0, the first frame is period 0, equal to the initial
// triggerKey, and does not fire. At 10.5 period 1 fires. If the next frame comes at 11.7, period 3
// fires once and period 2 is lost. Pausing does not shift the grid, so a timer resumed in a later
// period fires at the next update.
void onTimerCallback(TimerRecord& timer) {
    if (timer.bPause) return;
    if (!timer.beginTime) timer.beginTime = state().updateTime;
    if (timer.iDelay > kEveryFrame) {
        const auto period =
            static_cast<int64_t>((state().updateTime - *timer.beginTime) / timer.iDelay + kGridTolerance);
        if (period == timer.triggerKey) return;
        timer.triggerKey = period;
    }
    ++timer.iLoopNum;
    // Removed before its last call, so that the callback can set a new timer under the same id
    // without losing it. The caller's snapshot keeps the record alive meanwhile.
    if (timer.iLoopMax >= 0 && timer.iLoopNum >= timer.iLoopMax) killTimer(timer.timerId);
    guarded("the timer " + timer.timerId, timer.pfnCall);
}

}  // namespace

std::string setTimer(std::string_view id, double delay, int loops, Callback callback) {
    // Copied first, because the id may be a view into something that dies with the old timer.
    std::string name(id);
    killTimer(name);
    if (!callback) return {};
    initTimer();
    if (name.empty()) name = "<<timer_autokey_" + std::to_string(++state().autoTimerKey) + ">>";

    auto timer = std::make_shared<TimerRecord>();
    timer->timerId = name;
    timer->iDelay = clampedDelay(delay);
    timer->iLoopMax = loops;
    timer->pfnCall = std::move(callback);
    timer->incKey = state().setTimerIncKey++;
    state().listTimer[name] = std::move(timer);
    return name;
}

std::string delayCall(std::string_view id, double delay, Callback callback) {
    return setTimer(id, delay, 1, std::move(callback));
}

// While the timer runs, the new delay and callback are ignored. An empty id never counts as
// running, so it makes a new timer each time.
std::string startTimer(std::string_view id, double delay, Callback callback) {
    return isTimerActive(id) ? std::string(id) : setTimer(id, delay, kEndless, std::move(callback));
}

// The immediate call is not counted as a loop: with loops at 3 the callback can run four times.
std::string setTimerAndTrigger(std::string_view id, double delay, int loops, Callback callback) {
    std::string name = setTimer(id, delay, loops, std::move(callback));
    triggerTimer(name);
    return name;
}

std::string startTimerAndTrigger(std::string_view id, double delay, Callback callback) {
    return isTimerActive(id) ? std::string(id) : setTimerAndTrigger(id, delay, kEndless, std::move(callback));
}

// Ignores a pause and leaves the loop count and the grid as they are. The call is not guarded, so
// an exception reaches the caller.
void triggerTimer(std::string_view id) {
    if (const Timer timer = find(id)) timer->pfnCall();
}

void triggerAndCloseTimerNow(std::string_view id) {
    const Timer timer = find(id);
    if (!timer) return;
    // Removed first, so a timer that the callback sets under this id survives.
    killTimer(id);
    timer->pfnCall();
}

void killTimer(std::string_view id) {
    // Held until the map is whole again: what the callback captured may kill timers as it dies.
    if (const Timer timer = find(id)) state().listTimer.erase(timer->timerId);
}

bool isTimerActive(std::string_view id) { return state().listTimer.contains(id); }

// The grid keeps its starting point and is divided by the new delay from then on.
bool updateTimerTriggerTime(std::string_view id, double delay) {
    const Timer timer = find(id);
    if (timer) timer->iDelay = clampedDelay(delay);
    return timer != nullptr;
}

bool setTimerPause(std::string_view id, bool paused) {
    const Timer timer = find(id);
    if (timer) timer->bPause = paused;
    return timer != nullptr;
}

std::optional<bool> isTimerNotPaused(std::string_view id) {
    const Timer timer = find(id);
    if (!timer) return std::nullopt;
    return !timer->bPause;
}

void setTimerGroupId(std::string_view id, std::string_view group) {
    if (const Timer timer = find(id)) timer->groupId = group;
}

// Returns copies in the order of the ids, so callers may kill timers while they walk the list.
std::vector<std::string> getTimerIdList(std::string_view group) {
    std::vector<std::string> ids;
    for (const auto& [id, timer] : state().listTimer) {
        if (timer->groupId == group) ids.push_back(id);
    }
    return ids;
}

void killTimerGroup(std::string_view group) {
    for (const auto& id : getTimerIdList(group)) killTimer(id);
}

bool isTimerGroupActive(std::string_view group) { return !getTimerIdList(group).empty(); }

void triggerAndCloseTimerGroupNow(std::string_view group) {
    for (const auto& id : getTimerIdList(group)) triggerAndCloseTimerNow(id);
}

void triggerTimerGroup(std::string_view group) {
    // An id whose timer was killed by an earlier callback of the group is passed over.
    for (const auto& id : getTimerIdList(group)) triggerTimer(id);
}

void setTimerGroupPause(std::string_view group, bool paused) {
    for (const auto& id : getTimerIdList(group)) setTimerPause(id, paused);
}

// True as soon as one timer of the group is running; nullopt when the group is empty.
std::optional<bool> isTimerGroupNotPaused(std::string_view group) {
    const auto ids = getTimerIdList(group);
    if (ids.empty()) return std::nullopt;
    return std::ranges::any_of(ids, [](const std::string& id) { return !find(id)->bPause; });
}

void initTimer() {
    if (!state().scheduleId) state().scheduleId = Scheduler::everyFrame(update);
}

// The timers stay in the map with their counts and resume with the next initTimer or setTimer.
void endTimer() {
    if (state().scheduleId) Scheduler::cancel(state().scheduleId);
    state().scheduleId = 0;
}

void update(double delta) {
    state().updateTime += delta;
    state().lastTime = static_cast<int64_t>(Clock::wall());

    // Timers that are due in the same frame fire in the order in which they were set.
    std::vector<Timer> snapshot;
    snapshot.reserve(state().listTimer.size());
    for (const auto& entry : state().listTimer) snapshot.push_back(entry.second);
    std::ranges::sort(snapshot, {}, &TimerRecord::incKey);
    for (const Timer& timer : snapshot) {
        // An earlier callback in this frame may have killed or replaced the timer; comparing the
        // record, not just the id, skips both cases. Timers set during the loop are not in the
        // snapshot and wait for the next update.
        if (find(timer->timerId) == timer) onTimerCallback(*timer);
    }
}

int64_t lastTime() { return state().lastTime; }

}  // namespace vuro::KMTimer
