#pragma once

#include "model/rewards/RewardItem.h"
#include "ui/cells/ItemGrid.h"

// What the pages of the timed events share.
namespace vuro {

class ScrollView;

// A strip of the known items, each with its count even when that is 1, and with the plain tip.
void showCountedItems(Node& panel, RewardItems items);

// A tap opens the tip that tells where the item comes from; with `ownPageFirst` the item's own page, if it has one.
void useSourceTip(ItemGrid& cell, const RewardItem& item, bool ownPageFirst);
void markIfPermanent(ItemGrid& cell, const RewardItem& item);

// Darkens a list's row while it is pressed, and lets the list scroll. `tapped` may be empty.
void onRowTap(Widget& row, std::function<void()> tapped);

void showDescription(ScrollView& view, std::string_view markup);

}  // namespace vuro
