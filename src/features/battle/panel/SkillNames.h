#pragma once

#include <cstdint>

#include "base/Value.h"

// Pictures on the layer of skill names, which runs at the fight's rate.
namespace vuro::TCombatUI {

void ShowSkillName(int side, int64_t nameid);        // a banner that slides in from that side
void ShowAtkSkillName(int fighter, int64_t nameid);  // over its head
void AddPetFightIcons(const Value& message);         // two rows of fighter cards
void s2c_TDNextFightInfo(const Value& message);      // how a dungeon's last fight went

}  // namespace vuro::TCombatUI
