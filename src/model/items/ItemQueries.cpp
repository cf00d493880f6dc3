/*
 * Answers questions about the items in the bag, on the body and in other places, without changing
 * any of them. List queries pass a test to byCell, which copies the matching records and sorts the
 * copies by cell; lookups of a single record return a pointer to the table's own record, or null.
 * Tests on configuration go through whoseRow, so that items without a row fail them. Searches by
 * item id walk the places in order and let chooseStack pick between bound and tradable stacks.
 */
#include <algorithm>
#include <functional>

#include "config/items/ItemsConf.h"
#include "core/func/Numbers.h"
#include "core/func/Times.h"
#include "model/items/BackpackData.h"

namespace vuro::BackpackData {
namespace {

using RecordTest = std::function<bool(const ItemRecord&)>;

// The test is run to the end before this returns, so callers may let it capture their parameters
// by reference.
ItemList byCell(const ItemTable& table, const RecordTest& wanted) {
    ItemList list;
    for (const auto& [oid, record] : table) {
        if (wanted(record)) list.push_back(record);
    }
    std::ranges::sort(list, {}, [](const ItemRecord& record) { return std::pair(record.grid, record.id); });
    return list;
}

bool any(const ItemRecord&) { return true; }

// An item without a row passes no such test.
RecordTest whoseRow(std::function<bool(const ItemRow&)> test) {
    return [test = std::move(test)](const ItemRecord& record) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
        return row && test(*row);
    };
}

bool isWeapon(const ItemRow& row) { return row.type == g_ITEM_TYPE_ZHUANG_BEI && row.subType == g_ITEM_SUBTYPE_WU_QI; }

// First in the order of the table, not by cell.
const ItemRecord* firstOf(const ItemTable& table, const RecordTest& wanted) {
    const auto found = std::ranges::find_if(table, [&](const auto& entry) { return wanted(entry.second); });
    return found == table.end() ? nullptr : &found->second;
}

// Any bind value other than g_NO_BIND_ITEM counts as bound. The mode gives the preferred kind, and
// the other kind is tried only when the mode isn't one of the two Only modes: with BoundFirst and
// nothing but a tradable stack, that stack is returned.
const ItemRecord* chooseStack(const ItemTable& table, int itemId, Stack mode) {
    const auto stack = [&](bool tradable) {
        return firstOf(table, [&](const ItemRecord& record) {
            return record.id == itemId && (record.bind == g_NO_BIND_ITEM) == tradable;
        });
    };
    const bool tradableFirst = mode == Stack::TradableFirst || mode == Stack::OnlyTradable;
    const ItemRecord* preferred = stack(tradableFirst);
    return preferred || mode == Stack::OnlyTradable || mode == Stack::OnlyBound ? preferred : stack(!tradableFirst);
}

// An oid found in several places yields the record of the earliest place in kOwnPlaces.
const ItemRecord* inOwnPlaces(int64_t oid) {
    for (int pos : kOwnPlaces) {
        if (const ItemRecord* record = checkItemByOidPos(oid, pos)) return record;
    }
    return nullptr;
}

}  // namespace

// qbType takes everything, even an item without a row. The other categories are read from bits of
// backType, with category 1 at position 0.
bool isInCategory(const ItemRecord& record, Category category) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    return category == qbType || (row && Func::getBitByInt(row->backType, category - 1) == 1);
}

// Each record takes one cell, whatever its count. The result stops at 0 when the bag holds more
// records than open cells.
int getBackEmptyGridNum() { return std::max(openBackNum() - int(getBackPackData().size()), 0); }

bool checkBackIsFull() { return getBackEmptyGridNum() > 0; }

int getItemIdByOid(int64_t oid) {
    const ItemRecord* record = inOwnPlaces(oid);
    return record ? record->id : 0;
}

// Counts this one stack, not others of the same item; 0 when the oid is in none of the own places.
int getCountByItemOid(int64_t oid) {
    const ItemRecord* record = inOwnPlaces(oid);
    return record ? record->count : 0;
}

