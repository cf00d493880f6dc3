#pragma once

#include <string>

#include "config/items/ItemsConf.h"

namespace vuro {

bool isOfUse(const ItemRow& item);         // for more than the little that it sells for
bool isHoardMap(int itemId);               // a treasure map that leads to its site
std::string whatFor(const ItemRow& item);  // its description, or for how much it can only be sold

}  // namespace vuro
