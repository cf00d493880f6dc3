#pragma once

#include <string_view>

namespace vuro {

// A level from which something is open, and what refuses whoever is below it.
struct LevelGate {
    int level;
    std::string_view notice;
};

inline constexpr LevelGate kLoudspeakerGate{40, "40级后才可以使用喇叭功能"};
inline constexpr LevelGate kStarsGate{60, "60级后才可以使用装备强化星级功能"};

}  // namespace vuro
