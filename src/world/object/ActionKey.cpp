/*
 * Translates an action key into a clip name; a key that carries a name returns it unchanged,
 * whatever its number.
 */
#include "world/object/ActionKey.h"

#include <string_view>

namespace vuro {

std::string ActionKey::clipName() const {
    // Indexed by id - EAction_IDLE, so the order must match the constants up to EAction_MOUNTRUN.
    constexpr std::string_view kNames[] = {"idle",  "combatidle",      "run",           "attack",
                                           "parry", "underattack",     "dead",          "rush",
                                           "magic", "ride_horse_idle", "ride_horse_run"};
    constexpr int kNumberedActions = 40;
    if (isNamed()) return name;
    if (id >= EAction_IDLE && id <= EAction_MOUNTRUN) return std::string(kNames[id - EAction_IDLE]);
    // EAction_action1 + 4 gives "action5", and + 39 gives "action40", the last one.
    const bool numbered = id >= EAction_action1 && id < EAction_action1 + kNumberedActions;
    return numbered ? "action" + std::to_string(id - EAction_action1 + 1) : "";
}

}  // namespace vuro
