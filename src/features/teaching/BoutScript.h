#pragma once

#include "config/combat/fight/TestFighterConf.h"
#include "features/battle/records/FightResultItem.h"
#include "features/battle/records/FighterRecord.h"
#include "features/teaching/HpBook.h"

// The tables of the teaching fights, as what a server would have sent.
namespace vuro::BoutScript {

FighterRecord recordOf(const TestFighterRow& row);
std::vector<FightStep> roundOf(int test, int bout, int jobClass, HpBook& book);

}  // namespace vuro::BoutScript
