// Common goods for silver, at fixed prices.
#include "config/items/market/SHItemConf.h"
#include "server/Server.h"

namespace vuro::server {
namespace {

void onBuy(Player& player, const Value& request) {
    const int id = request["id"].toInt(), count = request["count"].toInt();
    const auto price = SHItemConf::priceOf(id);
    if (!price) return player.notice("商会没有这件商品");
    if (count < 1 || count > SHItemConf::kMostAtOnce) return player.notice("数量有误");
    if (trade(player, Goods::coin(g_COINS_MONEY, *price * count), Goods::item(id, count)))
        player.script("s2c_sh_buy", Value::table({{"id", id}, {"count", count}}));
}

}  // namespace

void registerTradingHouse(Server& server) { server.onScript("c2s_sh_buy", onBuy); }

}  // namespace vuro::server
