// Buying what is missing: goods and other currencies, for gold.
#include "config/items/ItemsConf.h"
#include "config/items/PricesConf.h"
#include "server/GoldFlow.h"
#include "server/Server.h"

namespace vuro::server {
namespace {

// The two purses at the rate of exchange, and all plain goods for more than they sell for. A challenge token brings
// another fight, for a prize that is worth more than any price here.
std::optional<int64_t> priceOf(const ItemRow& row) {
    if (row.id == g_ITEM_YIN_QIAN_DAI || row.id == g_ITEM_JIN_QIAN_DAI) return 1;
    if (row.type != g_ITEM_TYPE_XIAO_HAO || row.sell != 1 || row.id == kChallengeToken) return std::nullopt;
    return row.recoveryPrice / PricesConf::perGold(g_COINS_MONEY) + 2 * row.quality + 1;
}

Value productOf(const ItemRow& row, int64_t price) {
    return Value::table({{"id", row.id}, {"itemid", row.id}, {"price", price}});
}

void onGoods(Player& player, const Value&) {
    Value products = Value::list();
    for (const ItemRow& row : ItemsConf::data()) {
        if (const auto price = priceOf(row)) products.append(productOf(row, *price));
    }
    player.script("s2c_sc_all_goods", products);
}

void onBuy(Player& player, const Value& request) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(request["id"].toInt());
    const auto price = row ? priceOf(*row) : std::nullopt;
    const int count = request["count"].toInt();
    if (!price) return player.notice("商城没有这件商品");
    if (count < 1 || count > PricesConf::kMostAtOnce) return player.notice("数量有误");
    const int64_t total = *price * count;
    const Goods gold =
        PricesConf::takesBoundGold(*row) ? eitherGold(player.role, total) : Goods::coin(g_COINS_COIN, total);
    if (trade(player, gold, Goods::item(row->id, count))) player.script("s2c_sc_buy_success", productOf(*row, *price));
}

void onExchange(Player& player, const Value& request) {
    const int to = request["to"].toInt(), gold = request["count"].toInt();
    const int64_t rate = PricesConf::perGold(to);
    if (request["from"].toInt() != g_COINS_COIN || rate == 0 || gold < 1) return player.notice("无法兑换");
    trade(player, Goods::coin(g_COINS_COIN, gold), Goods::coin(to, gold * rate));
}

}  // namespace

void registerPurchases(Server& server) {
    server.onScript("c2s_sc_goods", onGoods);
    server.onScript("c2s_sc_buy", onBuy);
    server.onScript("c2s_exchange_money", onExchange);
}

}  // namespace vuro::server
