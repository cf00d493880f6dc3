#pragma once

#include <map>
#include <span>
#include <string_view>

#include "config/items/EquipConf.h"

namespace vuro {

// A wearer has five badges, one for each quality; his star equipment may rise one quality above his badge.
struct BadgeRow {
    int badgeId = 0;
    int petId = 0;  // the wearer; a role's is its body id
    int quality = 0;
    int nextBadgeId = 0;  // 0 after the last
    std::string_view name, desc;
    int icon = 0;
    SmallList<EquipProperty, 4> propertys;  // all that it gives, not what it adds to the one before
    MaterialNeed needCount;
};

namespace BadgeConf {

std::span<const BadgeRow> data();
const BadgeRow* getBadgeInfo(int badgeId);
const BadgeRow* getBadgeInfoByIdQuality(int petId, int quality);
std::map<int, int> getBadgePropertys(int badgeId);  // by property key

}  // namespace BadgeConf

}  // namespace vuro
