/*
 * Works off `mLoadList` on a repeating timer. A step that finds the list empty stops the timer, so
 * items queued after that wait until it is started again.
 */
#include "world/map/extras/DelayedLoads.h"

#include <utility>

#include "core/KMTimer.h"
#include "engine/Director.h"

namespace vuro::MapManager {

namespace {

constexpr std::string_view kTimer = "MapManager.loadMap";
constexpr double kStepSeconds = 0.15;
constexpr int kItemsAStep = 3;
constexpr uint64_t kFramesBetweenSteps = 3;  // with fewer, the machine is busy: one item

std::optional<uint64_t> mLastLoadInfoLoop;

}  // namespace

void startDelayedLoads() { KMTimer::setTimer(kTimer, kStepSeconds, KMTimer::kEndless, timerLoad); }

void stopDelayedLoads() {
    KMTimer::killTimer(kTimer);
    mLoadList.clear();
}

void timerLoad() {
    if (mLoadList.empty()) return stopDelayedLoads();
    const auto last = std::exchange(mLastLoadInfoLoop, Director::frameCount());
    // Three frames in 0.15 s are 20 a second; below that rate, and in the very first step, one
    // item is taken.
    const bool keepsUp = last && Director::frameCount() - *last >= kFramesBetweenSteps;
    for (int budget = keepsUp ? kItemsAStep : 1; budget > 0 && !mLoadList.empty(); --budget) {
        // Taken out before it runs, since a load may itself change the list.
        const DelayedLoad item = std::move(mLoadList.front());
        mLoadList.pop_front();
        item.load();
        if (item.heavy) break;
    }
}

}  // namespace vuro::MapManager
