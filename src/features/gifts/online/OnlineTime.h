#pragma once

#include <map>
#include <string>

#include "base/Value.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

struct OnlineReward {
    int64_t begTime = 0, endTime = 0;  // seconds online: the threshold before, and its own
    RewardItem item;
    ClaimState state = ClaimState::NotReached;
};

// The day's rewards for time spent online, with their entry in the hub and their home shortcut.
namespace OnlineTime {

inline constexpr int mMaxItemNum = 6;

bool isKnown();
const std::map<int, OnlineReward>& rewards();  // by slot, from 1
int64_t secondsOnline();                       // counts on between two messages
bool getRedCircleState();
bool isOnlineDone();

// The day's bar has a segment that leads up to each slot, and one more for the rest of the day.
struct BarPlace {
    int segment = 1;
    double fraction = 0;
    bool operator==(const BarPlace&) const = default;
};
BarPlace placeOnBar(int64_t seconds);

std::string timeLeftText(int64_t seconds);  // rich text: a red number and the largest unit below it

void askData();
void claim(int slot);

void recvData(const Value& record);
void followFestivalList();  // the calendar says whether the rewards are on
void updateHomeBtnRedCircle();
void reset();

}  // namespace OnlineTime

}  // namespace vuro
