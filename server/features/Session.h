#pragma once

#include <set>

#include "server/Saved.h"

namespace vuro::server {

// What the client is told of the role's progress at each login.
struct Unlocks {
    std::set<int> finishedGuides;
    SAVED_AS("unlocks", finishedGuides)
};

}  // namespace vuro::server
