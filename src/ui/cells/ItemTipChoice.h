#pragma once

#include "base/Geometry.h"

namespace vuro {

class ItemGrid;

// Opens the tip that a touch on this cell calls for; which one depends on the window that is shown.
void openItemTip(const ItemGrid& cell, Vec2 windowPoint);

}  // namespace vuro
