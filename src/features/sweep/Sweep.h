#pragma once

#include <map>
#include <optional>
#include <vector>

#include "base/Value.h"
#include "config/activities/SweepConf.h"

// Finishing the day's remaining runs of several activities at once.
namespace vuro::Sweep {

struct Runs {
    int64_t done = 0, allowed = 0;

    bool isComplete() const { return allowed > 0 && done >= allowed; }
};
using Progress = std::map<int, Runs>;  // by sweep id
Progress readProgress(const Value& records);

struct Entry {
    SweepConf::Row row;
    std::optional<Runs> runs;
    bool gou = false;  // ticked

    bool isComplete() const { return runs && runs->isComplete(); }
    bool canBeTicked() const { return !runs || (runs->allowed > 0 && !runs->isComplete()); }
};
std::vector<Entry> entriesOf(const Progress& progress);  // those that the player has reached, in order, none ticked

// Whether this role has agreed to pay for the senior guild boss.
bool defFactionBossGaoJi();
void setFactionBossGaoJi(bool agreed);

void sweep(const std::vector<int>& sweepIds);

}  // namespace vuro::Sweep
