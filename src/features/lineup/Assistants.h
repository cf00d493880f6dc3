#pragma once

#include <array>
#include <string>
#include <vector>

#include "config/combat/generals/StarGeneralConf.h"

namespace vuro {

using AssistantSlots = std::array<int64_t, 4>;  // object ids; 0 is an empty slot

// A star general who can be put into a line-up.
struct Assistant {
    const StarGeneralRow* row = nullptr;
    int64_t oid = 0;
    std::string term;  // for how long
    int sortPower = 0;
    bool isDead = false;
};

// Of one job type, or with 0 of all: the living first, and of them those who stay longest.
std::vector<Assistant> listAssistants(int jobType, bool withCampHealth);

const StarGeneralRow* generalOfOid(int64_t oid);
std::string headImageOf(const StarGeneralRow& general);

}  // namespace vuro
