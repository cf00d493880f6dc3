#pragma once

#include "server/features/Generals.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

// A made-up player to fight against. The same number always gives the same name, job and helpers.
struct Rival {
    int number = 0;
    int level = 1;
    int helperCount = 0;

    std::string name() const;
    int job() const;
    std::vector<General> helpers() const;
    std::vector<battle::Fighter> party(Server& server) const;
};

// Gives foes together that share, in per cent, of the life and the attack of a party of their level. It has the star
// generals that the story has brought by then.
void measureByParty(Server& server, std::vector<battle::Fighter>& foes, int share);

}  // namespace vuro::server
