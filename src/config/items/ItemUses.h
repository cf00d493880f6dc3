#pragma once

#include "config/items/ItemsConf.h"

namespace vuro {

bool isOfUse(const ItemRow& item);              // for more than the little that it sells for
std::string_view whatFor(const ItemRow& item);  // its description, or that it can only be sold

}  // namespace vuro
