#pragma once

#include <optional>
#include <span>
#include <vector>

#include "base/Value.h"
#include "config/rewards/GiftItem.h"

namespace vuro {

enum class ClaimState { Claimable = 1, Claimed = 2, NotReached = 3 };

struct RewardItem {
    int id = 0;
    int64_t count = 1;
    int bind = 0;
    std::optional<int> frame;  // the quality in which it is framed

    bool operator==(const RewardItem&) const = default;
};
using RewardItems = std::vector<RewardItem>;

// From a list of {"1" id, "2" bound, "3" count, "4" frame}, or of lists in that order.
RewardItems readRewardItems(const Value& list);
// From a list of item records: {"1000" id, "1004" bound, "1012" count, "1005" or "100000" frame}.
RewardItems readRecordItems(const Value& list);
// The known items of a table's gift that the own class receives.
RewardItems ownGiftItems(const GiftItems& gift);

}  // namespace vuro
