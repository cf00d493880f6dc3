// The ways in which an item ends: used, sold or broken down.
#include <deque>

#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {
namespace {

constexpr int kDivineShard = 609, kShardsOfAPiece = 3;
constexpr int kFirstStarStone = 611;  // one for each slot
constexpr ItemAmount kRemainsOfPetGear{106, 2};

// Who can handle which item. `onUse` goes through the entries from the front and stops at the
// first whose `isFor` accepts the row, so a later registration wins over an earlier one for the
// same item.
struct Effects {
    struct Entry {
        std::function<bool(const ItemRow&)> isFor;
        std::function<bool(Player&, const ItemUse&)> effect;
    };
    std::deque<Entry> newestFirst;
};

// Works on its own copy, so the listed contents stay as they are. Three of item 3001 give 15000
// money and 15 of item 301.
Goods times(Goods goods, int count) {
    for (auto& [kind, amount] : goods.coins) amount *= count;
    for (ItemAmount& item : goods.items) item.count *= count;
    goods.energy *= count;
    return goods;
}

void tellCoins(const Player& player, const Goods& gained) {
    Value record = Value::table();
    for (const auto& [kind, field] :
         {std::pair(g_COINS_MONEY, "money"), {g_COINS_COIN, "coin"}, {g_COINS_GMONEY, "gold"}, {g_COINS_SP, "skpt"}}) {
        // Kinds that weren't gained get no field. The message goes out even when the record stays
        // empty, as it does for contents of items only.
        if (const int64_t* amount = findValue(gained.coins, kind)) record.set(field, *amount);
    }
    player.script("S21", record);
}

void addContents(Server& server) {
    const std::map<int, Goods> contents{
        {3001, Goods::coin(g_COINS_MONEY, 5000) + Goods::item(301, 5)},
        {3002, Goods::coin(g_COINS_SP, 10)},
        {3006, Goods::coin(g_COINS_MONEY, 888)},
        {3007, Goods::coin(g_COINS_COIN, 60)},
        {3008, {.energy = 20}},
        {6226, Goods::item(103)},
        {6227, Goods::item(3003)},
        {6228, Goods::item(3201)},
        {6229, Goods::item(106, 5)},
        {6230, Goods::item(103, 2)},
        {6231, Goods::item(609, 5)},
        {6232, Goods::item(613, 3)},
        {g_ITEM_YIN_QIAN_DAI, Goods::coin(g_COINS_MONEY, 10'000)},
        {g_ITEM_JIN_QIAN_DAI, Goods::coin(g_COINS_GMONEY, 100)},
    };
    for (const auto& [id, inside] : contents) mustBeOfUse(inside.items);
    // Both functions hold their own copy of the list, since they live on after this one returns.
    // The lookup by `at` can't miss, because the effect runs only for rows that the first function
    // accepted.
    onItemUse(
        server, [contents](const ItemRow& row) { return contents.contains(row.id); },
        [contents](Player& player, const ItemUse& use) {
            const Goods inside = times(contents.at(use.row.id), use.count);
            // A false answer makes `onUse` keep the used item, so nothing is lost when the
            // contents can't be granted. The used stack still fills its cell at this moment, as it
            // is taken only afterwards.
            if (!grant(player, inside)) return false;
            tellCoins(player, inside);
            if (inside.energy > 0) player.notice(valueToString("恢复了", inside.energy, "点体力"));
            return true;
        });
}

// The row of the bag's stack that a request names, when it holds that many.
const ItemRow* rowOfStack(const Player& player, int64_t oid, int count) {
    const ItemRecord* stack = itemOf(player.role, oid);
    // A stack of 5 accepts counts from 1 to 5; this keeps zero and negative counts from a request
    // out of the price and the scaled contents.
    if (stack && count >= 1 && count <= stack->count) return ItemsConf::getItemsDataByItemId(stack->id);
    player.notice(stack ? "数量有误" : "背包里没有这件物品");
    return nullptr;
}

void onUse(Player& player, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    const int count = request["count"].toInt();
    const ItemRow* row = rowOfStack(player, oid, count);
    if (!row) return;
    if (row->level > player.role.level) return player.notice("等级不足，无法使用");
    for (const auto& [isFor, effect] : player.server.service<Effects>().newestFirst) {
        if (!isFor(*row)) continue;
        // Taken only when the effect succeeded. Either way the search ends here, so an older
        // effect isn't tried after a newer one has refused.
        if (effect(player, {*row, count, request["targetOid"].toInt64()})) takeItem(player, oid, count);
        return;
    }
    player.notice(row->fight.empty() ? "这件物品现在无法使用" : "这件物品要在战斗中使用");
}

void onSell(Player& player, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    const int count = request["count"].toInt();
    const ItemRow* row = rowOfStack(player, oid, count);
    if (!row) return;
    if (row->recovery != 1) return player.notice("这件物品不能出售");
    // Widened before multiplying: 999 pieces at 3,000,000 make 2,997,000,000, more than 32 bits
    // with a sign can hold.
    const int64_t silver = int64_t{row->recoveryPrice} * count;
    // The order matters: silver is granted only once the items are really gone.
    if (takeItem(player, oid, count) && grant(player, Goods::coin(g_COINS_MONEY, silver)))
        player.notice(valueToString("卖出", count, "件", row->name, "，获得", silver, "银两"));
}

bool breakDown(Player& player, int64_t oid) {
    const ItemRow* row = rowOfStack(player, oid, 1);
    if (!row) return false;
    if (row->resolve != 1) return player.notice("这件物品不能分解"), false;
    // The piece's cell makes room for what is left of it.
    const int quality = itemOf(player.role, oid)->quality;
    // Settled while the piece still exists, since its quality can't be read after `takeItem`. Pet
    // gear always leaves the same, the quality g_ITEM_QUALITY_SHEN_GONG leaves 3 of item 609, and
    // the rest leave stones by slot: subType 2 with quality 1 gives 2 of item 613.
    const ItemAmount remains = row->type == g_ITEM_TYPE_PET_EQUIP ? kRemainsOfPetGear
                               : quality == g_ITEM_QUALITY_SHEN_GONG
                                   ? ItemAmount{kDivineShard, kShardsOfAPiece, true}
                                   : ItemAmount{kFirstStarStone + row->subType, quality + 1};
    return takeItem(player, oid) && grant(player, {.items = {remains}});
}

void onDecompose(Player& player, const Value& request) {
    // The client gets an answer in both cases, with 0 for a refusal.
    player.script("S68", Value::table({{"ret", breakDown(player, request["oid"].toInt64()) ? 1 : 0}}));
}

}  // namespace

// The effect must answer true only when it has done its work, for then `onUse` takes the used
// count from the stack. It must not take them itself.
void onItemUse(Server& server, std::function<bool(const ItemRow&)> isFor,
               std::function<bool(Player&, const ItemUse&)> effect) {
    server.service<Effects>().newestFirst.push_front({std::move(isFor), std::move(effect)});
}

void registerItemUses(Server& server) {
    // Effects registered after this call come before the plain contents.
    addContents(server);
    server.onFrame(C2S_ITEM_USE, onUse);
    server.onFrame(C2S_ITEM_SELL, onSell);
    server.onFrame(C2S_EQUIP_DECOMPOSE, onDecompose);
}

}  // namespace vuro::server
