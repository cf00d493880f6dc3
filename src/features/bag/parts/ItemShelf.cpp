#include "features/bag/parts/ItemShelf.h"

#include "config/items/ItemsConf.h"
#include "core/constants/Player.h"
#include "ui/list/ReusingGrid.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr Size kPitch{86, 86};

bool isForAnotherClass(const ItemRecord& record) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    return row && row->type == g_ITEM_TYPE_ZHUANG_BEI && row->job != g_ITEM_TONG_YONG &&
           row->job != ObjectManager::myJobNoSex();
}

int indexOf(const ItemSlot& slot) { return slot.data().toInt(); }

}  // namespace

ItemShelf* ItemShelf::create(Node& panel, ItemSelection& selection, Setup setup) {
    ItemShelf* shelf = panel.add(make<ItemShelf>());
    shelf->setSize(panel.size());
    shelf->data_.resize(setup.cells);
    shelf->openCells_ = setup.cells;
    shelf->setup_ = std::move(setup);
    const auto makeSlot = [shelf, &selection] {
        const auto slot = make<ItemSlot>(selection);
        slot->onClick([shelf, &slot = *slot] { shelf->tapped(slot); });
        shelf->slots_.push_back(slot.get());
        return slot;
    };
    shelf->view_ = InitGrid(*shelf, shelf->setup_.cells, kPitch, makeSlot,
                            [shelf](ItemSlot& slot, int index) { shelf->fill(slot, index); });
    return shelf;
}

void ItemShelf::showByCell(const ItemTable& items, int skipped) {
    std::ranges::fill(data_, std::nullopt);
    for (const auto& [oid, record] : items) {
        if (const int cell = record.grid - skipped; cell >= 1 && cell <= setup_.cells) data_[cell - 1] = record;
    }
    refill();
}

void ItemShelf::showPacked(const ItemList& items) {
    data_.assign(items.begin(), items.end());
    data_.resize(setup_.cells);
    refill();
}

void ItemShelf::keepOffsetIn(std::optional<float>& offset) {
    view_->onScroll(nullptr);
    view_->setContentOffset({0, offset.value_or(view_->minOffset().y)});
    view_->onScroll([this, &offset] {
        offset = std::clamp(view_->getContentOffset().y, view_->minOffset().y, view_->maxOffset().y);
    });
}

void ItemShelf::fill(ItemSlot& slot, int index) const {
    const std::optional<ItemRecord>& record = data_[index];
    slot.data() = index;
    slot.setName(valueToString("cell", index + 1));
    slot.show(record ? &*record : nullptr, record && setup_.marksUnusable && isForAnotherClass(*record));
    slot.setLocked(!record && index >= openCells_);
}

void ItemShelf::refill() {
    for (ItemSlot* slot : slots_) {
        if (slot->isInside(*view_)) fill(*slot, indexOf(*slot));
    }
}

void ItemShelf::tapped(const ItemSlot& slot) const {
    if (slot.record()) {
        setup_.onItem(*slot.record());
    } else if (indexOf(slot) >= openCells_ && setup_.onLocked) {
        setup_.onLocked();
    }
}

}  // namespace vuro
