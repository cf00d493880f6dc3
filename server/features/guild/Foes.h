#pragma once

#include "server/features/battle/Fights.h"

// What the guild's fights have in common.
namespace vuro::server {

// An ordinary monster under another name and look, with so many times its life. The hardier, the harder it strikes.
battle::Fighter guildFoe(std::string_view name, int body, int level, double hardiness = 1);
void setLife(battle::Fighter& fighter, int64_t life, int64_t most);

// As startFight, without his team, as only the player's own tries, wounds and gains count. `ended` is not called for
// one who has left.
bool fightForGuild(Player& player, FightSetup setup, std::function<void(Player&, const FightOutcome&)> ended);
int64_t lifeLeftOfFoes(const FightOutcome& outcome);

// False, with a notice, in a fight or an instance.
bool isFreeToSetOut(Player& player);

}  // namespace vuro::server
