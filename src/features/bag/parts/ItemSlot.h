#pragma once

#include "config/items/ItemRecord.h"
#include "engine/widget/Widget.h"

namespace vuro {

class ItemGrid;

// The one item of a window that wears the selection frame.
class ItemSelection {
public:
    int64_t selectItemOid() const { return oid_; }  // 0: none
    void select(int64_t oid) { oid_ = oid, changed(); }

    Signal<> changed;

private:
    int64_t oid_ = 0;
};

// A place for one item, which gives way a little while it is pressed. Its item cell is tagged with the item's oid.
class ItemSlot final : public Widget {
public:
    explicit ItemSlot(ItemSelection& selection);

    // Leaves the cell alone when the record is the one that it shows.
    void show(const ItemRecord* record, bool unusable = false);
    void setLocked(bool locked);

    const std::optional<ItemRecord>& record() const { return record_; }

private:
    void drawSelection();

    ItemSelection& selection_;
    std::optional<ItemRecord> record_;
    Node* empty_;
    Node* lock_ = nullptr;
    ItemGrid* cell_ = nullptr;
};

// The tip that fits the item. Without an x it stands in the middle of the screen.
void showItemTip(const ItemRecord& record, int tipsType = 0, std::optional<float> x = {});

// A holder has the placeholder "Image_35", which shows while there is no piece. A tap on the piece opens its tip.
void showWornPiece(Node& holder, const ItemRecord* piece, ItemSelection& selection);

}  // namespace vuro
