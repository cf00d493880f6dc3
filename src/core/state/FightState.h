#pragma once

#include "engine/world/SceneFlags.h"

namespace vuro {

// What the layers below the battle need to know of it.
struct FightState {
    bool& inFight = sceneFlags.inFight;  // SceneManager::SetInFight sets it
    int mCombatIndex = 1;                // grows by one when a battle starts
};

inline FightState& fightState() {
    static FightState state;
    return state;
}

}  // namespace vuro
