#pragma once

#include "config/items/ItemsConf.h"

namespace vuro {

// Good for nothing but its price.
inline bool isValuable(const ItemRow& row) { return row.id >= 4004 && row.id <= 4007; }

}  // namespace vuro
