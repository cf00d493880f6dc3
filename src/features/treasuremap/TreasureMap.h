#pragma once

#include <cstdint>
#include <optional>

#include "config/items/ItemsConf.h"

// Treasure maps. None names a place: the player digs where he stands.
namespace vuro::TreasureMap {

bool isMap(const ItemRow& row);

void useItem(int64_t oid);                                     // digs, and uses the map up
void useItemById(int itemId, std::optional<int> taskId = {});  // the quick-use pop-up offers it first
void nextTreasureMap();                                        // offers the next one, if the bag has any

}  // namespace vuro::TreasureMap
