#pragma once

#include <algorithm>
#include <map>

#include "features/battle/records/DamageRecord.h"

namespace vuro {

// The health of the fighters of a staged fight, which no server keeps.
class HpBook {
public:
    void enter(int key, int64_t curhp, int64_t maxhp) { entries_[key] = {curhp, maxhp}; }
    bool has(int key) const { return entries_.contains(key); }

    int64_t GetMapHp(int key) const { return has(key) ? entries_.at(key).maxhp : kUnknownMaximum; }

    // A negative damage heals.
    int64_t GetNewCurrHp(int key, int64_t damage) {
        if (!has(key)) return 0;
        Entry& entry = entries_[key];
        return entry.curhp = std::clamp<int64_t>(entry.curhp - damage, 0, entry.maxhp);
    }

    DamageRecord change(int key, int64_t power) {
        return {.power = power, .curHp = GetNewCurrHp(key, -power), .maxHp = GetMapHp(key)};
    }

private:
    static constexpr int64_t kUnknownMaximum = 5000;
    struct Entry {
        int64_t curhp = 0, maxhp = 0;
    };
    std::map<int, Entry> entries_;
};

}  // namespace vuro
