#include "features/rewards/parts/RewardList.h"

#include <algorithm>

#include "core/constants/NodeTags.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/RewardCells.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

// The tags of a row's widgets.
enum RowPart : Node::Tag { kTitle = 9001, kNote, kItems, kCount, kButton, kButtonText, kStamp };

Widget& partOf(const Widget& unit, Node::Tag tag) { return *unit.find<Widget>(tag); }

}  // namespace

void RewardList::attach(Node& panel, Widget& pattern) {
    rows_.clear();
    view_ = InitGrid(panel, &rows_, *pattern.detach(), [this](Widget& unit, int index) { fill(unit, index); });
}

void RewardList::setRows(std::vector<RewardRow> rows) {
    rows_ = std::move(rows);
    if (view_) view_->Update();
}

void RewardList::scrollToRow(int index) const { SetMTVContentOffsetByIndex(view_, index + 1); }

void RewardList::scrollToClaimable() const {
    const auto first = std::ranges::find(rows_, ClaimState::Claimable, &RewardRow::state);
    scrollToRow(first == rows_.end() ? 0 : int(first - rows_.begin()));
}

void RewardList::fill(Widget& unit, int index) const {
    const RewardRow& row = rows_[index];
    unit.setTag(index + 1 + g_UIChild_AddTag);
    partOf(unit, kTitle).setText(row.title);
    partOf(unit, kNote).setText(row.note);
    partOf(unit, kCount).setText(row.count);
    partOf(unit, kButtonText).setText(row.buttonText);
    showRewardStrip(partOf(unit, kItems), row.items);
    showClaimButton(partOf(unit, kButton), &partOf(unit, kStamp), row.state, row.claim);
    if (row.finish) row.finish(unit);
}

}  // namespace vuro
