// Items whose yield isn't fixed: chosen gifts, treasure maps, and herbs for the apothecary.
#include "base/Random.h"
#include "config/items/ChosenGifts.h"
#include "server/Server.h"
#include "server/features/items/Items.h"

namespace vuro::server {
namespace {

constexpr int kPlainMap = 5100, kGreatMap = 5101, kAlchemyGoods = 63;
constexpr int kMapsForGreatOne = 10;

const std::map<int, std::vector<ItemAmount>> kChoices{
    {1, {{303, 2}, {301, 10}, {302, 10}}},
    {2, {{605, 1, true}, {602, 10, true}}},
    {3, {{106, 10}, {103, 3}}},
};
constexpr ItemAmount kBuried[] = {{602, 2}, {106, 1}, {5102, 1}, {302, 2}, {609, 1}};
constexpr ItemAmount kRemedies[] = {{90001, 2}, {90002, 2}, {90003, 1}, {90004, 1}};

Goods anyOf(std::span<const ItemAmount> items) { return {.items = {items[Random::between(0, int(items.size()) - 1)]}}; }

const ItemRecord* giftNamedIn(const Player& player, const Value& request) {
    const ItemRecord* gift = itemOf(player.role, request["item_oid"].toInt64());
    if (gift && isChosenGift(*ItemsConf::getItemsDataByItemId(gift->id))) return gift;
    player.notice("背包里没有这件礼盒");
    return nullptr;
}

void onChoices(Player& player, const Value& request) {
    if (!giftNamedIn(player, request)) return;
    Value options = Value::table();
    for (const auto& [id, items] : kChoices) {
        Value rewards = Value::list();
        for (const ItemAmount& item : items) {
            rewards.append(
                Value::list({item.id, int{item.bound}, item.count, ItemsConf::getItemsDataByItemId(item.id)->quality}));
        }
        options.set(std::to_string(id), Value::table({{"1", rewards}, {"2", 0}}));
    }
    player.script("L_S2C_M_7_1", options);
}

void onClaim(Player& player, const Value& request) {
    const ItemRecord* gift = giftNamedIn(player, request);
    if (!gift) return;
    const auto choice = kChoices.find(request["rand_id"].toInt());
    const int count = request["count"].toInt(1);
    if (choice == kChoices.end()) return player.notice("请选择一种奖励");
    if (count < 1 || count > gift->count) return player.notice("数量有误");
    Goods reward{.items = choice->second};
    for (ItemAmount& item : reward.items) item.count *= count;
    if (const int64_t oid = gift->oid; grant(player, reward)) takeItem(player, oid, count);
}

bool dig(Player& player, const ItemUse& use) {
    if (use.count != 1) return player.notice("藏宝图要一张一张地挖"), false;
    const int silver = Random::between(500, 1500) * (use.row.id == kGreatMap ? 10 : 1);
    if (!grant(player, Goods::coin(g_COINS_MONEY, silver) + anyOf(kBuried))) return false;
    player.notice(valueToString("挖到了宝物和", silver, "银两"));
    const auto left = use.row.id == kGreatMap ? 0 : countOf(player.role, use.row.id) - 1;
    if (left == kMapsForGreatOne) {
        player.script("s2c_WB_exchange", Value::table({{"count", kMapsForGreatOne}}));
    } else if (left > 0) {
        player.script("s2cWBnext");
    }
    return true;
}

void onMapExchange(Player& player, const Value&) {
    trade(player, Goods::item(kPlainMap, kMapsForGreatOne), Goods::item(kGreatMap));
}

void onBrew(Player& player, const Value& request) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(request["p1"].toInt());
    if (!row || row->type != kAlchemyGoods) return player.notice("这件物品不能炼药");
    trade(player, Goods::item(row->id), anyOf(kRemedies));
}

}  // namespace

void registerSurprises(Server& server) {
    server.onScript("L_C2S_M_62", onChoices);
    server.onScript("L_C2S_M_61", onClaim);
    server.onScript("JB_FB_C2S_2", onBrew);
    server.onScript("c2s_WB_exchange", onMapExchange);
    onItemUse(
        server, [](const ItemRow& row) { return row.type == g_ITEM_TYPE_TREASUREMAP || row.id == kGreatMap; }, dig);
}

}  // namespace vuro::server
