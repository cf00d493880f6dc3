#pragma once

#include <deque>

#include "base/Value.h"
#include "server/features/battle/rules/Battle.h"

// A battle as the client reads it. `ownSide` is the side that the receiver sees as the own.
namespace vuro::server::battle {

int wireSide(int side, int ownSide);
Value fighterRecord(const Fighter& fighter, int ownSide);
Value hurtList(const std::vector<Hurt>& hurts);
Value stepTable(const std::vector<Step>& steps);  // by position, from "1"
Value statusList(const std::deque<Fighter>& fighters);
Value outputList(const std::deque<Fighter>& fighters);
Value slotEntry(const Battle& battle, const Fighter& fighter, int commandBits);
Value offerEntry(const Battle& battle, const Fighter& fighter);

}  // namespace vuro::server::battle
