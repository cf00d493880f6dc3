#pragma once

#include <cstdint>
#include <optional>

// The experience that fills a level's bar; nothing for a level that the curve doesn't have.
namespace vuro::expConf {

inline constexpr int kPlayerCurve = 1, kPetCurve = 2, kBabyCurve = 3;

std::optional<int64_t> getMaxExp(int level, int curve);
inline std::optional<int64_t> getPlayerMaxExp(int level) { return getMaxExp(level, kPlayerCurve); }
inline int64_t barOf(int level) { return getPlayerMaxExp(level).value_or(0); }  // activities pay a share of it
inline std::optional<int64_t> getPetMaxExp(int level) { return getMaxExp(level, kPetCurve); }
inline std::optional<int64_t> getBabyMaxExp(int level) { return getMaxExp(level, kBabyCurve); }

}  // namespace vuro::expConf
