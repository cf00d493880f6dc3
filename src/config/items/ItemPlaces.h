#pragma once

#include <algorithm>
#include <cstdint>

#include "core/constants/Items.h"

// The places where items lie, as client and server both know them.
namespace vuro {

inline constexpr int maxBackNum = 210, maxStoreNum = 175, maxTempBackNum = 15, maxTaskNum = 100;
inline constexpr int kFirstBagCells = 100, kFirstStoreCells = 50;  // open to a new role
inline constexpr int perStoreNum = 25;                             // cells of a warehouse page

inline constexpr int64_t kBabyPetOid = 1;  // the `petoid` of what the baby companion wears

constexpr int storePages(int openCells) {
    return (std::clamp(openCells, 0, maxStoreNum) + perStoreNum - 1) / perStoreNum;
}

constexpr bool isWornByRole(int pos) {
    return pos == g_ITEM_POSITION_WILD || pos == g_ITEM_POSITION_SHIPIN || pos == g_ITEM_POSITION_CLOAK;
}
constexpr bool isWorn(int pos) { return isWornByRole(pos) || pos == g_ITEM_POSITION_PET_EQUIP; }

}  // namespace vuro
