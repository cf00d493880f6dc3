// A role's items: the bag's part in trades, and what the client is told.
#include "server/features/items/Items.h"

#include <utility>

#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr char kNoRoom[] = "背包已满，请先整理背包";

// Needs the record as it was before the change, because the message names the place that the item
// has left.
void sendRemoval(const Player& player, const ItemRecord& item) {
    player.send(S2C_ITEM_REMOVE,
                Value::table({{"1", item.oid}, {"2", item.pos}, {"3", item.grid}, {"4", item.petoid}}));
}

// The client takes an item out of its old place by itself when it is put on, or taken off the role.
bool needsRemoval(int from, int to) {
    // A new cell within the same place needs no removal. A piece that comes off a pet does, unlike
    // one that comes off the role.
    return from != to && !(from == g_ITEM_POSITION_POCKET && isWorn(to)) &&
           !(isWornByRole(from) && to == g_ITEM_POSITION_POCKET);
}

void sendDifference(const Player& player, const Belongings& before, const Belongings& now) {
    for (const auto& [oid, old] : before.items) {
        // Removals go out before the new records, so that an item which changes place has left the
        // old one when it appears in the new.
        if (!now.items.contains(oid) || needsRemoval(old.pos, now.items.at(oid).pos)) sendRemoval(player, old);
    }
    Value changed = Value::list();
    for (const auto& [oid, item] : now.items) {
        // Any differing field counts. Using 3 of 10 sends the stack's new record; using all 10
        // sends just a removal.
        if (!before.items.contains(oid) || before.items.at(oid) != item) changed.append(wireRecord(item));
    }
    // Lists count from 1, so this is the only entry. Without changes nothing is sent.
    if (changed.length() == 1) player.send(S2C_ITEM_INFO, changed[1]);
    if (changed.length() > 1) player.send(S2C_ITEM_INFO_ALL, changed);
}

// What one amount brought: its whole count, but only the oid of the stack that got the last of it.
struct Gain {
    int64_t oid;
    int id, count;
};

void announce(const Player& player, const std::vector<Gain>& gains) {
    for (const Gain& gain : gains)
        player.send(S2C_NEW_ITEM_INFO, Value::table({{"1", gain.oid}, {"2", gain.id}, {"3", gain.count}}));
    // Looks into the role's own items, so it works only after the change has been made. The last
    // stack is enough to check, since the temporary place is used only when the bag has no room
    // for the rest.
    const auto spilled = [&](const Gain& gain) { return itemOf(player.role, gain.oid, g_ITEM_POSITION_TEMP); };
    if (std::ranges::any_of(gains, spilled)) player.notice("背包已满，物品已放入临时背包");
}

std::string give(Belongings& own, const Role& role, const ItemAmount& amount, std::vector<Gain>& gains) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(amount.id);
    if (!row) return "没有这种物品";
    int64_t oid = 0;
    // With a limit of 99, an amount of 250 arrives as 99, 99 and 52. The row's stackMaxNum has to
    // be above 0, or the loop wouldn't end.
    for (int left = amount.count; left > 0; left -= row->stackMaxNum) {
        ItemRecord item = own.make(role, *row, amount.quality > 0 ? amount.quality : row->quality);
        item.count = std::min(left, row->stackMaxNum);
        item.bind = amount.bound ? g_BIND_ITEM : g_NO_BIND_ITEM;
        oid = own.receive(item);
        // Earlier stacks of this amount stay in `own`, so the caller has to drop it after a
        // refusal.
        if (oid == 0) return kNoRoom;
    }
    gains.push_back({oid, amount.id, amount.count});
    return {};
}

std::string exchange(Belongings& own, const Role& role, ItemKeeper::Items taken, ItemKeeper::Items given,
                     std::vector<Gain>& gains) {
    // Taken before anything is given, so that cells emptied by the price can hold the goods.
    for (const ItemAmount& amount : taken) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(amount.id);
        if (!own.takeFromBag(amount.id, amount.count))
            return valueToString(row ? row->name : "物品", "不足，需要", amount.count, "个");
    }
    for (const ItemAmount& amount : given) {
        if (std::string refusal = give(own, role, amount, gains); !refusal.empty()) return refusal;
    }
    return {};
}

