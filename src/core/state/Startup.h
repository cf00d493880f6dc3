#pragma once

#include <string>

namespace vuro {

// What the start of the client found out. Times are wall-clock seconds.
struct Startup {
    bool g_bAlreadyEnterMain = false;  // the view is set up
    bool G_ENTERMAIN = false;          // the main entry has begun
    bool g_initOK = false;             // no further splash
    int g_iScreenUIType = 0;           // 1: a wide screen, with side margins
    float g_Scale = 1;                 // of the windows
    float g_FightScale = 1;
    double g_GameStartTime = 0;
    double g_StartUpdateTime = 0;
    std::string g_ApkVer;
    bool g_TalkingDataGAOpen = false;
    bool g_TalkingDataCPAOpen = false;
};

inline Startup& startup() {
    static Startup state;
    return state;
}

}  // namespace vuro
