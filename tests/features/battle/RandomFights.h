#pragma once

#include <set>
#include <string>

#include "server/features/battle/Fights.h"

// Fights of random line-ups. All about one follows from its seed, so it can be tried out by the rules alone.
namespace vuro::randomFights {

server::FightSetup setupOf(int seed, int64_t charid);

// Gives the commands of the round that has begun: all of the player's, and the rare ones of the others.
void direct(server::battle::Battle& battle, int seed);

using Occurrences = std::set<std::string>;  // skills, statuses and kinds of records

void noteOpening(Occurrences& seen, const server::battle::Battle& battle);
void note(Occurrences& seen, const server::battle::RoundLog& round);
Occurrences rehearse(int seed);

struct Programme {
    std::vector<int> seeds;  // of which each brings something new
    Occurrences missing;
};
Programme findProgramme();

}  // namespace vuro::randomFights
