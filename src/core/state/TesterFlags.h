#pragma once

namespace vuro {

// Switched by the chat's tester commands.
struct TesterFlags {
    bool g_log_moveinfo = false;
    bool g_logsocketsend = false;
    bool g_testerCombatLog = false;
    bool g_forceOldTouchRange = false;
};

inline TesterFlags& testerFlags() {
    static TesterFlags state;
    return state;
}

}  // namespace vuro
