#include "features/bag/SellTips.h"

#include "config/items/ItemsConf.h"
#include "features/numberpad/NumberPad.h"
#include "model/items/EquipLists.h"
#include "model/items/ItemRequests.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {
namespace {

constexpr Vec2 kPadOffset{-90, 175};

}  // namespace

SellTips::SellTips() : Page("SellTips") {
    button("lessBtn", [this] { setCntLabel(int64_t{sellCnt_} - 1); });
    button("addBtn", [this] { setCntLabel(int64_t{sellCnt_} + 1); });
    button("cntBg", [this] {
        if (data_) NumberPad::edit(kPadOffset, 1, data_->count, [this](int count) { setCntLabel(count); });
    });
    button("sellBtn", [this] { sell(); });
}

void SellTips::show(const ItemRecord& record) {
    Close();
    if (ItemsConf::getItemsDataByItemId(record.id) && record.count > 0) data_ = record;
    Show();
}

void SellTips::AfterCreate() {
    if (!data_) return;
    const ItemRow& row = *ItemsConf::getItemsDataByItemId(data_->id);
    Widget& holder = get("itemPanel");
    ItemGrid* cell = holder.add(Func::createItemGridByItemid(row.id));
    cell->setSize(holder.size());
    cell->setPosition(holder.size().center());
    if (row.isEquipment()) cell->setBox(data_->quality);

    priceNum_ = row.recoveryPrice;
    setText("nameLabel", BackpackData::titleOf(*data_));
    setText("typeLabel", valueToString("类型：", row.typeDesc));
    setText("levelLabel", valueToString("等级：", row.level, "级"));
    setText("priceImgLabel", priceNum_);
    setCntLabel(data_->count);
}

void SellTips::setCntLabel(int64_t count) {
    if (!data_) return;
    sellCnt_ = int(std::clamp<int64_t>(count, 1, data_->count));
    setText("cntLabel", sellCnt_);
    setText("totalImgLabel", priceNum_ * sellCnt_);
}

void SellTips::sell() {
    if (!data_) return;
    ItemRequests::sell(data_->oid, sellCnt_);
    Close();
}

}  // namespace vuro
