#pragma once

#include <map>
#include <string>

#include "base/Signal.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

struct RankRewardTier {
    std::string band;  // "3" or "4~10"
    RewardItems items;
};

struct RankEventRecord {
    static constexpr int kCategories = 6, kExchangeTime = 6;

    Value category;  // as it came
    std::optional<int64_t> end;
    std::optional<std::vector<RankRewardTier>> tiers;
    std::string description;

    int categoryIndex() const;  // 1 for an unknown one
};

// A row of the list, or the player's own line.
struct RankRow {
    std::optional<int> position;
    std::string name, guild;
    std::optional<int> body;
    int form = 0;
    Value value;
};

struct RankReply {
    int type = 0;
    int64_t top = 1;  // the position of the first row
    std::vector<RankRow> data;
    std::optional<RankRow> own;
};

// The events that rank all players by one measure.
struct RankEvents {
    void setList(const Value& records);
    void setRankInfo(const Value& reply);
    void reset() { allData.clear(); }

    // What has come of a category's list, as long as the hub is open.
    struct Ranking {
        std::map<int64_t, RankRow> rows;  // by position
        RankRow own;
        bool hasCome = false;
    };

    std::map<int64_t, RankEventRecord> allData;
    std::map<int, Ranking> rankings;
    Signal<const RankReply&> replied;
};

RankEvents& rankEvents();

}  // namespace vuro
