#pragma once

#include "config/items/equipment/EquipLines.h"

namespace vuro {

struct WeaponChangeRow {
    int job = 0;                                     // job class
    std::array<int, EquipLines::kTiers> iteminfo{};  // its weapons
};

namespace weaponChangeConf {
const WeaponChangeRow* getInfo(int job);
}

}  // namespace vuro
