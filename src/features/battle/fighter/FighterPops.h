#pragma once

#include "config/combat/SkillsConf.h"
#include "features/battle/fighter/ActionQueue.h"
#include "features/battle/records/DamageRecord.h"

// The numbers and words that rise over a fighter.
namespace vuro {

inline constexpr double kPopSeconds = 0.68;

// Both answer the seconds needed, 0 for a value of 0. `index` counts the numbers of its kind before it.
double ShowPower(ActionStep& step, const TFighter& fighter, int64_t value, DamageKey key = DamageKey::None,
                 int index = 0, const SkillRow* skill = nullptr);
double ShowSpPower(ActionStep& step, const TFighter& fighter, int64_t value, int index = 0);

void ShowStatusFont(const TFighter& fighter, std::string_view key);  // at once
void ShowStatusFont(ActionStep& step, const TFighter& fighter, std::string key);
void ShowSkillFont(ActionStep& step, const TFighter& fighter, int64_t skillId);

}  // namespace vuro
