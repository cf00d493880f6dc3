#pragma once

#include "config/items/ItemRecord.h"

// Items and pets of other players, as the server describes them for a chat link or a ranking.
namespace vuro::ShownObjects {

void s2cObjectTips(const Value& detail);  // opens the tip of its kind
const ItemRecord* getChatShowItemDetail(int64_t oid);
void Reset();

}  // namespace vuro::ShownObjects
