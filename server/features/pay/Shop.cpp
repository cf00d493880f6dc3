/*
 * Puts gold packs and cards on sale for money and lists the goods for a role on the shop_list
 * page. Everything on sale passes through sellForMoney into one map by id in the Shop service, the
 * same map in which Orders.cpp looks up what was bought. The list is built anew for each request,
 * because what is left of some goods depends on the role. The client is also told the role's VIP
 * level and points when the player is ready and at each rise in level.
 */
#include "server/features/pay/Shop.h"

#include "config/shop/PayShopConf.h"
#include "server/Server.h"
#include "server/features/pay/Vip.h"
#include "server/features/rewards/Cards.h"

namespace vuro::server {

namespace {

// The price in yuan and the extra gold on top: the second pack costs 30 and adds 15.
constexpr std::pair<int, int> kPricesAndGifts[] = {{6, 0}, {30, 15}, {68, 40}, {128, 90}, {328, 280}, {648, 680}};

// Ids are the places in the table, starting at 1. Saved orders refer to them, so a row put in the
// middle would make an unpaid or undelivered order mean another pack; new rows belong at the end.
void stockGold(Server& server) {
    for (int id = 0; const auto& [price, gift] : kPricesAndGifts) {
        ++id;
        sellForMoney(server, {.id = id,
                              .price = price,
                              .gold = price * PayShopConf::kGoldPerYuan,
                              .gift = gift,
                              .name = valueToString(price * PayShopConf::kGoldPerYuan, "元宝"),
                              .pic = valueToString("gold_", id)});
    }
}

// These ids must stay clear of those that stockGold counts up from 1. The card itself comes from
// the deliver function, which Orders.cpp calls after granting the gold.
void stockCards(Server& server) {
    sellForMoney(server, {.id = 201,
                          .group = PaidGoods::MonthCard,
                          .price = 30,
                          .gold = 300,
                          .name = "月卡",
                          .desc = "30天内，每日可领30绑定元宝，每周另可领100绑定元宝。再次购买则顺延。",
                          .pic = "card_month",
                          .deliver = [](Player& player) { extendCard(player, CardKind::Month); }});
    sellForMoney(server, {.id = 301,
                          .group = PaidGoods::YearCard,
                          .price = 298,
                          .gold = 2980,
                          .name = "年卡",
                          .desc = "365天内，每日可领35绑定元宝，每周另可领120绑定元宝。其间月卡暂停计时。",
                          .pic = "card_year",
                          .deliver = [](Player& player) { extendCard(player, CardKind::Year); }});
}

Value recordOf(const PaidGoods& goods, const Role& role) {
    Value record = Value::table({{"item_id", goods.id},
                                 {"price", goods.price},
                                 {"gold", goods.gold},
                                 {"gift", goods.gift},
                                 {"name", goods.name},
                                 {"item_iosid", goods.productId()},
                                 {"weight", goods.id},
                                 {"pic", goods.pic},
                                 {"desc", goods.desc}});
    // "limit" is sent only for goods that have a count of what is left, and never below 0.
    if (goods.left) record.set("limit", std::max(goods.left(role), 0));
    if (goods.shownItem) record.set("game_items", Value::table({{"itemid", goods.shownItem}}));
    return record;
}

Value sdkReportOf(const Role& role) { return Value::table({{"1", role.vip}, {"2", vipPoints(role)}}); }

// Goods are grouped under the negated group number as text, so group 2 would be "-2". An unknown
// character gets an error instead of a list.
Value listGoods(Server& server, const Value& form) {
    const Role* role = server.accounts.findRole(form["charid"].toInt64());
    if (!role) return Value::table({{"error", "empty"}});
    Value groups = Value::table();
    for (const auto& [id, goods] : server.service<Shop>().goods) {
        const std::string key = std::to_string(-goods.group);
        // Takes the group's table as it is so far, adds this record and puts the result back under
        // the same key.
        groups.set(key, Value(groups[key]).set(std::to_string(id), recordOf(goods, *role)));
    }
    return groups;
}

}  // namespace

// emplace leaves goods already there in place, and the throw then reports the double id at
// registration instead of letting one offer hide the other.
void sellForMoney(Server& server, PaidGoods goods) {
    // Read before the move, as the key and the message need it afterwards.
    const int id = goods.id;
    if (!server.service<Shop>().goods.emplace(id, std::move(goods)).second)
        throw std::logic_error(valueToString("goods ", id, " are on sale twice"));
}

void registerShop(Server& server) {
    stockGold(server);
    stockCards(server);
    server.onPage("shop_list",
                  [&server](const WebRequest& request) { return WebReply::json(listGoods(server, request.fields)); });
    // The cue for the client to name the role to the channel's SDK, which is also when it restores purchases.
    server.playerReady.connect([](Player& player) { player.script("S47", sdkReportOf(player.role)); });
    server.levelRose.connect(
        [](Player& player, int) { player.script("SDK_submitRoleLevelup", sdkReportOf(player.role)); });
}

}  // namespace vuro::server
