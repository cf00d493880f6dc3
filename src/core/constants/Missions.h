#pragma once

namespace vuro {

// Mission sides.
inline constexpr int g_MISSION_INDEX_NORMAL = 1;
inline constexpr int g_MISSION_INDEX_ELITE = 2;

// Column mtype; 2 is a plain mission.
inline constexpr int g_MISSION_TYPE_NORMAL_BOSS = 1;
inline constexpr int g_MISSION_TYPE_NORMAL_HIDE = 3;
inline constexpr int g_MISSION_TYPE_ELITE_BOSS = 4;
inline constexpr int g_MISSION_TYPE_ELITE_HIDE = 5;

// Mission kinds.
inline constexpr int g_MISSION_BOSS = 1;
inline constexpr int g_MISSION_NORMAL = 2;
inline constexpr int g_MISSION_HIDE = 3;

// Mission states.
inline constexpr int g_MISSION_STATE_CURRENT = 1;  // "node1.png"
inline constexpr int g_MISSION_STATE_PASSED = 2;   // "node2.png"
inline constexpr int g_MISSION_STATE_LOCK = 3;     // "node3.png"

// Mission modes.
inline constexpr int g_MISSION_MODE_WIN = 1;        // next report confirms a fight
inline constexpr int g_MISSION_MODE_BUY_COUNT = 2;  // next report confirms a purchase

// Keys of a mission's row in ss2c_mission_info.
inline constexpr char g_MISSION_DEAL_STAR[] = "1";      // stars, 0 to 3
inline constexpr char g_MISSION_DEAL_LEFT[] = "2";      // times fought today
inline constexpr char g_MISSION_DEAL_BUYCOUNT[] = "3";  // times bought today
inline constexpr char g_MISSION_DEAL_TASK[] = "4";      // above 0: waits for the story

}  // namespace vuro
