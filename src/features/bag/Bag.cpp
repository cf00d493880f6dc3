#include "features/bag/Bag.h"

#include "config/items/ItemsConf.h"
#include "features/bag/BackpackUI.h"
#include "features/bag/SellTips.h"
#include "features/bag/StoreUI.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro::Bag {

void showByPetOid(int64_t oid) { BackpackUI::getInstance().showByPetOid(oid); }

void wieldPetEquip(const ItemRecord& record) { BackpackUI::getInstance().wieldPetEquip(record); }

void moveAcross(const ItemRecord& record) { StoreUI::getInstance().moveAcross(record); }

void offerSale(const ItemRecord& record) { SellTips::getInstance().show(record); }

void showGetItemTips(int itemId, int count) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
    if (!row) return tell(valueToString("物品配置错误，id：", itemId));
    if (UIManager::isShow("Chest")) return;  // it shows its own rewards
    tell(valueToString("获得 #blue", count, " </color>个 #green", row->name));
}

}  // namespace vuro::Bag
