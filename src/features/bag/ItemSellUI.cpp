#include "features/bag/ItemSellUI.h"

#include "config/items/ItemsConf.h"
#include "features/bag/parts/Samples.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {

ItemSellUI::ItemSellUI() : Page("ItemSellUI") {
    button("btnReduce", [this] { SetSellCount(int64_t{sale_.sell} - 1); });
    button("btnAdd", [this] { SetSellCount(int64_t{sale_.sell} + 1); });
    button("btnMax", [this] { SetSellCount(sale_.maxCount); });
    button("btnSell", [this] { sell(); });
}

void ItemSellUI::InitData(int64_t oid) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(BackpackData::getItemIdByOid(oid));
    if (!row || !IsShow()) return;
    sale_ = {.id = oid, .price = row->offerPrice, .maxCount = BackpackData::getCountByItemOid(oid)};
    Widget& holder = get("PanelIcon");
    holder.removeChildren();
    ItemGrid* cell = holder.add(ItemGrid::createMS(row->iconType, row->quality, holder.size()));
    cell->setIcon(row->id);
    cell->setPosition(holder.size().center());
    setText("txtName", row->name);
    setText("txtPrice", sale_.price);
    setText("facts__txtCount", valueToString("当前拥有 ", sale_.maxCount, " 件"));
    SetSellCount(1);
}

void ItemSellUI::SetSellCount(int64_t count) {
    if (sale_.maxCount < 1) return;
    sale_.sell = int(std::clamp<int64_t>(count, 1, sale_.maxCount));
    setText("txtPage", valueToString(sale_.sell, "/", sale_.maxCount));
    setText("txtMoney", sale_.price * sale_.sell);
}

void ItemSellUI::sell() {
    if (sale_.sell > 0) ItemRequests::sell(sale_.id, sale_.sell);
    Close();
}

void ItemSellUI::showSample() {
    Samples::fillBag();
    Show();
    if (const ItemList items = BackpackData::sort(); !items.empty()) InitData(items.front().oid);
}

}  // namespace vuro
