#pragma once

#include "base/Value.h"

namespace vuro {

// What the player chose in the settings window. It belongs to the device, not to a role.
struct SetUpInfo {
    bool music = true, sound = true;
    int musicVolume = 100, soundVolume = 100;
    bool worldAutoPlay = false, teamAutoPlay = false, factionAutoPlay = false;  // of voice messages
    bool othersMounts = true, othersPets = true, mapLights = true, mapEffects = true;

    bool operator==(const SetUpInfo&) const = default;
};

const SetUpInfo& setUpInfo();

// Loads and applies what is stored. Until the first call the game is silent.
void initSetUpInfo();
void applySetUpInfo(const SetUpInfo& chosen);
void saveSetUpInfo();

void setFirstShow(const Value& value);  // from the server's client configuration
const Value& firstShow();

}  // namespace vuro
