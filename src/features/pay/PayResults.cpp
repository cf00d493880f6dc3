#include "features/pay/PayResults.h"

#include <algorithm>
#include <set>

#include "base/Json.h"
#include "base/Log.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/func/RichEscape.h"
#include "core/platform/Analytics.h"
#include "core/platform/JavaGameInterface.h"
#include "core/platform/SendChannel.h"
#include "core/state/MyInfo.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"
#include "features/login/login_deal.h"
#include "features/login/server_global.h"
#include "features/pay/DesktopStore.h"
#include "features/pay/PayOrderInfo.h"
#include "network/http/KMHttpRequest.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro::JavaGameInterface {

namespace {

constexpr double kCheckDelay = 0.5, kCheckTimeout = 28;

struct StoreResult {
    int code;
    std::string_view notice;
    bool paid = false;
};

constexpr StoreResult kStoreResults[] = {
    {100, "购买失败：没有购买商品。"},
    {101, "应用内付费购买失败，你已经禁止了应用内付费购买。"},
    {102, "应用内付费购买失败，没找到产品信息。"},
    {103, "无法获取产品信息，应用内付费购买出错。"},
    {104, "交易失败。"},
    {105, "交易失败：重复的交易。"},
    {106, "应用内付费购买失败，请求产品信息失败。"},
    {107, "应用内付费购买失败，请求产品信息失败。"},
    {300, "购买成功，但没找到订单号，无法完成交易。"},
    {302, "支付成功，我们将尽快发货。", true},
    {303, "购买成功，但没有找到收据信息，无法完成交易。"},
    {304, "购买成功，收据信息编码失败，无法完成交易。"},
    {400, "购买异常，购买结束，但没有订单信息。"},
    {401, "购买异常，购买结束，但订单信息列表为空。"},
    {402, "购买异常，购买结束，但没找到订单信息。"},
    {403, "购买结束。"},
    {2000, "购买商品成功。", true},
    {2001, "购买成功。", true},
    {2002, "购买失败。"},
    {2003, "购买失败，缺少商品信息。"},
};

struct AppleReceiptCheckRequest {
    Value fields;
    bool running = false;
};

std::map<std::string, AppleReceiptCheckRequest> checks;  // by transaction id, until the pay server has accepted it
std::set<std::string> failedOrders;                      // no receipt belongs to these

PayOrderInfo* oldestOpenOrder(const std::string& productId) {
    for (const std::string& id : sendOrderList) {
        PayOrderInfo& order = allOrderInfo.at(id);
        const bool open = order.paystatus == PayOrderInfo::Open && !failedOrders.contains(id);
        if (open && order.item_ios_id == productId) return &order;
    }
    return nullptr;
}

Value claimOrder(const std::string& productId) {
    PayOrderInfo* order = oldestOpenOrder(productId);
    if (!order) {
        return Value::table({{"serverid", server_global.selectId},
                             {"zoneid", server_global.selectGroupServer},
                             {"itemiosid", productId},
                             {"username", login_deal::loginUserName},
                             {"userid", login_deal::loginUserId},
                             {"charid", MyInfo.charid},
                             {"channel", getSendChannelId()}});
    }
    order->paystatus = PayOrderInfo::ReceiptSent;
    return Value::table({{"orderid", order->svrOrderId},
                         {"serverid", order->serverid},
                         {"zoneid", order->zoneId},
                         {"itemid", order->itemId},
                         {"itemiosid", order->item_ios_id},
                         {"username", order->accountName},
                         {"userid", order->accountId},
                         {"charid", order->charId},
                         {"channel", order->channel}});
}

// Empty when the goods are delivered.
std::string complaintAbout(const KMHttpPostFile& post, bool ok) {
    if (!ok) return "游戏支付服务器连接失败，未能完成发货，是否重试？";
    if (post.getRecvLen() == 0) return "游戏支付服务器无返回信息，未能完成发货，是否重试？";
    if (!post.resultIsUTF8String()) return "无法解析游戏支付服务器返回信息，未能完成发货，是否重试？";
    const Value reply = parseJson(post.getRecvInfo()).value_or(Value());
    if (!reply["res"].isText()) return "游戏支付服务器没返回有效信息，未能完成发货，是否重试？";
    if (reply["res"] == "ok") return "";
    const std::string message = reply["msg"].toText();
    return message.empty() ? "游戏支付发货失败，是否重试？" : "游戏支付发货异常：" + escapeRichText(message);
}

void finishTransaction(const std::string& transaction) {
    checks.erase(transaction);
    if (DesktopStore::standsIn()) return DesktopStore::payconfirm(transaction);
    callJavaGameInterface("payconfirm", {"0", transaction});
}

void postReceipt(const std::string& transaction, bool hadReply);

void offerRetry(std::string text, const std::string& transaction, bool hadReply) {
    TipsLayer::Instance().showWarning(
        std::move(text), [=] { postReceipt(transaction, hadReply); }, {}, "重 试");
}

void postReceipt(const std::string& transaction, bool hadReply) {
    const auto found = checks.find(transaction);
    if (found == checks.end() || found->second.running) return;
    const auto answered = [transaction](KMHttpPostFile& post, bool ok, int, int) {
        checks.at(transaction).running = false;
        const std::string complaint = complaintAbout(post, ok);
        complaint.empty() ? finishTransaction(transaction) : offerRetry(complaint, transaction, true);
    };
    AppleReceiptCheckRequest& check = found->second;
    check.running = KMHttpRequest::HttpPost(settings().g_GameApplePayOrderUrl, check.fields, answered, kCheckTimeout);
    if (check.running) return;
    offerRetry(hadReply ? "游戏支付服务器连接不上，未能完成发货，是否重试？"
                        : "无法连接游戏支付服务器，未能完成发货，请确认网络是否可用。",
               transaction, hadReply);
}

void checkReceipt(const std::string& text) {
    const Split product = readInfo(text), rest = readInfo(product.tail.value_or(""));
    const std::string &transaction = rest.head, receipt = rest.tail.value_or("");
    Log::addSecret(receipt);
    if (product.head.empty() || transaction.empty())
        return tell("购买成功，但没找到商品信息，请退出并重启游戏来重新提交交易信息。");
    // A transaction that is handed in again keeps its order.
    Value& request = checks[transaction].fields;
    if (request.isNothing()) request = claimOrder(product.head);
    request.set("channelorderid", transaction).set("receipt-data", receipt);
    setSendChannelInfo(request);
    // A timer each: restored transactions come all at once.
    KMTimer::delayCall("ios_payconfirm_call" + transaction, kCheckDelay,
                       [transaction] { postReceipt(transaction, false); });
}

void takeStoreResult(const Split& result) {
    const int code = Value(result.head).toInt();
    if (code == StoreCode::kBegun) return;
    if (code == StoreCode::kPaid) return checkReceipt(result.tail.value_or(""));
    const bool unpaid = code >= 100 && code < StoreCode::kBegun;
    if (unpaid && !sendOrderList.empty()) failedOrders.insert(sendOrderList.back());
    const auto known = std::ranges::find(kStoreResults, code, &StoreResult::code);
    if (known == std::end(kStoreResults)) return tell("购买失败，错误号：" + escapeRichText(result.head));
    tell(known->notice);
    if (known->paid) Func::TalkingCpaPayMoney();
}

}  // namespace

void nativePayCallback(const std::string& text) {
    const Split result = readInfo(text);
    const std::optional<int> code = Value(result.head).maybeInt();
    cclogex("pay result ", code);  // the rest may hold a receipt
    if (isOtherLogin(g_OtherLogin_Apple) || DesktopStore::standsIn()) return takeStoreResult(result);
    const bool reports = isOtherLogin(g_OtherLogin_fusionAndroid) || isOtherLogin(g_OtherLogin_Publisher) ||
                         isOtherLogin(g_OtherLogin_PublisherB);
    if (reports && code == 0) Func::TalkingCpaPayMoney();
}

void tryRestorePay(bool force) {
    if (std::exchange(bRestore, true) && !force) return;
    if (!Platform::isAndroid()) gameInterfaceCall0("restorepay");
}

}  // namespace vuro::JavaGameInterface
