#pragma once

#include "config/items/ItemRecord.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/TableViewWrap.h"

namespace vuro {

// Items to pick from, five to a row and at least three rows. A cell is named "item" and its item's id.
TableViewWrap* fillItemSlots(Node& panel, std::vector<ItemRecord> items, Size slot, std::string emptyImage,
                             std::function<void(const ItemRecord&)> onPick,
                             std::function<bool(const ItemRecord&)> isSelected = {});

}  // namespace vuro
