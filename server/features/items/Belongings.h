#pragma once

#include <functional>
#include <map>

#include "config/items/ItemPlaces.h"
#include "config/items/ItemRecord.h"
#include "config/items/ItemsConf.h"
#include "server/Goods.h"

namespace vuro::server {

void savedFields(Fields& field, ItemRecord& item);

// Cells of one place, both ends included.
struct Shelf {
    int pos = 0, first = 1, last = 0;
    bool holds(const ItemRecord& item) const { return item.pos == pos && item.grid >= first && item.grid <= last; }
};

// All that a role owns. Its operations tell nobody, and one that fails may have done a part: `changeItems` runs them on
// a copy.
struct Belongings {
    std::map<int64_t, ItemRecord> items;  // by oid
    int bagCells = kFirstBagCells, storeCells = kFirstStoreCells;
    int64_t made = 0;  // items so far, for their oids
    SAVED_AS("items", items, bagCells, storeCells, made)

    Shelf bag() const { return {g_ITEM_POSITION_POCKET, 1, bagCells}; }
    static Shelf taskItems() { return {g_ITEM_POSITION_TASK, 1, maxTaskNum}; }
    std::optional<Shelf> storePage(int page) const;  // nothing unless it is open
    std::vector<ItemRecord> where(const std::function<bool(const ItemRecord&)>& test) const;

    ItemRecord make(const Role& owner, const ItemRow& row, int quality);  // one piece that lies nowhere yet

    // Onto stacks of its kind, and the rest into a free cell. Answers the oid that got the last of it, or 0 when some
    // is left: `item.count` then says how many.
    int64_t shelve(ItemRecord& item, const Shelf& shelf);
    int64_t receive(ItemRecord item);  // into the bag, or else the temporary one; answers the same
    bool move(int64_t oid, const Shelf& to);
    // In exchange for what the slot holds, which goes to the bag cell that becomes free.
    void wear(int64_t oid, int pos, int slot, std::optional<int64_t> petoid = {});
    void sort(const Shelf& shelf);

    void take(int64_t oid, int count);
    bool takeFromBag(int itemId, int count);  // bound stacks first
};

}  // namespace vuro::server
