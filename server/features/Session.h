#pragma once

#include <set>

#include "core/constants/Functions.h"
#include "server/Saved.h"

namespace vuro::server {

// What the client is told of the role's progress at each login.
struct Unlocks {
    static constexpr char kSavedAs[] = "unlocks";
    // No story opens them one by one yet, so a role has these from the start.
    std::set<int> openFunctions{g_OpenFunSK,    g_OpenFunXJ,    g_OpenFunBP, g_OpenFunHD,
                                g_OpenFunMOUNT, g_OpenFunFORGE, g_OpenFunQX};
    std::set<int> finishedGuides;
    SAVED_FIELDS(openFunctions, finishedGuides)
};

}  // namespace vuro::server
