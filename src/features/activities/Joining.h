#pragma once

#include "config/activities/ActivityConf.h"

namespace vuro {

inline constexpr int kStarFiendTeamType = 18;  // asked of the window that founds a team; no target that it lists
inline constexpr char kNotInInstance[] = "副本里不能使用此功能，请先离开副本";
inline constexpr char kNotWhileFollowing[] = "正在跟随队长（可在队伍面板暂离或退出队伍）";

// It is played in a window, so that neither a fight nor a team's leader stands in its way.
bool isPlayedAnywhere(const ActivityRow& row);

// What the player's place, team or guild has against it; null when nothing. `follows`: he walks behind a leader.
const char* objectionToGoing(const ActivityRow& row, bool follows);
bool followLinkOf(const ActivityRow& row);  // false when it has none

// Sets out for the activity, or tells the player why not. True when he is on his way.
bool goToActivity(const ActivityRow& row);

}  // namespace vuro
