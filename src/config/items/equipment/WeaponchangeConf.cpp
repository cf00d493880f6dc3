/*
 * Lists each job class's weapon ids by tier, in job order, so that a row can be reached by job
 * number.
 */
#include "config/items/equipment/WeaponchangeConf.h"

namespace vuro {
namespace {

constexpr auto kRows = Table::make<EquipLines::kJobClasses>([](int i) {
    const auto weaponOfTier = [&](int tier) { return EquipKind{i + 1, g_EQUIP_WEAPON, tier}.itemId(); };
    return WeaponChangeRow{i + 1, Table::make<EquipLines::kTiers>(weaponOfTier)};
});

}  // namespace

const WeaponChangeRow* weaponChangeConf::getInfo(int job) { return Table::numbered(kRows, job); }

}  // namespace vuro
