#pragma once

#include <string>

#include "base/Value.h"

namespace vuro {

class Node;

// The picture of a goods record of the shop's list.
std::string pictureOfGoods(const Value& record);

// Puts a text of the VIP tables in place of all that the panel held.
void showVipText(Node& panel, const std::string& markup);

}  // namespace vuro
