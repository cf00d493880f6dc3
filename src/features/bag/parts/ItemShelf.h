#pragma once

#include "features/bag/parts/ItemSlot.h"
#include "model/items/BackpackData.h"

namespace vuro {

class TableViewWrap;

// A grid of five columns that fills its panel. Slots exist only for the rows in view; they are named "cell1", "cell2" …
class ItemShelf final : public Node {
public:
    struct Setup {
        int cells = 0;
        std::function<void(const ItemRecord&)> onItem;
        std::function<void()> onLocked;
        bool marksUnusable = false;  // gear of another class
    };

    static ItemShelf* create(Node& panel, ItemSelection& selection, Setup setup);

    // Each in the cell that its `grid` names, less `skipped`; what has no cell here is left out.
    void showByCell(const ItemTable& items, int skipped = 0);
    void showPacked(const ItemList& items);
    void setOpenCells(int count) { openCells_ = count; }  // from the next showing on

    // Goes to that offset, or to the top without one, and keeps it current from now on.
    void keepOffsetIn(std::optional<float>& offset);

private:
    void fill(ItemSlot& slot, int index) const;
    void refill();
    void tapped(const ItemSlot& slot) const;

    Setup setup_;
    std::vector<std::optional<ItemRecord>> data_;
    int openCells_ = 0;
    TableViewWrap* view_ = nullptr;
    std::vector<ItemSlot*> slots_;
};

}  // namespace vuro
