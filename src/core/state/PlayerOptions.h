#pragma once

namespace vuro {

// What the player switched off in the settings window.
struct PlayerOptions {
    bool g_Config_close_lamp = false;    // the light mask of maps
    bool g_Config_close_effect = false;  // the particles of maps
    bool g_Config_close_pet = false;     // the pets of other players
};

inline PlayerOptions& playerOptions() {
    static PlayerOptions state;
    return state;
}

}  // namespace vuro
