#include "features/battle/fight/CombatState.h"

#include "features/battle/fight/CombatEvents.h"

namespace vuro {

CombatState& combat() {
    static auto* const state = new CombatState;
    return *state;
}

CombatEvents& combatEvents() {
    static CombatEvents events;
    return events;
}

}  // namespace vuro
