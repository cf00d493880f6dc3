#pragma once

#include <cstdint>

// Takes an entry of the hub away when its time is over, a login event's with its shortcut. Looks every ten seconds.
namespace vuro::FinishTimes {

// The key is a reward type, or the type of login events × HomeShortcuts::indexRate + the event's id.
void addFinishTime(int64_t key, int64_t endTime);  // in place of that key's earlier time
void delFinishTime(int64_t key);
bool checkFinishTime(int64_t key);
void reset();

}  // namespace vuro::FinishTimes
