#pragma once

#include "server/Player.h"

// Small things to do for a reward, five of each a day.
namespace vuro::server {

inline constexpr int kLampKeeper = 200660, kRiddler = 200687, kDicePlayer = 200689, kMoraPlayer = 200690;

void playAgainst(Player& player, int npcId);  // one of the last three
void lightLamp(Player& player);
void goFishing(Player& player);
void carryLetter(Player& player);
void scatterPetals(Player& player);  // over everyone on the map

}  // namespace vuro::server
