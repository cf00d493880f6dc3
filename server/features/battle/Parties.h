#pragma once

#include <deque>

#include "server/Goods.h"
#include "server/features/battle/rules/Fighter.h"

namespace vuro::server {

class Player;
class Server;
struct General;
struct Pet;

// Of `MonsterEntryConf`, at its own level unless one is given. Throws for an unknown id.
battle::Fighter monster(int monsterId, int level = 0);
// As a person, or another creature: without the monster's own words, true shape and pet.
void disguise(battle::Fighter& foe, std::string_view name, int body);
void strengthen(battle::Fighter& foe, int attackPercent, int lifePercent = 100);  // whole again
Goods spoilsOf(const std::vector<battle::Fighter>& monsters);
// What a fight that can be had without end pays: a tenth once so many of the day have been paid well.
Goods dwindled(Goods reward, int foughtToday, int wellPaid);

// The role, its pets (all but the fighting one on the bench) and the star generals of its line-up.
std::vector<battle::Fighter> partyOf(Server& server, const Role& role);
std::vector<battle::Fighter> partyOf(const Player& player);  // of a team's leader, also those who follow him
std::vector<Player*> bandOf(Player& player);                 // the players of that party, himself first
// The role with these alone.
std::vector<battle::Fighter> partyOf(Server& server, const Role& role, const Pet* pet,
                                     const std::vector<General>& generals);

// After a fight: the reward, if any, and the pets that the player has caught. Answers what he has got of the reward.
// `tells`: notices name it.
Goods awardSpoils(Player& player, const std::deque<battle::Fighter>& fighters, const Goods& prize, bool tells);
// The result window names the pets and generals that have fought.
void sendLineUp(const Player& player, const std::deque<battle::Fighter>& fighters);

}  // namespace vuro::server
