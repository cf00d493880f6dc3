#pragma once

// What kind of map the player stands on, by the play type that the server has named.
namespace vuro {

inline constexpr int kSpecialMapBit = 1, kInstanceMapBit = 2;

int checkTaskMapType();  // those bits; 0 on an ordinary map, -1 before the first
// The mask when all its bits are set, else -1. Mask 0 asks for an ordinary map; a negative one is no mask.
int checkTaskMapType(int mask);
bool checkIsNormalMap();

// For what can't be done in an instance: false, and told so, while he is in one.
inline constexpr char kNotInInstance[] = "副本里不能使用此功能，请先离开副本";
bool needsOrdinaryMap();

bool checkIsHasMiniMap();

}  // namespace vuro
