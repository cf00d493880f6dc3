#pragma once

#include "engine/widget/Widget.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

class TableViewWrap;

struct RewardRow {
    std::string title, note;  // on the left
    RewardItems items;
    std::string count;  // above the button, such as "3/5"
    ClaimState state = ClaimState::NotReached;
    std::string buttonText = "领 取";
    std::function<void()> claim;
    std::function<void(Widget& row)> finish;  // sets what only this page's rows have; rows are reused
};

// A page's list of rewards. Its rows are clones of the layout "rewards/RewardRow", whose widgets the page may name.
class RewardList {
public:
    void attach(Node& panel, Widget& pattern);  // in AfterCreate; takes the pattern out of the tree
    void setRows(std::vector<RewardRow> rows);  // the rows in view stay

    void scrollToRow(int index) const;  // counted from 0
    void scrollToClaimable() const;     // to the top when there is none

private:
    void fill(Widget& unit, int index) const;

    std::vector<RewardRow> rows_;
    Weak<TableViewWrap> view_;
};

}  // namespace vuro