// A rehearsal: it runs the same `exchange` on a copy and throws the result away, so it objects for
// exactly the reasons for which `makeTrade` would fail on the same items.
std::string objectToTrade(const Role& role, ItemKeeper::Items taken, ItemKeeper::Items given) {
    Belongings trial = role.state<Belongings>();
    std::vector<Gain> gains;
    return exchange(trial, role, taken, given, gains);
}

// To be called once `objectToTrade` has found nothing, as the announcement doesn't depend on what
// `changeItems` answers.
void makeTrade(Player& player, ItemKeeper::Items taken, ItemKeeper::Items given) {
    std::vector<Gain> gains;
    changeItems(player, [&](Belongings& own) { return exchange(own, player.role, taken, given, gains); });
    announce(player, gains);
}

}  // namespace

// Points into the role's live items, so the pointer must not be used after a successful
// `changeItems`, which replaces them. An item that lies in another place than `pos` counts as
// missing.
const ItemRecord* itemOf(const Role& role, int64_t oid, int pos) {
    const ItemRecord* item = findValue(role.state<Belongings>().items, oid);
    return item && item->pos == pos ? item : nullptr;
}

int64_t countOf(const Role& role, int itemId) {
    int64_t count = 0;
    for (const auto& [oid, item] : role.state<Belongings>().items) {
        if (item.id == itemId && item.pos == g_ITEM_POSITION_POCKET) count += item.count;
    }
    return count;
}

bool takeItem(Player& player, int64_t oid, int count) {
    return changeItems(player, [&](Belongings& own) -> std::string {
        // Read from the role's present items, which still equal the copy at this point. The checks
        // have to be here, since `Belongings::take` makes none.
        const ItemRecord* stack = itemOf(player.role, oid);
        if (!stack) return "背包里没有这件物品";
        if (count < 1 || count > stack->count) return "数量有误";
        own.take(oid, count);
        return {};
    });
}

void lendTaskItem(Player& player, int itemId) {
    // The id must have a row, for the pointer is followed at once.
    const ItemRow& row = *ItemsConf::getItemsDataByItemId(itemId);
    // Made from the live `Belongings`, so the counter for oids has moved on before they are
    // copied, and it stays so even when there is no room.
    ItemRecord item = player.role.state<Belongings>().make(player.role, row, row.quality);
    item.bind = g_BIND_ITEM;
    if (changeItems(player, [&](Belongings& own) { return own.shelve(item, own.taskItems()) ? "" : kNoRoom; }))
        announce(player, {{item.oid, itemId, 1}});
}

void takeTaskItem(Player& player, int itemId) {
    changeItems(player, [&](Belongings& own) {
        const auto lent = own.where([&](const ItemRecord& it) { return it.id == itemId && own.taskItems().holds(it); });
        // One piece from the lowest oid. If the role has none, nothing changes and nothing is
        // sent.
        if (!lent.empty()) own.take(lent.front().oid, 1);
        return "";
    });
}

bool changeItems(Player& player, const std::function<std::string(Belongings&)>& change) {
    Belongings& own = player.role.state<Belongings>();
    // The change works on a copy, and an empty text from it means success. After a refusal the
    // copy is dropped, which undoes whatever was half done. `change` must alter only what it is
    // handed: anything it does to the role's own items is overwritten below.
    Belongings changed = own;
    if (refuse(player, change(changed))) return false;
    // The old state is kept just long enough to compare it with the new.
    const Belongings before = std::exchange(own, std::move(changed));
    sendDifference(player, before, own);
    return true;
}

// `wornByPet` builds its list from the same record, so a key changed here changes there too.
Value wireRecord(const ItemRecord& item) {
    return Value::table({{"1", item.oid},
                         {"2", item.id},
                         {"3", item.count},
                         {"4", item.type},
                         {"5", item.pos},
                         {"6", item.grid},
                         {"7", item.quality},
                         {"8", item.bind},
                         {"9", item.tr},
                         {"10", item.ft},
                         {"esra", item.esra},
                         {"petoid", item.petoid},
                         {"d2", item.d2},
                         {"degree", item.degree}});
}

void registerItems(Server& server) { server.itemKeeper = {objectToTrade, makeTrade}; }

}  // namespace vuro::server
