#pragma once

#include <optional>
#include <string_view>

#include "features/battle/fight/CombatEvents.h"

namespace vuro {

class TFighter;
struct SkillRow;

// Touches on the field: a tap picks a fighter, a long press asks about it. Fighters are named by server index.
namespace TCombat {

void listenToTouches();  // on the scene that was just built

void chooseTouched(int index);  // from the overlap menu: picks or asks, as the touch that opened it would have
void SelectFighter(int index);
void ShowFightTips(int index);
void DelTipsInfo();
bool CheckTouchActor(int index);
FighterTipInfo tipInfoOf(const TFighter& fighter);

// The team's orders and the activation mark.
void SetCommand(int index, std::string_view text);  // empty takes it away
void DelAllCommand();
void SetJiHuo(std::optional<int> index);
void DelAllJiHuo();

bool isSpellCanUse(std::optional<int> level, const SkillRow& skill, int64_t sp);

}  // namespace TCombat

}  // namespace vuro
