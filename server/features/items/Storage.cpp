// Bag, warehouse and temporary bag: moving, sorting and opening cells.
#include "config/items/PricesConf.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"

namespace vuro::server {
namespace {

constexpr char kBagFull[] = "背包已满";

// Only the bag and the warehouse have a size of their own for each role; the other two are
// constants.
void sendSizes(const Player& player) {
    const Belongings& own = player.role.state<Belongings>();
    player.send(S2C_KNAPSACK_SIZE,
                Value::table({{"2", own.bagCells}, {"3", own.storeCells}, {"4", maxTempBackNum}, {"5", maxTaskNum}}));
}

void sendClear(const Player& player, int pos, std::optional<int> page = {}) {
    player.send(S2C_ITEM_CLEAR, Value::table({{"pos", pos}, {"sub_pos", page}}));
}

void sendItems(const Player& player, const std::function<bool(const ItemRecord&)>& test) {
    player.send(S2C_ITEM_INFO_ALL, listOf(player.role.state<Belongings>().where(test), wireRecord));
}

// A client that comes back after a broken link may have missed removals, and a list only adds.
void sendEverything(Player& player) {
    const Belongings& own = player.role.state<Belongings>();
    sendSizes(player);
    // Clearing comes before the list at the end, which would otherwise be wiped again. The
    // warehouse is cleared page by page, the other positions as a whole.
    for (int pos : {g_ITEM_POSITION_POCKET, g_ITEM_POSITION_TEMP, g_ITEM_POSITION_TASK}) sendClear(player, pos);
    for (int page = 0; page < storePages(own.storeCells); ++page) sendClear(player, g_ITEM_POSITION_STORE, page);
    for (const auto& [oid, item] : own.items) {
        // The pet equipment position isn't cleared above. Instead, each such piece that now lies
        // elsewhere is taken out of it by oid, in case the client still shows it there.
        if (item.type == g_ITEM_TYPE_PET_EQUIP && item.pos != g_ITEM_POSITION_PET_EQUIP)
            player.send(S2C_ITEM_REMOVE, Value::table({{"1", oid}, {"2", g_ITEM_POSITION_PET_EQUIP}}));
    }
    sendItems(player, [](const ItemRecord&) { return true; });
}

// Allows two ways: from the warehouse or the temporary bag into the bag, where the page doesn't
// matter, and from the bag onto an existing warehouse page. The answer is what changeItems
// expects: "" for done, else the refusal.
std::string moveItem(Belongings& own, const ItemRecord& item, int to, int page) {
    const bool storedAway = item.pos == g_ITEM_POSITION_STORE || item.pos == g_ITEM_POSITION_TEMP;
    if (storedAway && to == g_ITEM_POSITION_POCKET) return own.move(item.oid, own.bag()) ? "" : kBagFull;
    const auto shelf = own.storePage(page);
    if (item.pos != g_ITEM_POSITION_POCKET || to != g_ITEM_POSITION_STORE || !shelf) return "不能放到那里";
    return own.move(item.oid, *shelf) ? "" : "这一页仓库已满";
}

void onPut(Player& player, const Value& request) {
    const ItemRecord* found = itemOf(player.role, request["item_oid"].toInt64(), request["from_pos"].toInt());
    if (!found) return player.notice("找不到这件物品");
    // A copy, because wearing, taking off and moving all change the belongings that the pointer
    // leads into.
    const ItemRecord item = *found;
    const int to = request["to_pos"].toInt();
    // Wearing is decided by the target alone and so comes first. Taking off only goes to the bag;
    // a worn piece sent anywhere else ends in moveItem, which refuses it.
    if (isWornByRole(to)) return wear(player, item.oid, to);
    if (isWorn(item.pos) && to == g_ITEM_POSITION_POCKET) return takeOff(player, item);
    changeItems(player, [&](Belongings& own) { return moveItem(own, item, to, request["to_sub_pos"].toInt()); });
}

// Moves as much as fits. The change answers "" even if some items stay behind, as a refusal would
// undo the moves that worked; the notice about the full bag follows separately.
void onGetBack(Player& player, const Value&) {
    bool all = true;
    changeItems(player, [&](Belongings& own) {
        // &= still calls move after an earlier failure, so one item without a place doesn't stop
        // those after it.
        for (const ItemRecord& item : own.where([](const ItemRecord& it) { return it.pos == g_ITEM_POSITION_TEMP; }))
            all &= own.move(item.oid, own.bag());
        return "";
    });
    if (!all) player.notice(kBagFull);
}

void onSort(Player& player, const Value& request) {
    Belongings& own = player.role.state<Belongings>();
    const int pos = request["pos"].toInt();
    const auto shelf = pos == g_ITEM_POSITION_POCKET  ? own.bag()
                       : pos == g_ITEM_POSITION_TASK  ? Belongings::taskItems()
                       : pos == g_ITEM_POSITION_STORE ? own.storePage(request["sub_pos"].toInt())
                                                      : std::nullopt;
    if (!shelf) return player.notice("那里不能整理");
    // Sorts the belongings directly, without changeItems and its difference. The client is
    // therefore told to clear the place and gets its items anew, between the two script calls with
    // flag 0 and flag 1.
    own.sort(*shelf);
    player.script("clearUpKnapsack", Value::table({{"pos", pos}, {"flag", 0}}));
    // The page follows from the first cell of the shelf: one that starts at 2 * perStoreNum is
    // page 2.
    sendClear(player, pos, shelf->first / perStoreNum);
    sendItems(player, [&](const ItemRecord& item) { return shelf->holds(item); });
    player.script("clearUpKnapsack", Value::table({{"pos", pos}, {"flag", 1}}));
}

void onExtend(Player& player, const Value& request) {
    Belongings& own = player.role.state<Belongings>();
    const int pos = request["pos"].toInt();
    const bool isBag = pos == g_ITEM_POSITION_POCKET;
    // A reference, so that the purchase below raises the stored size. Any position but the bag
    // picks the warehouse here, and the next check turns away those that are neither.
    int& cells = isBag ? own.bagCells : own.storeCells;
    const auto price = isBag ? PricesConf::ofBagCells(cells) : PricesConf::ofStorePage(cells);
    if (!price || (!isBag && pos != g_ITEM_POSITION_STORE)) return player.notice("无法继续扩容");
    // The player has agreed to the price of the cells that he saw: a request that comes twice buys once.
    if (request["count"].toInt() != cells) return player.notice("容量已变化，请重试");
    // The last thing that can fail: the size grows only once the price is paid.
    if (!pay(player, Goods::coin(price->coin, price->amount))) return;
    cells += isBag ? PricesConf::kBagCellsAStep : perStoreNum;
    sendSizes(player);
    player.send(S2C_KNAPSACK_EXTEND, Value::table({{"pos", pos}}));
}

}  // namespace

void registerStorage(Server& server) {
    server.playerStarted.connect(sendEverything);
    server.onFrame(C2S_ITEM_PUT, onPut);
    server.onFrame(C2S_ITEM_GET_BACK, onGetBack);
    server.onFrame(C2S_ITEM_CLEARUP, onSort);
    server.onFrame(C2S_EXTEND_KNAPSACK, onExtend);
}

}  // namespace vuro::server
