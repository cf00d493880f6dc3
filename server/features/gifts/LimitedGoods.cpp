// Packs that are sold for money, a few a day.
#include "config/items/ItemsConf.h"
#include "config/shop/PayShopConf.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/items/Prizes.h"
#include "server/features/pay/Shop.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

constexpr int kFirstGoodsId = 101;

struct Pack {
    const char* name;
    int price, limit;
    ItemAmount item;
};

constexpr Pack kPacks[] = {
    {"一元碎片包", 1, 1, {609, 10, true}}, {"三元悟道包", 3, 2, {3002, 5, true}}, {"六元神工包", 6, 3, {605, 2, true}}};

Claim claimOf(const Pack& pack) { return {valueToString("limitedGoods", pack.item.id), today(), pack.limit}; }

void handOver(Player& player, const Pack& pack) {
    payClaim(player, claimOf(pack), {});
    deliver(player.server, player.role, {pack.name, "背包已满，你购买的物品随信附上。", {.items = {pack.item}}});
}

}  // namespace

void registerLimitedGoods(Server& server) {
    for (int place = 0; const Pack& pack : kPacks) {
        mustBeOfUse(pack.item);
        const int gold = pack.price * PayShopConf::kGoldPerYuan;
        const std::string_view item = ItemsConf::getItemsDataByItemId(pack.item.id)->name;
        sellForMoney(server,
                     {.id = kFirstGoodsId + place,
                      .group = PaidGoods::DailyLimited,
                      .price = pack.price,
                      .gold = gold,
                      .name = pack.name,
                      .desc = valueToString(item, "×", pack.item.count, "\n元宝×", gold),
                      .pic = valueToString("xiangou_", place + 1),
                      .shownItem = pack.item.id,
                      .left = [&pack](const Role& role) { return pack.limit - timesClaimed(role, claimOf(pack)); },
                      .deliver = [&pack](Player& player) { handOver(player, pack); }});
        ++place;
    }
}

}  // namespace vuro::server
