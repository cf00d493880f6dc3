#pragma once

#include "model/rewards/RewardItem.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {

// A touch opens the item's own page where it has one, else its tip. Anchor: centre.
Ref<ItemGrid> makeRewardCell(const RewardItem& item, float side);

// Puts the cell in place of all that the panel held, as large as the panel.
ItemGrid* showRewardCell(Node& panel, const RewardItem& item);

// Puts a line of cells, as high as the panel, in place of all that it held. One that is too long scrolls sideways.
enum class StripAlign { Left, Centre };
std::vector<ItemGrid*> showRewardStrip(Node& panel, const RewardItems& items, StripAlign align = StripAlign::Left);

void showItemTip(const RewardItem& item);  // the plain one, without buttons

}  // namespace vuro
