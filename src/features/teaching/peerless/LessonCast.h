#pragma once

#include "features/teaching/HpBook.h"

// Who fights in the lessons of the peerless skills.
namespace vuro::ShowNodouble {

HpBook AddFighter(int scenario);  // in the opening they are hidden
void addReinforcements();
void AddTestFighter();  // every pet, in rows

}  // namespace vuro::ShowNodouble
