/*
 * Sends account, role and payment events to the analytics SDKs over the bridge. Account events
 * call a Java method on Android and send a command elsewhere. Orders are remembered for the run:
 * creating one stores it and makes it the latest, and a payment takes from it whatever the caller
 * left out, so the order has to be created first for its details to be found.
 */
#include "core/platform/Analytics.h"

#include <map>

#include "base/Json.h"
#include "base/Log.h"
#include "core/platform/Device.h"
#include "core/platform/SendChannel.h"
#include "core/state/MyInfo.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::Func {

namespace {

struct Order {
    Value userid, payMoney, itemId;
};

struct Orders {
    std::map<std::string, Order> byId;
    Value lastId;
};

Orders& TalkingOrderInfo() {
    static Orders orders;
    return orders;
}

// Returns a reference to one of its arguments, so the result has to be copied before a temporary
// among them ends.
const Value& either(const Value& value, const Value& otherwise) { return value.isNothing() ? otherwise : value; }

void sendAccountEvent(std::string_view androidMethod, std::string_view command, const Value& account) {
    if (Platform::isAndroid()) {
        callAndroidInterface("AppActivity", androidMethod, {account.toText()});
    } else {
        gameInterfaceCall(command, {account});
    }
}

void sendOrderEvent(std::string_view command, const Value& orderId, const Order& order) {
    const auto event = bridgeCommand(command, {order.userid, orderId, order.payMoney, order.itemId});
    cclog(event.text());
    // On Android only the publisher's channel sends order events. The log line above is written in
    // either case.
    if (!Platform::isAndroid() || isOtherLogin(g_OtherLogin_Publisher))
        KMGameInterface::getInstance().ProcessCommand(event);
}

}  // namespace

void SendTalkingEevet(std::string_view eventName, const Value& data) {
    if (startup().g_TalkingDataGAOpen) gameInterfaceCall0("TalkingDataGA.onEvent", {eventName, toJson(data)});
}

void TalkingCpaRegister(const Value& account) { sendAccountEvent("TDonRegister", "tdonRegister", account); }

void TalkingCpaLogin(const Value& account) { sendAccountEvent("TDonLogin", "tdonLogin", account); }

void TalkingCpaCreateRole(const Value& account) { sendAccountEvent("TDonCreateRole", "tdonCreateRole", account); }

std::string TalkingCpaGetDefUserId() {
    // Account "player" with role 7 gives "player_7".
    return MyInfo.username.empty() || MyInfo.charid == 0 ? "" : valueToString(MyInfo.username, "_", MyInfo.charid);
}

void TalkingCpaCreateOrder(const Value& orderId, const Value& money, const Value& itemId) {
    if (orderId.isNothing()) return;
    const Order order{TalkingCpaGetDefUserId(), money, itemId};
    // The key is the id's text, so a number and a text that read the same mean the same order.
    // Creating it again replaces the earlier details.
    TalkingOrderInfo().byId[orderId.toText()] = order;
    TalkingOrderInfo().lastId = orderId;
    sendOrderEvent("tdonCreateOrder", orderId, order);
}

void TalkingCpaPayMoney(const Value& userId, const Value& orderId, const Value& money, const Value& itemId) {
    const Orders& orders = TalkingOrderInfo();
    const Value id = either(orderId, orders.lastId);
    // Without an id and without an earlier order there is nothing to report.
    if (id.isNothing()) return;
    const auto found = orders.byId.find(id.toText());
    // For an id that was never created here only the user is known, namely the current role. Money
    // and item stay nothing unless the caller gives them.
    const Order known = found != orders.byId.end() ? found->second : Order{TalkingCpaGetDefUserId()};
    sendOrderEvent("tdonPayMoney", id,
                   {either(userId, known.userid), either(money, known.payMoney), either(itemId, known.itemId)});
}

}  // namespace vuro::Func
