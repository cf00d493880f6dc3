#pragma once

#include "server/features/battle/Fights.h"

// What the guild's fights have in common.
namespace vuro::server {

// An ordinary monster under another name and look, with so many times its life. The hardier, the harder it strikes.
battle::Fighter guildFoe(std::string_view name, int body, int level, double hardiness = 1);
int levelOf(const std::vector<Player*>& band);  // the highest: that of the foes it meets
void setLife(battle::Fighter& fighter, int64_t life, int64_t most);

// As startFight, with the player's own party unless another is given, and without his team, as only his own tries,
// wounds and gains count.
std::shared_ptr<battle::Fight> fightForGuild(Player& player, FightSetup setup,
                                             std::function<void(Player&, const FightOutcome&)> ended);
int64_t lifeLeftOfFoes(const FightOutcome& outcome);

// False, with a notice, in a fight or an instance.
bool isFreeToSetOut(Player& player);

}  // namespace vuro::server
