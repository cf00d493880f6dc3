#pragma once

#include <map>
#include <optional>
#include <span>
#include <vector>

#include "base/Signal.h"
#include "config/items/ItemPlaces.h"
#include "config/items/ItemRecord.h"

namespace vuro {

using ItemTable = std::map<int64_t, ItemRecord>;  // by oid
using ItemList = std::vector<ItemRecord>;

struct ItemRemoval {
    int64_t oid = 0;
    int pos = 0;
};

struct NewItem {
    int64_t oid = 0;
    int id = 0, count = 0;
};

// Every item that the player owns. Only the server changes them; ItemRequests.h asks it to.
// A pointer holds until the next message is handled, lists are copies.
namespace BackpackData {

// The bag's categories. An item may be in several.
enum Category { qbType = 1, zbType, csType, xnkType, clType, xhpType, zhsType };
bool isInCategory(const ItemRecord& record, Category category);

struct Events {
    // Once a frame, however many records came: what windows draw from. A place keeps silent while it is being sorted.
    // All that the player wears counts as g_ITEM_POSITION_WILD.
    Signal<int> placeChanged;
    Signal<> changed;  // any place

    // At once, for each record that came or went; one that went has the count 0.
    Signal<const ItemRecord&> itemChanged;
    Signal<const NewItem&> itemGained;  // it is new to the player, not merely moved
};
Events& events();

// What the server says. Records for an unknown place or a cell outside its grid are dropped.
void updateItemInfoData(const ItemRecord& record);
void updateItemRemove(const ItemRemoval& removal);
void setSizes(std::optional<int> pocket, std::optional<int> store);
void itemClear(int pos, int storePage = 0);
void setSorting(int pos, bool sorting);
void endSorting();                            // of all places
void keepPetEquip(const ItemRecord& record);  // one that came inside its pet's record; raises nothing
void Reset();

// Tables and room.
const ItemTable& getBackPackData();
const ItemTable& getEquipData();  // gear, accessories and cloak
const ItemTable& getPetEquipData();
const ItemTable& getStoreData();
const ItemTable& getTempData();
const ItemTable& getTaskData();
// Empty for the accessory, cloak and pet-equipment positions.
const ItemTable& getItemDataByPos(int pos);

int openBackNum();
int openStoreNum();
int getBackEmptyGridNum();

// By oid. Only the first also finds pet equipment that is worn.
const ItemRecord* getItemDataByOid(int64_t oid);
int getItemIdByOid(int64_t oid);
int getCountByItemOid(int64_t oid);
const ItemRecord* checkItemByOidPos(int64_t oid, int pos = g_ITEM_POSITION_POCKET);

// By item id. An oid of 0 means none.
inline constexpr int kOwnPlaces[] = {g_ITEM_POSITION_POCKET, g_ITEM_POSITION_WILD, g_ITEM_POSITION_STORE,
                                     g_ITEM_POSITION_TEMP, g_ITEM_POSITION_TASK};
enum class Stack { Any, BoundFirst, TradableFirst, OnlyTradable, OnlyBound };

int64_t getCountByItemId(int itemId, std::optional<int> bind = {}, int pos = g_ITEM_POSITION_POCKET);
int64_t getItemOidByIdPos(int itemId, int pos);  // bound stacks first
int64_t getItemOidById(int itemId);              // the same, place by place
// The first place that has such a stack decides.
int64_t getItemOidByItemId(int itemId, std::span<const int> places = kOwnPlaces, Stack mode = Stack::Any);

// Lists, each by cell. Without a place they are of the bag.
ItemList GetDataByItemIds(std::span<const int> itemIds);
ItemList getItemListByItemType(int type, std::optional<int> bind = {}, int pos = g_ITEM_POSITION_POCKET);
ItemList getItemListByFight(std::optional<int> fightType);
ItemList getItemListByCategory(Category category);
ItemList sort(std::optional<int> type = {});
ItemList getFacePanelItemList();  // what is worn, then the bag

// Nothing in the client calls these.
bool checkBackIsFull();  // MIND: true while there is room
bool checkIsRoleEquipByOid(int64_t oid);
ItemList getConsignmentItemList();  // may be offered on the market
ItemList getSHSellItemList();       // the shop buys them back
ItemList getBackpackWeapon();
ItemList getCloakOnBody();
const ItemRecord* getRoleWeapon();

}  // namespace BackpackData

}  // namespace vuro
