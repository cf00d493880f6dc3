#pragma once

#include "base/Signal.h"
#include "server/Player.h"
#include "server/features/battle/rules/Fighter.h"

namespace vuro::server {

enum class Contest { Arena, CampWar };

// Who fights beside the role in a contest: until the player chooses, those who do so everywhere else.
struct Squad {
    int64_t pet = 0;
    std::array<int64_t, 4> generals{};
    int formation = 0;
    SAVED_FIELDS(pet, generals, formation)
};

struct SquadEvents {
    Signal<Player&, Contest> changed;
};

Squad squadOf(const Role& role, Contest contest);  // who has left it is replaced by who fights elsewhere

void takePosition(battle::Fighter& fighter, int formation, int position);       // with the place and the gains; from 1
void restrain(std::vector<battle::Fighter>& party, int formation, int others);  // what it does to another one

// The role first. Every fighter carries its object id.
std::vector<battle::Fighter> partyOf(const Player& player, Contest contest);

}  // namespace vuro::server