const ItemRecord* checkItemByOidPos(int64_t oid, int pos) {
    const ItemTable& table = getItemDataByPos(pos);
    const auto found = table.find(oid);
    return found == table.end() ? nullptr : &found->second;
}

bool checkIsRoleEquipByOid(int64_t oid) { return getEquipData().contains(oid); }

int64_t getCountByItemId(int itemId, std::optional<int> bind, int pos) {
    int64_t count = 0;
    for (const auto& [oid, record] : getItemDataByPos(pos)) {
        // Without a bind, the record is compared with its own value, so bound and tradable stacks
        // are both added up.
        if (record.id == itemId && record.bind == bind.value_or(record.bind)) count += record.count;
    }
    return count;
}

int64_t getItemOidByIdPos(int itemId, int pos) { return getItemOidByItemId(itemId, {&pos, 1}, Stack::BoundFirst); }

int64_t getItemOidById(int itemId) { return getItemOidByItemId(itemId, kOwnPlaces, Stack::BoundFirst); }

// The order of places outranks the mode: with BoundFirst, a tradable stack in the first place wins
// over a bound one in the second. Returns 0 when no place has a suitable stack.
int64_t getItemOidByItemId(int itemId, std::span<const int> places, Stack mode) {
    for (int pos : places) {
        if (const ItemRecord* stack = chooseStack(getItemDataByPos(pos), itemId, mode)) return stack->oid;
    }
    return 0;
}

ItemList GetDataByItemIds(std::span<const int> itemIds) {
    // Goes through the bag rather than the ids, so an id given twice doesn't repeat its records.
    return byCell(getBackPackData(), [&](const ItemRecord& record) { return std::ranges::count(itemIds, record.id); });
}

// Compares the type in the record itself, so an item without a row can be listed, unlike in sort
// with a type.
ItemList getItemListByItemType(int type, std::optional<int> bind, int pos) {
    return byCell(getItemDataByPos(pos), [&](const ItemRecord& record) {
        return record.type == type && record.bind == bind.value_or(record.bind);
    });
}

ItemList getItemListByFight(std::optional<int> fightType) {
    return byCell(getBackPackData(), whoseRow([&](const ItemRow& row) { return row.usableInFight(fightType); }));
}

ItemList getItemListByCategory(Category category) {
    return byCell(getBackPackData(), [&](const ItemRecord& record) { return isInCategory(record, category); });
}

// Leaves the bag as it is and returns a sorted copy. Without a type, items that have no row are
// included too.
ItemList sort(std::optional<int> type) {
    return byCell(getBackPackData(), type ? whoseRow([&](const ItemRow& row) { return row.type == *type; }) : any);
}

ItemList getConsignmentItemList() {
    ItemList list = byCell(getBackPackData(), whoseRow([](const ItemRow& row) { return row.sell == 1; }));
    // The time is read once, so all records are held against the same moment. A record whose ft
    // equals it stays in the list; one whose ft lies later is removed.
    std::erase_if(list, [now = Func::getCurServerTime()](const ItemRecord& record) {
        return record.bind != g_NO_BIND_ITEM || record.ft > now;
    });
    return list;
}

ItemList getSHSellItemList() {
    return byCell(getBackPackData(), whoseRow([](const ItemRow& row) { return row.recovery == 1; }));
}

ItemList getBackpackWeapon() { return byCell(getBackPackData(), whoseRow(isWeapon)); }

// The two parts are sorted separately and joined, so worn items precede the bag whatever their
// cells.
ItemList getFacePanelItemList() {
    ItemList list = byCell(getEquipData(), any);
    std::ranges::copy(sort(), std::back_inserter(list));
    return list;
}

ItemList getCloakOnBody() {
    return byCell(getEquipData(), [](const ItemRecord& record) { return record.pos == g_ITEM_POSITION_CLOAK; });
}

const ItemRecord* getRoleWeapon() { return firstOf(getEquipData(), whoseRow(isWeapon)); }

}  // namespace vuro::BackpackData
