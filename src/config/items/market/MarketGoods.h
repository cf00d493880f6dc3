#pragma once

#include <string_view>

#include "config/items/ItemsConf.h"
#include "config/items/equipment/EquipLines.h"

namespace vuro {

// What the market's tables have in common.
namespace MarketGoods {

enum Category { Equipment = 1, Pets, PetGoods, Mounts, Artifacts, Generals, Drugs, Materials, Formations, Rarities };

inline constexpr int kFirstTier = 3, kTreasureTier = 10, kJobs = 5;
inline constexpr int kFirstBook = 7000, kFirstGreaterBook = 7200, kFirstSuperBook = 7600;
inline constexpr int kFirstElementBook = 7401, kFirstGreaterElementBook = 7405, kElements = 4;

// In the order of their second types, from 1.
inline constexpr int kEquipSlots[] = {g_EQUIP_WEAPON, g_EQUIP_CLOTH,    g_EQUIP_CAP,
                                      g_EQUIP_BELT,   g_EQUIP_ARMGUARD, g_EQUIP_SHOE};

inline std::string_view itemName(int id) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(id);
    return item ? item->name : "";
}

}  // namespace MarketGoods

}  // namespace vuro
