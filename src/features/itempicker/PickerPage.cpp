#include "features/itempicker/PickerPage.h"

#include "core/constants/Items.h"
#include "ui/list/ReusingGrid.h"
#include "ui/tips/PieceTip.h"

namespace vuro {
namespace {

constexpr int kColumns = 5, kFewestCells = 15;
constexpr Size kPitch{86, 86};

}  // namespace

PickerPage::PickerPage(std::string name, Vec2 tipCorner) : BasePage(std::move(name)), tipCorner_(tipCorner) {
    button("tiJiaoBtn", [this] { submit(); });
}

void PickerPage::AfterCreate() {
    selection_.select(0);
    items_.clear();
    const auto cells = [this] { return cells_; };
    const auto makeSlot = [this] {
        const auto slot = make<ItemSlot>(selection_);
        slot->onClick([this, &slot = *slot] {
            if (slot.record()) pick(*slot.record());
        });
        return slot;
    };
    view_ = InitGrid(get("listPanel"), cells, kPitch, makeSlot, [this](ItemSlot& slot, int index) {
        slot.setName(valueToString("cell", index + 1));
        slot.show(index < std::ssize(items_) ? &items_[index] : nullptr);
    });
    watch(BackpackData::events().changed, [this] { refill(); });
    refill();
}

void PickerPage::refill() {
    items_.clear();
    for (const auto& [oid, record] : BackpackData::getBackPackData()) {
        if (offers(record)) items_.push_back(record);
    }
    const int needed = (int(items_.size()) + kColumns - 1) / kColumns * kColumns;
    cells_ = std::max({needed, kFewestCells, neverShrinks_ ? cells_ : 0});
    view_->Update();
}

void PickerPage::selectOnlyOne() {
    if (items_.size() == 1) selection_.select(items_.front().oid);
}

void PickerPage::pick(const ItemRecord& record) {
    selection_.select(record.oid);
    PieceTip{.oid = record.oid, .itemType = record.type, .tipsType = g_ITEM_TIPS_SHELVES_TYPE, .place = tipCorner_}
        .show();
}

}  // namespace vuro
