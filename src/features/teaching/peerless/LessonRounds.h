#pragma once

#include <map>
#include <string>
#include <vector>

#include "features/battle/records/FightResultItem.h"
#include "features/teaching/HpBook.h"

namespace vuro::ShowNodouble {

enum Scenario { kOpening = 1, kDuel, kFullLesson, kViewer };

// A scenario's rounds by key: "round3" plays before the player's strike, "round3_JOB" is that strike and "round3_0"
// follows it; "round5_0_JOB" finishes the boss.
using Rounds = std::map<std::string, std::vector<FightStep>>;

// Every variant of the player's strike takes its share from the book, played or not.
Rounds Init(int scenario, int job, HpBook& book);
std::vector<FightStep> MakeTestFightResult(const Rounds& rounds, int bout, int job);
std::vector<FightStep> roundOf(const Rounds& rounds, const std::string& key);  // empty when there is none

}  // namespace vuro::ShowNodouble
