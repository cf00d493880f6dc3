#pragma once

#include "config/items/ItemRecord.h"

// What other features ask of the bag's windows. The items themselves are in model/items.
namespace vuro::Bag {

void showByPetOid(int64_t oid);                // the bag with that pet; the own oid means the baby companion
void wieldPetEquip(const ItemRecord& record);  // on whom the bag shows
void moveAcross(const ItemRecord& record);     // between the bag and the warehouse page on screen
void offerSale(const ItemRecord& record);

void showGetItemTips(int itemId, int count);

}  // namespace vuro::Bag
