#pragma once

#include <optional>

namespace vuro {

// From the server's client-configuration message.
struct ClientConfig {
    std::optional<int> g_PLAYER_MAX_LEVEL;
    int g_SpeedUpDelay = 0;  // seconds; 0 until the server names one
};

inline ClientConfig& clientConfig() {
    static ClientConfig state;
    return state;
}

}  // namespace vuro
