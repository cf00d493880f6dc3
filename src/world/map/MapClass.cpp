#include "world/map/MapClass.h"

#include <algorithm>

#include "ui/notice/Tell.h"
#include "world/map/MapManager.h"

namespace vuro {

using MapManager::mapInfo;

int checkTaskMapType() {
    constexpr int kInstanceTypes[] = {
        3, 4, 6, 8, 9, 10, 13, 17, 18, 20, 21, 22, 23, 24, 25, 27, 30, 31, 32, 33, 34, 35, g_KAVREMOR_ZHI_LU_MAP_TYPE};
    if (!mapInfo) return -1;
    const int type = mapInfo->typeinfo.value_or(0);
    if (type < 2) return 0;
    const bool instance = mapInfo->fuBenType == 1 || std::ranges::count(kInstanceTypes, type) > 0;
    return kSpecialMapBit | (instance ? kInstanceMapBit : 0);
}

int checkTaskMapType(int mask) {
    const int bits = checkTaskMapType();
    if (mask < 0 || bits < 0) return bits;
    const bool matches = mask == 0 ? bits == 0 : (bits & mask) == mask;
    return matches ? mask : -1;
}

bool checkIsNormalMap() { return checkTaskMapType() <= 0; }

bool needsOrdinaryMap() {
    if (!checkIsNormalMap()) tell(kNotInInstance);
    return checkIsNormalMap();
}

bool checkIsHasMiniMap() { return mapInfo && (mapInfo->id == 2131 || mapInfo->id == 2132); }

}  // namespace vuro
