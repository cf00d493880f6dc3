#pragma once

#include "config/items/ItemsConf.h"

namespace vuro {

// A gift pack whose reward the player chooses.
inline bool isChosenGift(const ItemRow& row) { return row.type == g_ITEM_TYPE_LI_BAO && row.subType == 1; }

}  // namespace vuro
