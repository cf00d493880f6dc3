#pragma once

#include <cstdint>
#include <optional>

#include "base/Value.h"
#include "config/items/ItemsConf.h"

// Treasure maps. The player digs a few steps away, unless the server names a place.
namespace vuro::TreasureMap {

bool isMap(const ItemRow& row);

void useItem(int64_t oid);                                     // digs, and uses the map up
void useItemById(int itemId, std::optional<int> taskId = {});  // the quick-use pop-up offers it first

void traceTask(const Value& site);             // {oid of the map, mapid, x, y}: walks to that cell and digs
void exchangeTreasureMap(const Value& offer);  // {count}: asks whether to give that many for a great map
void TreasureMapTrap(const Value& trap);       // {text?}: a trap has sprung, and ends the digging

}  // namespace vuro::TreasureMap
