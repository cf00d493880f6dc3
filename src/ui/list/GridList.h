#pragma once

#include "ui/list/TableViewWrap.h"

namespace vuro {

// A cell is one row of `cols` items, or in a horizontal list one column of `rows` items. It comes empty, and its maker
// is called for each of its places, also for those past the end of the data. The item at `position` belongs at
// (itemW × (position − 1), 0), or in a horizontal list at (0, −itemH × (position − 1)).
// `cellIndex` counts from 0; `itemIndex` and `position` count from 1.
using CellMaker = std::function<void(TableViewCell& cell, int cellIndex, int itemIndex, int position)>;
using CellMaker2 = std::function<void(TableViewCell& cell, int itemIndex, int position, int cellIndex)>;

// MIND THE INDEX. A grid gives the item's, from 1, and the point in the view; places past the end of the data report
// nothing. A list made with one row or one column gives the cell's, from 0, and the point (0, 0).
using SelectHandler = std::function<void(TableViewCell& cell, Vec2 point, int index)>;
using SelectHandler2 = std::function<void(int index, TableViewCell& cell, Vec2 point)>;

// A list that shows rows × cols items at (0, 0) of the parent, which owns it.
TableViewWrap* InitMTV(Node& parent, ListData data, int rows, int cols, float itemW, float itemH,
                       SelectHandler onSelect, CellMaker makeCell,
                       ScrollDirection direction = ScrollDirection::Vertical, std::function<void()> beforeReload = {});

// The same in the parent's size.
TableViewWrap* InitMTV2(Node& parent, ListData data, int rows, int cols, float itemW, float itemH,
                        SelectHandler2 onSelect, CellMaker2 makeCell,
                        ScrollDirection direction = ScrollDirection::Vertical, std::function<void()> beforeReload = {});

// Scrolls a vertical list so that the row of this item, counted from 1, is at the top, or as near as it gets.
void SetMTVContentOffsetByIndex(TableViewWrap* view, int index = 1);

}  // namespace vuro
