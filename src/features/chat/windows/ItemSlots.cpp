/*
 * Fills a panel with a grid of item slots and reports taps through onPick. One lambda makes bare
 * holders, and the other puts an item or the empty image into a holder for a given index. Both
 * copy what they use, since the grid may call them after this function has returned.
 */
#include "features/chat/windows/ItemSlots.h"

#include "engine/widget/ImageView.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr size_t kColumns = 5, kFewestRows = 3;
constexpr float kGap = 6, kPressedScale = 0.92f;

}  // namespace

TableViewWrap* fillItemSlots(Node& panel, std::vector<ItemRecord> items, Size slot, std::string emptyImage,
                             std::function<void(const ItemRecord&)> onPick,
                             std::function<bool(const ItemRecord&)> isSelected) {
    // Rounds up to full rows of five, with three rows at least: 16 items give 4 rows and 20 slots,
    // none give 15 slots.
    const size_t slots = std::max(kFewestRows, (items.size() + kColumns - 1) / kColumns) * kColumns;
    const Size size(slot.width - kGap, slot.height - kGap);
    const auto makeSlot = [=] {
        const auto holder = make<ImageView>("skin/cell.png");
        holder->setSize(size);
        return holder;
    };
    return InitGrid(panel, slots, slot, makeSlot, [=](ImageView& holder, int index) {
        // A holder may come back for another index, so its former content goes first.
        holder.removeChildren();
        if (index >= std::ssize(items)) {
            ImageView* empty = holder.add(make<ImageView>(emptyImage));
            empty->setSize(size);
            return empty->setPosition(size.center());
        }
        const ItemRecord& item = items[index];
        ItemGrid* cell = holder.add(ItemGrid::createMS(1, {}, size), 0, valueToString("item", item.id));
        cell->setPosition(size.center());
        cell->setRecord(item);
        cell->setSelectImg(isSelected && isSelected(item));
        cell->onTouch([](Widget& self, TouchPhase) { self.setScale(self.isPressed() ? kPressedScale : 1); });
        cell->onClick([onPick, item] { onPick(item); });
    });
}

}  // namespace vuro
