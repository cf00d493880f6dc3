#pragma once

namespace vuro {

// What the layers below the battle need to know of it.
struct FightState {
    bool inFight = false;
    int mCombatIndex = 1;  // grows by one when a battle starts
};

inline FightState& fightState() {
    static FightState state;
    return state;
}

}  // namespace vuro
