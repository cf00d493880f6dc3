#pragma once

#include <cstdint>

namespace vuro {

// What the battle, the tutorial and the server have noted about the role, and the way into the world looks at.
struct RoleFlags {
    bool g_newPlayer = false;       // not welcomed yet
    bool g_GUOBAO = false;          // no welcome window on this server
    bool g_ShowGuideFirst = false;  // the task guide has run in this login
    bool g_mTeachFight = false;     // the character g_mTeachFightId has finished a teaching fight
    int64_t g_mTeachFightId = 0;
    int g_NotCanLevelUp = 0;
    int64_t g_NotCanlevelTaskId = 0;  // the task that lifts that block
    int64_t g_XBFL = 0;
    bool g_isMate = false;
    int64_t g_MateId = 0;        // the spouse's character
    int selectedPlanNumber = 0;  // of the automatic skills; 0 until it is told
};

inline RoleFlags& roleFlags() {
    static RoleFlags state;
    return state;
}

}  // namespace vuro
