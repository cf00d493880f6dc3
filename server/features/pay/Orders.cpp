// An order is made on the web, paid by a receipt, and delivered as soon as its role is in the world.

#include <algorithm>

#include "config/shop/PayShopConf.h"
#include "core/platform/StandInReceipt.h"
#include "engine/io/Digest.h"
#include "server/Collections.h"
#include "server/GoldFlow.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/pay/Shop.h"
#include "server/features/pay/Vip.h"

namespace vuro::server {

namespace {

constexpr size_t kSerialLength = 27, kLongestTransactionId = 64, kMostUnpaid = 20;  // of a role

// Goes from Made to Paid in checkOrder and to Delivered in deliver, never back. The price is a
// copy from the time of ordering, so a later change in the shop doesn't alter what the payment is
// worth. The transaction stays empty until a receipt arrives.
struct Order {
    enum Stage { Made, Paid, Delivered };

    int64_t charid = 0;
    int goodsId = 0, price = 0;
    std::string serial, transaction;
    Stage stage = Made;
    int64_t madeAt = 0;
    SAVED_FIELDS(charid, goodsId, price, serial, transaction, stage, madeAt)
};

struct Orders {
    std::map<std::string, Order> byId;
    SAVED_AS("orders", byId)
};

const PaidGoods* findGoods(Server& server, int id) { return findValue(server.service<Shop>().goods, id); }

// Most are given up before they are paid. The newest stay, as a receipt may come late.
void dropOldUnpaid(std::map<std::string, Order>& orders, int64_t charid) {
    // Ordered by time, so the first entry is the oldest: of 22 unpaid orders the two oldest go.
    // Paid and delivered orders are never dropped here.
    std::multimap<int64_t, std::string> unpaid;
    for (const auto& [id, order] : orders) {
        if (order.charid == charid && order.stage == Order::Made) unpaid.emplace(order.madeAt, id);
    }
    for (; unpaid.size() > kMostUnpaid; unpaid.erase(unpaid.begin())) orders.erase(unpaid.begin()->second);
}

Value refusal(std::string_view why) { return Value::table({{"res", "error"}, {"msg", why}}); }

// Goods that are gone or sold out by now are made up for in gold at the price paid. For a price of
// 30 with a gift of 15, the pack stocked in Shop.cpp gives 30 * kGoldPerYuan + 15, and the
// substitute 30 * kGoldPerYuan.
void deliver(Player& player, Order& order) {
    const PaidGoods* goods = findGoods(player.server, order.goodsId);
    const bool available = goods && !goods->isSoldOutFor(player.role);
    const int worth = order.price * PayShopConf::kGoldPerYuan;
    const int gold = available ? goods->gold + goods->gift : worth;
    // If the grant fails the order stays Paid, and the next call of deliverPaidOrders tries again.
    // Goods without gold skip the grant.
    if (gold > 0 && !grant(player, Goods::coin(g_COINS_COIN, gold))) return;
    order.stage = Order::Delivered;
    if (available && goods->deliver) goods->deliver(player);
    player.notice(available ? "购买" + goods->name + "成功" : "商品已售罄，所付款项已折为元宝");
    // Counts the price paid in both cases; gifts earn no VIP points.
    addVipPoints(player, worth);
    player.server.service<GoldFlow>().recharged(player, worth);
}

// Runs when a player is ready and again when a receipt arrives for one already in the world. The
// stage keeps an order from being delivered twice.
void deliverPaidOrders(Player& player) {
    for (auto& [id, order] : player.server.state<Orders>().byId) {
        if (order.charid == player.role.charid && order.stage == Order::Paid) deliver(player, order);
    }
}

// Makes an order only after the role, the goods, the price the client saw and the purchase limit
// have all been checked. A refusal up to that point leaves the orders untouched.
Value buildOrder(Server& server, const Value& form) {
    const Role* role = server.accounts.findRole(form["charid"].toInt64());
    if (!role || role->username != form["username"].toText()) return refusal("没有找到角色，请重新登录。");
    const PaidGoods* goods = findGoods(server, form["itemid"].toInt());
    if (!goods) return refusal("没有这件商品。");
    if (form["amount"].toNumber() != goods->price) return refusal("商品价格有变，请重新选购。");
    if (goods->isSoldOutFor(*role)) return refusal("该商品的购买次数已用完。");

    auto& orders = server.state<Orders>().byId;
    const std::string serial = form["orderid"].toText();
    const auto hasSerial = [&](const auto& entry) { return entry.second.serial == serial; };
    // The serial comes from the client and must be new among all orders still kept, whichever role
    // they belong to.
    if (serial.size() != kSerialLength || std::ranges::any_of(orders, hasSerial)) return refusal("订单号无效或重复。");

    // Done before the new order is added, so that it can't be dropped itself; a role may thus have
    // 21 unpaid orders for a while.
    dropOldUnpaid(orders, role->charid);
    const std::string id = "P" + Digest::randomText(24);
    orders[id] = {
        .charid = role->charid, .goodsId = goods->id, .price = goods->price, .serial = serial, .madeAt = wallSeconds()};
    // An order that can't be saved is taken back, since the client is told that there is none.
    if (!server.save()) {
        orders.erase(id);
        return refusal("暂时无法下单，请稍后再试。");
    }
    return Value::table({{"res", "ok"}, {"orderid", id}, {"submit_time", valueToString(orders[id].madeAt)}});
}

// The receipt alone says which order is paid. It may come any number of times.
Value checkOrder(Server& server, const Value& form) {
    const std::string receipt = form["receipt-data"].toText(), transaction = form["channelorderid"].toText();
    if (!receipt.starts_with(kStandInReceiptPrefix) || transaction.empty() ||
        transaction.size() > kLongestTransactionId)
        return refusal("收据无效。");
    // What follows the prefix is the id that buildOrder gave out.
    Order* order = findValue(server.state<Orders>().byId, receipt.substr(kStandInReceiptPrefix.size()));
    if (!order) return refusal("没有找到订单。");
    // The first receipt ties its transaction to the order. The same one may come again, for
    // instance after a failed save, and passes without a second delivery; a different one for this
    // order is refused.
    if (order->stage == Order::Made) order->stage = Order::Paid, order->transaction = transaction;
    if (order->transaction != transaction) return refusal("该订单已经支付过了。");
    // A role that isn't connected and started gets its goods later, through playerReady.
    if (Player* player = server.world.find(order->charid); player && player->connection && player->started)
        deliverPaidOrders(*player);
    // The store forgets the transaction at an "ok".
    return server.save() ? Value::table({{"res", "ok"}}) : refusal("暂时无法入账，请稍后再试。");
}

}  // namespace

void registerOrders(Server& server) {
    server.onPage("build_order",
                  [&server](const WebRequest& request) { return WebReply::json(buildOrder(server, request.fields)); });
    server.onPage("check_order",
                  [&server](const WebRequest& request) { return WebReply::json(checkOrder(server, request.fields)); });
    server.playerReady.connect(deliverPaidOrders);
}

}  // namespace vuro::server
