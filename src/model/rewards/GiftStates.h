#pragma once

#include <map>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "config/rewards/LevelGiftsConf.h"
#include "config/rewards/SevenDaysGiftsConf.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

// The gifts for the first seven days.
class SevenDaysData {
public:
    void set(const Value& state);

    ClaimState stateOf(int day) const;
    bool hasClaimable() const;
    bool allClaimed() const;
    bool comesNext(int day) const;  // the day before is reached, and it isn't
    int firstUnclaimedDay() const;  // the last when all are claimed
    std::vector<const SevenDaysGiftsConf::Row*> getSevenDaysConfListData() const;  // the claimed last
    bool knows(int day) const { return days_.contains(day); }

    static void claim(int day);

    Signal<> changed;

private:
    std::map<int, ClaimState> days_;
};

// The gifts for every tenth level.
class LevelGiftsData {
public:
    void set(const Value& state);

    ClaimState stateOf(int level) const;
    bool hasClaimable() const;
    bool allClaimed() const;
    bool allClaimedAt(int playerLevel) const;  // some were, and none is left before the next level
    std::vector<const LevelGiftsConf::Row*> getLevelGiftsConfListData() const;  // the claimed last
    bool knows(int level) const { return levels_.contains(level); }

    static void claim(int level);

    Signal<> changed;

private:
    std::map<int, ClaimState> levels_;
};

SevenDaysData& sevenDaysData();
LevelGiftsData& levelGiftsData();

}  // namespace vuro
