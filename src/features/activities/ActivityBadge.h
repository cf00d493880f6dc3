#pragma once

#include "base/Signal.h"
#include "config/activities/ActivityConf.h"

// The activity button of the home screen: its badge, and the chests that fly to it.
namespace vuro::ActivityBadge {

inline Signal<> updated;

bool isAllowed(const ActivityRow& row);  // a guild's activity needs a guild, and its boss a fight that is left
bool isRedCircle();                      // a timed activity runs that the player can still do

void markStale();
void checkHydjlMoveAction(int oldTotal, int newTotal);

}  // namespace vuro::ActivityBadge
