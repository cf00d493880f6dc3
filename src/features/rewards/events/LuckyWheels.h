#pragma once

#include <string>

#include "base/Value.h"

namespace vuro {

struct LuckyWheel {
    int64_t dzpId = 0;
    bool open = true;
    std::string title, desc, aboutTxt;
    int moneyType = 0, needItemId = 0;
    int64_t lotteryCost = 0, startTime = 0, endTime = 0;
    Value lotteryListData;

    static LuckyWheel from(const Value& record);

    bool isItem() const;    // a draw takes an item, not money
    bool isHasRed() const;  // the player has that item
};

// The running wheels and their entries. One that takes items is red while it can be turned, any other until it is seen.
namespace LuckyWheels {

const LuckyWheel* find(int64_t id);
void store(const LuckyWheel& wheel);
void updateItemReds();
void reset();

}  // namespace LuckyWheels

}  // namespace vuro
