#pragma once

#include "base/Signal.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

struct MyCardInfo {
    enum Flag { None, Runs, Frozen };  // a month card is frozen while a year card runs

    Flag yearFlag = None;
    int64_t yearDays = 0;
    Flag monthFlag = None;
    int64_t monthDays = 0;
    bool operator==(const MyCardInfo&) const = default;
};

// The month card and the year card.
class MYCardData {
public:
    struct Card {
        int64_t end = 0;  // server time
        bool dailyTaken = false, weeklyTaken = false;
        RewardItems daily, weekly;
    };

    void set(const Value& record);

    MyCardInfo GetMyCardInfo() const;
    const Card* runningCard() const;
    std::pair<bool, bool> CheckGetFlag() const;  // the running card's daily and weekly gift are taken

    Card month, year;
    Signal<> changed;
};

MYCardData& myCardData();

}  // namespace vuro
