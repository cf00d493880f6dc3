#include "features/rewards/events/FinishTimes.h"

#include <map>

#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "features/rewards/events/LoginEvents.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/rewards/RewardHub.h"

namespace vuro::FinishTimes {

namespace {

using HomeShortcuts::indexRate;

constexpr char kTimer[] = "RewardUI_updateFinishTime";

std::map<int64_t, int64_t> rewardFinishData;

void updateFinishTime() {
    for (const auto& [key, end] : std::map(rewardFinishData)) {
        if (end > Func::getCurServerTime()) continue;
        delFinishTime(key);
        if (key / indexRate == RewardType::xsdlIndex) LoginEvents::end(key % indexRate);
        if (key < indexRate) RewardHub::delAwardType(int(key));
    }
    if (rewardFinishData.empty()) KMTimer::killTimer(kTimer);
}

}  // namespace

void addFinishTime(int64_t key, int64_t endTime) {
    rewardFinishData[key] = endTime;
    KMTimer::startTimer(kTimer, 10, updateFinishTime);
}

void delFinishTime(int64_t key) { rewardFinishData.erase(key); }

bool checkFinishTime(int64_t key) { return rewardFinishData.contains(key); }

void reset() { rewardFinishData.clear(); }

}  // namespace vuro::FinishTimes
