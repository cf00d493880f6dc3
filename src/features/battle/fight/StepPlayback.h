#pragma once

#include <optional>

#include "features/battle/records/FightResultItem.h"

// How each kind of result is handed to the fighters, and how long it takes. Times are seconds at rate 1.
namespace vuro {

// What an item needs to know of its step and the one after it.
struct StepContext {
    StepContext(const FightStep& step, const FightStep* next);

    std::optional<AttackRecord> nextAttack;  // the first item of the next step
    bool bNextPursueAttack = false, bNextFightBack = false;
    bool rebornOnly = false, nextRebornOnly = false;
};

// Answers the step's wait, which was `wait` before this item. Whatever names a missing fighter is skipped.
double playItem(const FightResultItem& item, const StepContext& context, double wait);

double showNow(const HurtList& hurt);  // without an attacker

}  // namespace vuro
