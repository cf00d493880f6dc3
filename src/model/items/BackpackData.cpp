/*
 * Stores the player's items in one table per place and tells listeners about changes at two
 * speeds. Server messages enter through the update functions, which check them, move an item out
 * of its old place and raise itemChanged at once. The same changes mark the place, and a timer
 * later raises placeChanged for the marked places together, followed by a single changed. Places
 * being sorted hold their mark back until sorting ends.
 */
#include "model/items/BackpackData.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "core/KMTimer.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"

namespace vuro::BackpackData {
namespace {

// While this timer is active an announcement is already on its way, so further changes need only
// mark their place.
constexpr char kAnnounceTimer[] = "BackpackData_changed";

struct Place {
    int pos;
    int cells = 0;  // 0: it has slots, not a grid
    ItemTable records;
    bool sorting = false, unannounced = false;

    bool isWorn() const { return cells == 0; }
};

struct Items {
    Place backPackdata{g_ITEM_POSITION_POCKET, maxBackNum};
    Place roleEquipData{g_ITEM_POSITION_WILD};
    Place petEquipData{g_ITEM_POSITION_PET_EQUIP};
    Place storeData{g_ITEM_POSITION_STORE, maxStoreNum};
    Place tempData{g_ITEM_POSITION_TEMP, maxTempBackNum};
    Place taskData{g_ITEM_POSITION_TASK, maxTaskNum};
    int openBackNum = kFirstBagCells, openStoreNum = kFirstStoreCells;
} items;

// The order matters twice: announcements go out in it, and getItemDataByOid searches in it. The
// pointers rely on items being assigned in place.
constexpr Place* kPlaces[] = {&items.backPackdata, &items.roleEquipData, &items.petEquipData,
                              &items.storeData,    &items.tempData,      &items.taskData};

Place* placeAt(int pos) {
    // Several positions share this one table, so a record's own pos may differ from the pos of its
    // Place.
    if (isWornByRole(pos)) return &items.roleEquipData;
    const auto found = std::ranges::find(kPlaces, pos, &Place::pos);
    return found == std::end(kPlaces) ? nullptr : *found;
}

void announce() {
    bool any = false;
    for (Place* place : kPlaces) {
        // The test for sorting must come first: it skips the exchange, so the mark survives until
        // the sorting is over. Clearing the mark before the signal lets a listener's own changes
        // be marked anew.
        if (place->sorting || !std::exchange(place->unannounced, false)) continue;
        any = true;
        events().placeChanged(place->pos);
    }
    if (any) events().changed();
}

void noteChange(Place& place) {
    place.unannounced = true;
    if (!KMTimer::isTimerActive(kAnnounceTimer)) KMTimer::delayCall(kAnnounceTimer, KMTimer::kEveryFrame, announce);
}

bool takeOut(Place& place, int64_t oid) {
    // The record leaves the table before the signal, so a listener no longer finds it here, yet it
    // lives on in the extracted node.
    auto entry = place.records.extract(oid);
    if (!entry) return false;
    noteChange(place);
    entry.mapped().count = 0;
    events().itemChanged(entry.mapped());
    return true;
}

void reportUse(const ItemRecord& update) {
    const ItemRecord* held = startup().g_TalkingDataGAOpen ? checkItemByOidPos(update.oid) : nullptr;
    // Reports how far the stack shrank: held 5 and updated to 3 gives 2, while a growing stack
    // gives 0. It has to run before the table is updated, since it needs the old count.
    if (const ItemRow* row = held ? ItemsConf::getItemsDataByItemId(held->id) : nullptr)
        gameInterfaceCall0("TDGAItem.onUse", {row->name, std::max(held->count - update.count, 0)});
}

// The server sends no removal for putting something on, nor for taking the player's own things off.
void leaveOldPlace(const Place& newPlace, int64_t oid) {
    // Something moved between bag and body thus raises itemChanged twice: with count 0 for the old
    // place, then with the new record.
    if (newPlace.isWorn()) takeOut(items.backPackdata, oid);
    if (&newPlace == &items.backPackdata) takeOut(items.roleEquipData, oid);
}

}  // namespace

Events& events() {
    // Never destroyed, so it can still be used while other statics are torn down at exit.
    static Events* const instance = new Events;
    return *instance;
}

void updateItemInfoData(const ItemRecord& record) {
    Place* place = placeAt(record.pos);
    if (!place) return cclogex("item ", record.oid, " dropped: no place ", record.pos);
    // In a place with a grid a count of 0 or less is a removal; worn things are kept whatever
    // their count.
    const bool gone = !place->isWorn() && record.count <= 0;
    // Checked against the whole grid, not the opened cells. A removal needs no valid cell, as it
    // goes by oid.
    if (!place->isWorn() && !gone && (record.grid < 1 || record.grid > place->cells))
        return cclogex("item ", record.oid, " dropped: place ", record.pos, " has no cell ", record.grid);
    // Only logged: the item is stored all the same, so readers must cope with an id that has no
    // row.
    if (!ItemsConf::getItemsDataByItemId(record.id)) cclogex("item ", record.oid, " has the unknown id ", record.id);
    if (place == &items.backPackdata) reportUse(record);
    if (place == &items.petEquipData) cclogex("添加召唤兽装备", record.oid);

    leaveOldPlace(*place, record.oid);
    if (gone) return void(takeOut(*place, record.oid));
    place->records.insert_or_assign(record.oid, record);
    noteChange(*place);
    events().itemChanged(record);
}

void updateItemRemove(const ItemRemoval& removal) {
    Place* place = placeAt(removal.pos);
    if (place == &items.petEquipData) cclogex("删除召唤兽装备", removal.oid);
    if (!place || !takeOut(*place, removal.oid))
        cclogex("removal dropped: no item ", removal.oid, " in place ", removal.pos);
}

void setSizes(std::optional<int> pocket, std::optional<int> store) {
    // A size that is not given stays as it was, and a negative one counts as 0.
    if (pocket) {
        items.openBackNum = std::max(*pocket, 0);
        noteChange(items.backPackdata);
    }
    if (store) {
        items.openStoreNum = std::max(*store, 0);
        noteChange(items.storeData);
    }
}

void itemClear(int pos, int storePage) {
    Place* place = placeAt(pos);
    if (!place || place->isWorn()) return;
    std::erase_if(place->records, [&](const auto& entry) {
        // Only the store is cleared by page, counted from 0: cells 1 to perStoreNum are page 0,
        // the next one starts page 1. Other places are emptied whole. No itemChanged is raised for
        // the records that go.
        return place != &items.storeData || (entry.second.grid - 1) / perStoreNum == storePage;
    });
    noteChange(*place);
}

void setSorting(int pos, bool sorting) {
    Place* place = placeAt(pos);
    if (!place || place->isWorn()) return;
    place->sorting = sorting;
    // Marked even if no record came, so that ending a sort makes the place announce itself.
    if (!sorting) noteChange(*place);
}

void endSorting() {
    for (const Place* place : kPlaces) {
        if (place->sorting) setSorting(place->pos, false);
    }
}

void keepPetEquip(const ItemRecord& record) { items.petEquipData.records.insert_or_assign(record.oid, record); }

void Reset() {
    // Also drops marks and sorting flags, which is why the places are marked only afterwards.
    items = {};
    for (Place* place : kPlaces) noteChange(*place);
}

const ItemTable& getBackPackData() { return items.backPackdata.records; }
const ItemTable& getEquipData() { return items.roleEquipData.records; }
const ItemTable& getPetEquipData() { return items.petEquipData.records; }
const ItemTable& getStoreData() { return items.storeData.records; }
const ItemTable& getTempData() { return items.tempData.records; }
const ItemTable& getTaskData() { return items.taskData.records; }

const ItemTable& getItemDataByPos(int pos) {
    static const ItemTable kNone;
    // Checking the list first keeps an accessory or cloak position from returning the whole table
    // of worn gear, which placeAt would give.
    return std::ranges::count(kOwnPlaces, pos) > 0 ? placeAt(pos)->records : kNone;
}

int openBackNum() { return items.openBackNum; }
int openStoreNum() { return items.openStoreNum; }

const ItemRecord* getItemDataByOid(int64_t oid) {
    for (const Place* place : kPlaces) {
        // The pointer leads into the table and dies when the record is removed or its place
        // cleared.
        if (const auto found = place->records.find(oid); found != place->records.end()) return &found->second;
    }
    return nullptr;
}

}  // namespace vuro::BackpackData
