#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "features/battle/records/FighterRecord.h"

// The banner at the top: round, time, prompt and formations. Nothing here does anything while no fight shows.
namespace vuro::TCombatUI {

void showRound(int round);
void SetSelTips(std::string_view text);
void showWaitFightTips(bool shown);
inline void HideWaitFightTips() { showWaitFightTips(false); }
void HideZhenTips();

void SetLeftBout(std::optional<int> count);
void CheckRound();  // shows the rounds left when they are few

void SetZhenFaInfo(const std::vector<Formation>& formations);
void DelZhenTipsInfo();

}  // namespace vuro::TCombatUI
