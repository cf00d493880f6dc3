#pragma once

namespace vuro {

// Global draw orders of the world and the battle.
inline constexpr int KMZ_OBJECT_DEFZORDER = 1000000;  // objects on the ground, fighters
inline constexpr int VAL_OBJECT_DEFZORDER = KMZ_OBJECT_DEFZORDER;
inline constexpr int KMZ_OBJECTFRONT_ZORDER = 2000000;  // front map class, labels over a head
inline constexpr int KMZ_OBJECTBG_ZORDER = -400000;     // behind the body, above its shadow
inline constexpr int KMZ_SHADOW_DEFZORDER = -900000;    // ground marks; negated: clouds of sky maps
inline constexpr int KMZ_OBJECT_ZORDEROFFSET = 200000;  // shadow below an object at 0
inline constexpr int KMZ_SKYCLOUD_ZORDER = 3000000;     // clouds
inline constexpr int VAL_OBJECT_SKYZORDER = KMZ_SKYCLOUD_ZORDER;
inline constexpr int KMZ_SKY_ZORDER = 4000000;  // flying objects
inline constexpr int VAL_OBJECT_SKYOBJZORDER = KMZ_SKY_ZORDER;
inline constexpr int KMZ_MAP_ZORDER = -2000000;       // battle background
inline constexpr int KMZ_FIGHTBG_ZORDER = -1500000;   // effects behind the fighters
inline constexpr int KMZ_SPECIALUI_ZORDER = 5000000;  // effects, numbers and panels above fighters
inline constexpr int KMZ_POSZSCALEYDEFAULT = 5;       // order per pixel of y
inline constexpr int maxOrder = 1200000;              // above all fighters

}  // namespace vuro
