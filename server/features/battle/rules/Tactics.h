#pragma once

#include "server/features/battle/rules/Battle.h"

// How a fighter chooses when nobody tells it.
namespace vuro::server::battle {

bool canAimAt(const Fighter& caster, const Skill& skill, const Fighter& target);
std::vector<Fighter*> targetsFor(Battle& battle, const Fighter& caster, const Skill& skill);  // the likeliest first
Fighter* bestTarget(Battle& battle, const Fighter& caster, const Skill& skill);               // or none
Fighter* markedTarget(Battle& battle, const Fighter& caster, const Skill& skill);             // or none

bool canUseNow(const Battle& battle, const Fighter& fighter, const Skill& skill);
bool isWorthUsing(Battle& battle, const Fighter& fighter, const Skill& skill);
Command decide(Battle& battle, const Fighter& fighter);
int bestAttack(Battle& battle, const Fighter& fighter);  // a skill; 0: the normal attack

}  // namespace vuro::server::battle
