#pragma once

#include "config/activities/ActivityConf.h"

namespace vuro {

inline constexpr int kStarFiendTeamType = 18;  // asked of the window that founds a team; no target that it lists

// It is played in a window, so that neither a fight nor a team's leader stands in its way.
bool isPlayedAnywhere(const ActivityRow& row);

// What the player's place, team or guild has against it; null when nothing.
const char* objectionToGoing(const ActivityRow& row);
bool followLinkOf(const ActivityRow& row);  // false when it has none

// Sets out for the activity, or tells the player why not. True when he is on his way.
bool goToActivity(const ActivityRow& row);

}  // namespace vuro
