/*
 * Gives the weapon item ids of a job class, one for each tier, from a table made at compile time.
 */
#pragma once

#include "config/items/equipment/EquipLines.h"

namespace vuro {

struct WeaponChangeRow {
    int job = 0;                                     // job class
    std::array<int, EquipLines::kTiers> iteminfo{};  // its weapons
};

namespace weaponChangeConf {

inline constexpr auto kRows = Table::make<EquipLines::kJobClasses>([](int i) {
    // Tiers count from 0, so iteminfo[t] is the weapon of tier t.
    const auto weaponOfTier = [&](int tier) { return EquipKind{i + 1, g_EQUIP_WEAPON, tier}.itemId(); };
    return WeaponChangeRow{i + 1, Table::make<EquipLines::kTiers>(weaponOfTier)};
});

constexpr const WeaponChangeRow* getInfo(int job) { return Table::numbered(kRows, job); }

}  // namespace weaponChangeConf

}  // namespace vuro
