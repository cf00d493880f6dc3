#pragma once

#include "config/items/market/MarketTree.h"

namespace vuro {

// Both are made at the first call.
const MarketTree& ItemShiChangTypesConf();    // of the ordinary listing
const MarketTree& ItemShiChangGSTypesConf();  // of what is shown publicly before it is sold

}  // namespace vuro
