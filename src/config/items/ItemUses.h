#pragma once

#include "config/items/ItemsConf.h"

namespace vuro {

bool isOfUse(const ItemRow& item);              // for more than the little that it sells for
bool isMelted(const ItemRow& item);             // the smith turns it into star stones
std::string_view whatFor(const ItemRow& item);  // its description, or what else becomes of it

}  // namespace vuro
