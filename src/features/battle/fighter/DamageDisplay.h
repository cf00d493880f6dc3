#pragma once

#include "config/combat/SkillsConf.h"
#include "features/battle/fighter/ActionQueue.h"
#include "features/battle/fighter/RecordLedger.h"
#include "features/battle/records/BattleMessages.h"

// From a fighter's records to what is seen. Hand records over in the server's order and as soon as they are read; the
// step may be played any time later.
namespace vuro {

struct DamageCause {
    const SkillRow* skill = nullptr;
    double hurtDelay = 0;              // the hit effect's time after its hit
    const TFighter* source = nullptr;  // of a status's flying effect
};

// Both answer the seconds that the step needs; the first at least 0.68.
double ShowDmg(ActionStep& step, TFighter& fighter, const DamageList& records, const DamageCause& cause = {});
double ShowDmg(ActionStep& step, TFighter& fighter, const Bookings& records, const DamageCause& cause = {});
double ShowOneDmg(ActionStep& step, TFighter& fighter, const Bookings& records, const DamageCause& cause = {});

// Queues on the attacker what its action costs: bars and numbers.
void ShowCosts(TFighter& attacker, std::optional<int64_t> spCost, std::optional<int64_t> hpCost);
void SetWSValue(ActionStep& step, const TFighter& fighter, GaugeChange change);  // of the peerless energy, in its turn
void ShowStatusEffectId(ActionStep& step, const TFighter& fighter, const DamageList& records);

}  // namespace vuro
