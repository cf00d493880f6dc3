#include "features/bag/parts/ItemSlot.h"

#include "ui/cells/CellImages.h"
#include "ui/cells/ItemGrid.h"
#include "ui/tips/PieceTip.h"

namespace vuro {
namespace {

constexpr Size kSize{80, 80};
constexpr float kPressedScale = 0.95f;
constexpr Node::Tag kPieceTag = 1;

}  // namespace

ItemSlot::ItemSlot(ItemSelection& selection)
    : selection_(selection), empty_(addImage(*this, "godui/base/B_bgitem.png", kSize.center())) {
    setSize(kSize);
    setAnchor({0.5, 0.5});
    empty_->setSize(kSize);
    onTouch([](Widget& slot, TouchPhase phase) {
        if (phase != TouchPhase::Moved) slot.setScale(phase == TouchPhase::Began ? kPressedScale : 1);
    });
    hold(selection.changed.subscribe([this] { drawSelection(); }));
}

void ItemSlot::show(const ItemRecord* record, bool unusable) {
    if (record ? record_ == *record : !record_) return;
    record_ = record ? std::optional(*record) : std::nullopt;
    if (!cell_) {
        cell_ = add(ItemGrid::createMS(1, {}, kSize), 1);
        cell_->setPosition(kSize.center());
    }
    empty_->setVisible(!record);
    cell_->setVisible(record != nullptr);
    cell_->setTag(record ? record->oid : kNoTag);
    if (!record) return;
    cell_->setRecord(*record);
    cell_->setFlagMask(unusable);
    drawSelection();
}

void ItemSlot::setLocked(bool locked) {
    if (locked && !lock_) lock_ = addImage(*this, "godui/backpack/lock.png", kSize.center(), 0, "imgLock");
    if (lock_) lock_->setVisible(locked);
}

void ItemSlot::drawSelection() {
    if (record_) cell_->setSelectImg(record_->oid == selection_.selectItemOid());
}

void showItemTip(const ItemRecord& record, int tipsType, std::optional<float> x) {
    PieceTip{.oid = record.oid, .itemType = record.type, .tipsType = tipsType, .x = x}.show();
}

void showWornPiece(Node& holder, const ItemRecord* piece, ItemSelection& selection) {
    holder.removeChild(kPieceTag);
    holder.find("Image_35")->setVisible(!piece);
    if (!piece) return;
    ItemSlot* slot = holder.add(make<ItemSlot>(selection), 1, kPieceTag);
    slot->setName(std::to_string(piece->oid));
    slot->setPosition(holder.size().center());
    slot->show(piece);
    slot->onClick([&selection, piece = *piece] {
        selection.select(piece.oid);
        showItemTip(piece);
    });
}

}  // namespace vuro
