#pragma once

namespace vuro::TCombatUI {

// What stands on the fight's screen without a word is explained once, when it first is of use: one thing a round.
void explainNext();

}  // namespace vuro::TCombatUI
