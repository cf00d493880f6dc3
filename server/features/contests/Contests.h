#pragma once

#include "server/Player.h"

// What the NPCs of the contests do.
namespace vuro::server {

inline constexpr int kInnerDemonNpc = 140074;

void enterCampWar(Player& player);
void enterTrial(Player& player);
void fightInnerDemon(Player& player);
void showSchoolChallenge(Player& player);
void fightSchoolChallenge(Player& player);
void showSchoolRanking(Player& player);
void huntDemon(Player& player);

}  // namespace vuro::server
