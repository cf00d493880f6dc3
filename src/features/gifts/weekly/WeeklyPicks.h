#pragma once

#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// A picture on the hub's tab of recommendations, and where a tap on it leads.
struct WeeklyPick {
    int showType = 0;     // the hub entry that shows it
    int rewardType = -1;  // names its banner, and its action when it has no other
    int target = 0;       // a hub entry
    std::string callFunc;
};

namespace WeeklyPicks {

const std::vector<WeeklyPick>& mWeeklyData();  // the banners of the weekly page
const WeeklyPick* aloneOf(int type);           // what a stand-alone page shows

void onTouchWeeklyAndAlone(WeeklyPick pick);

void recvWeeklyData(const Value& data);
void reset();

}  // namespace WeeklyPicks

}  // namespace vuro
