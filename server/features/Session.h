#pragma once

#include <set>

#include "server/Saved.h"

namespace vuro::server {

// What the client is told of the role's progress at each login.
struct Unlocks {
    static constexpr char kSavedAs[] = "unlocks";
    std::set<int> finishedGuides;
    SAVED_FIELDS(finishedGuides)
};

}  // namespace vuro::server
