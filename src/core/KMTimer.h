#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Named timers: delays, ticks and count-downs that any code can replace or end by id. Times are seconds.
//
// A timer fires at most once a frame, on a grid that starts at the first frame after it was set; missed periods are
// not caught up. A delay of 0.01 or less means every frame. Callbacks may set and kill timers freely; during its
// last call a timer no longer exists. A callback outlives whoever set it: kill the timer before what it captures dies.
namespace vuro::KMTimer {

using Callback = std::function<void()>;

inline constexpr int kEndless = -1;
inline constexpr double kEveryFrame = 0.01;

// These answer the id, which is generated when it is empty. Without a callback they only remove the old timer and
// answer "". Loops: 0 and 1 fire once, a negative number is endless.
std::string setTimer(std::string_view id, double delay, int loops, Callback callback);  // replaces a running one
std::string delayCall(std::string_view id, double delay, Callback callback);            // once; replaces
std::string startTimer(std::string_view id, double delay, Callback callback);           // endless; keeps a running one
std::string setTimerAndTrigger(std::string_view id, double delay, int loops, Callback callback);

void triggerTimer(std::string_view id);
void triggerAndCloseTimerNow(std::string_view id);
void killTimer(std::string_view id);
bool isTimerActive(std::string_view id);
bool setTimerPause(std::string_view id, bool paused = true);

// A new timer is in the group "".
void setTimerGroupId(std::string_view id, std::string_view group);
std::vector<std::string> getTimerIdList(std::string_view group);
void killTimerGroup(std::string_view group);

// The one scheduler entry; setting a timer makes it. Timers stand still while there is none.
void initTimer();
void update(double delta);

// Wall clock of the latest update in whole seconds, 0 before the first: tells how long the client was suspended.
int64_t lastTime();

// Nothing in the client calls these.
std::string startTimerAndTrigger(std::string_view id, double delay, Callback callback);
bool updateTimerTriggerTime(std::string_view id, double delay);
std::optional<bool> isTimerNotPaused(std::string_view id);
bool isTimerGroupActive(std::string_view group);
void triggerAndCloseTimerGroupNow(std::string_view group);
void triggerTimerGroup(std::string_view group);
void setTimerGroupPause(std::string_view group, bool paused = true);
std::optional<bool> isTimerGroupNotPaused(std::string_view group);
void endTimer();

}  // namespace vuro::KMTimer
