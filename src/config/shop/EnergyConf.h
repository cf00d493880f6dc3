#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>
#include <iterator>

#include "core/constants/Player.h"

// How energy comes: by itself up to a full bar, and above it for gold.
namespace vuro::EnergyConf {

inline constexpr int secondsAPoint = 360;
constexpr int fullAt(int level) { return g_MAX_VITALITY + std::clamp(level, 1, INT_MAX - g_MAX_VITALITY) - 1; }

inline constexpr int maxEnergy = 120;     // one purchase brings this much
inline constexpr int maxBuyEnergy = 999;  // none may lead above this

// Gold, by the purchase of the day.
inline constexpr int data[] = {50, 50, 100, 100, 100, 100, 200, 200, 200, 200, 200, 400, 400, 400, 400, 400};

// Purchases count from 1; one without a row costs as much as the last.
constexpr int getNeedGoldByCount(int64_t count) {
    const bool listed = count >= 1 && count <= std::ssize(data);
    return data[(listed ? count : std::ssize(data)) - 1];
}

}  // namespace vuro::EnergyConf
