#pragma once

#include "base/Geometry.h"
#include "base/Value.h"

namespace vuro {

class ItemGrid;

// Opens the tip that a touch on this cell calls for; which one depends on the window that is shown.
void openItemTip(const ItemGrid& cell, Vec2 windowPoint);

namespace baseFunc {

// Opens the info page of the pet, star general, mount or wing that an item stands for. False for other items.
bool showSpecialItemTips(const Value& itemId);

}  // namespace baseFunc

}  // namespace vuro
