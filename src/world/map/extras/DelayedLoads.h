#pragma once

#include <deque>
#include <functional>

// What a map loads after it stands, a few items at a time, so that entering it doesn't stall.
namespace vuro::MapManager {

struct DelayedLoad {
    std::function<void()> load;
    bool heavy = false;  // nothing follows it in its step
};

inline bool m_mapDelayLoad = true;  // false: everything loads at once
inline std::deque<DelayedLoad> mLoadList;

void startDelayedLoads();
void stopDelayedLoads();  // and forgets them
void timerLoad();         // one step

}  // namespace vuro::MapManager
