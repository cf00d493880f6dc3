/*
 * Holds the one state and the one set of events that the fight's code shares, each made on first
 * use, and stores the speed-up choice per role and server.
 */
#include "features/battle/fight/CombatState.h"

#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "features/battle/fight/CombatEvents.h"

namespace vuro {

namespace {

std::string speedUpKey() { return valueToString("fightSpeedUp_", MyInfo.charid, "_", MyInfo.serverid); }

}  // namespace

CombatState& combat() {
    static auto* const state = new CombatState;
    return *state;
}

CombatEvents& combatEvents() {
    static CombatEvents events;
    return events;
}

std::optional<bool> chosenSpeedUp() {
    const std::string stored = getUserString(speedUpKey());
    // No stored text means no choice yet, which callers must tell apart from a stored "0".
    return stored.empty() ? std::nullopt : std::optional(stored == "1");
}

void chooseSpeedUp(bool on) { setUserString(speedUpKey(), on ? "1" : "0"); }

}  // namespace vuro
