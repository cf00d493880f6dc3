#pragma once

#include <vector>

#include "config/combat/generals/StarGeneralConf.h"
#include "server/Attributes.h"
#include "server/features/Skills.h"

namespace vuro::server {

class Player;

// A star general in a role's service; he has the role's level.
struct General {
    int64_t oid = 0;
    const StarGeneralRow* row = nullptr;
    int level = 1;

    Attributes attributes() const;
    SkillLevels skills() const;
};

std::vector<General> generalsOf(const Role& role);          // all whose time hasn't run out
bool isGeneralOf(const Role& role, int64_t oid);            // also when his time has run out, or hasn't begun
std::vector<General> fightingGeneralsOf(const Role& role);  // those of them in the line-up, in its order

// For some days more, or with 0 for good. He takes an empty place in the line-up. False, and a notice, for an unknown
// one and for one who serves for good already.
bool grantGeneral(Player& player, int index, int days = 0);

// An NPC's service, until all serve: offers the next general who doesn't yet, for a week and for gold.
void hireGeneral(Player& player);
bool isServedByAllGenerals(const Role& role);

}  // namespace vuro::server
