#pragma once

#include <vector>

#include "base/Value.h"

namespace vuro {

struct FestivalGiftRecord {
    static constexpr int kClaimable = 1, kWaiting = 2;  // `status`; any other isn't shown

    int activityId = 0, status = 0;
    int64_t begtime = 0, endtime = 0;

    bool isClaimable() const { return status == kClaimable; }
};

// The blessings of public holidays.
namespace FestivalGifts {

const std::vector<FestivalGiftRecord>& mListData();  // those on show: three at most, the claimable first
bool isGiftValid();                                  // some gift can be claimed
void claim(int activityId);

void recvData(const Value& records);
void reset();

}  // namespace FestivalGifts

}  // namespace vuro
