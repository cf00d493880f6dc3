#include "features/pay/PayOrders.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "config/shop/PayShopConf.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/func/RichEscape.h"
#include "core/platform/Analytics.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/platform/Platform.h"
#include "features/login/login_deal.h"
#include "features/pay/DesktopStore.h"
#include "features/pay/OrderRequest.h"
#include "network/http/KMHttpRequest.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"
#include "ui/tips/tips.h"
#include "world/player/ObjectManager.h"

namespace vuro {

PayGoods PayGoods::from(const Value& record) {
    return {.itemId = record["item_id"].toInt64(),
            .price = record["price"].toNumber(),
            .gold = int64_t{record["gold"].toInt()} + record["gift"].toInt(),
            .name = record["name"].toText(),
            .description = record["name"].toText(),
            .productId = record["item_iosid"].toText(),
            .type = record["type"].toInt()};
}

namespace JavaGameInterface {

namespace {

constexpr char kPostTimer[] = "delayPostRequirePayOrderId";
constexpr double kPostDelay = 0.1, kOrderTimeout = 28, kSecondsBetweenPayCalls = 15;
constexpr int kWaitDialogSeconds = 30;
constexpr size_t kShortestUrl = 8;

struct Pending {
    PayOrderRequest request;
    std::function<void()> onOrdered;
    std::function<bool()> isAwaited;
    Weak<BaseTip> waitDialog;
};

std::optional<Pending> pending;
int getOrderId = 0;  // the number of the request whose reply counts
std::string lastOrderId;
std::map<std::string, double> buyItemTime;  // by product id

void warn(std::string text) { TipsLayer::Instance().showWarning(std::move(text)); }

bool refuseSecondPurchase() {
    if (!pending && !DesktopStore::isAsking()) return false;
    tell("正在购买中....");
    return true;
}

Pending endRequest() {
    Pending ended = *std::exchange(pending, std::nullopt);
    ++getOrderId;
    if (ended.waitDialog && tips::getCurShowTips() == ended.waitDialog) tips::close();
    return ended;
}

// False for an order that the store has had before.
bool handToStore(const PayOrderInfo& order) {
    if (std::ranges::count(sendOrderList, order.svrOrderId) > 0) return false;
    sendOrderList.push_back(order.svrOrderId);
    Func::TalkingCpaCreateOrder(order.svrOrderId, order.amount, order.itemId);
    if (DesktopStore::standsIn()) {
        DesktopStore::showPay(order);
    } else {
        callJavaGameInterface("showPay", order.showPayFields());
    }
    return true;
}

void confirmPayCall(const PayOrderInfo& order) {
    const double now = Clock::monotonic();
    const auto last = buyItemTime.find(order.item_ios_id);
    if (last != buyItemTime.end() && now - last->second < kSecondsBetweenPayCalls)
        return warn("生成订单失败，操作太过频繁，购买同一物品间隔不能小于15秒。");
    TipsLayer::Instance().showWarning("你是否确定要购买" + escapeRichText(order.itemName) +
                                          "？（购买完成前请勿切换登录游戏帐号，否则可能导致商品支付给新的游戏帐号）",
                                      [order, now] {
                                          if (!handToStore(order))
                                              return warn("重复的订单号，生成订单失败，请稍后再试。");
                                          buyItemTime[order.item_ios_id] = now;
                                      });
}

void accept(const Pending& asked, const Value& reply) {
    const bool isAwaited = asked.isAwaited();
    if (asked.onOrdered) asked.onOrdered();
    const PayOrderInfo order = asked.request.acceptedWith(reply);
    Log::addSecret(order.sign);
    Log::addSecret(order.accessKey);
    allOrderInfo[order.svrOrderId] = order;
    if (!Platform::isAndroid()) return isAwaited ? confirmPayCall(order) : void();
    if (!handToStore(order)) warn("重复的订单号，无法生成订单，请稍后再试。");
}

void takeReply(const KMHttpPostFile& post, bool ok) {
    const Pending asked = endRequest();
    if (!ok || !post.resultIsUTF8String()) return warn("发送订单失败，请稍后再试。");
    const Value reply = parseJson(post.getRecvInfo()).value_or(Value());
    const auto says = [&](const char* field) { return reply[field].isText() && !reply[field].toText().empty(); };
    if (reply["res"] == "ok" && says("orderid")) return accept(asked, reply);
    if (reply["res"] == "error" && says("msg")) return warn(escapeRichText(reply["msg"].toText()));
    warn("生成订单失败，请稍后再试。");
}

void postOrder() {
    const PayOrderRequest& request = pending->request;
    if (std::exchange(lastOrderId, request.serial) == request.serial) {
        endRequest();
        return tell("交易失败，提交订单出错，订单号重复了。");
    }
    TipsLayer::Instance().showWarning(Confirm{.text = "正在提交订单，请稍候。。。",
                                              .sureText = kHideButton,
                                              .cancelText = kHideButton,
                                              .timeout = kWaitDialogSeconds});
    pending->waitDialog = tips::getCurShowTips();
    // The other fields hold the SDK's token.
    cclogex("order request ", request.serial, ": goods ", request.goods.itemId, ", amount ", request.amount);
    const auto answered = [number = getOrderId](KMHttpPostFile& post, bool ok, int, int) {
        if (number == getOrderId) takeReply(post, ok);
    };
    if (KMHttpRequest::HttpPost(settings().g_GamePayOrderUrl, request.fields, answered, kOrderTimeout)) return;
    endRequest();
    KMTimer::delayCall(kPostTimer, kPostDelay, [] { warn("提交订单失败，请稍后再试。"); });
}

void requestOrder(const PayGoods& goods, double amount, const std::function<void()>& onOrdered) {
    if (!ObjectManager::getSelfObject() || refuseSecondPurchase()) return;
    pending = Pending{PayOrderRequest(goods, amount), onOrdered, stillAwaited()};
    ++getOrderId;
    KMTimer::delayCall(kPostTimer, kPostDelay, postOrder);
}

void confirmPrice(const PayGoods& goods, const std::function<void()>& onOrdered) {
    if (!(goods.price > 0)) return requestOrder(goods, 0, onOrdered);
    const std::string what = goods.name.empty() ? valueToString(goods.gold, "元宝") : escapeRichText(goods.name);
    TipsLayer::Instance().showWarning(valueToString("你确定要花", goods.price, "元购买", what, "吗？"),
                                      [=] { requestOrder(goods, goods.price, onOrdered); });
}

void fillInGold(PayGoods& goods) {
    if (goods.gold <= 0) goods.gold = Value(goods.price * PayShopConf::kGoldPerYuan).toInt64();
}

}  // namespace

void payProcess(PayGoods goods, std::function<void()> onOrdered) {
    if (refuseSecondPurchase()) return;
    fillInGold(goods);
    if (goods.name.empty()) goods.name = valueToString(goods.gold, "元宝");
    if (goods.description.empty()) goods.description = goods.name;
    if (!Platform::isAndroid() && (goods.productId.empty() || goods.productId == "0"))
        return warn("购买失败，此商品还未对外出售。");
    payProcess2Svr(std::move(goods), std::move(onOrdered));
}

void payProcess2Svr(PayGoods goods, std::function<void()> onOrdered) {
    if (refuseSecondPurchase()) return;
    fillInGold(goods);
    // The client has no form for the real-name registration, so that step passes at once.
    if (std::exchange(login_deal::shiming_pay, false)) login_deal::shiming = 1;
    confirmPrice(goods, onOrdered);
}

std::optional<std::string> getPayCheckEncodeUrl() {
    const std::string& url = settings().g_GamePayOrderUrl;
    if (url.size() < kShortestUrl) return std::nullopt;
    return url.substr(0, url.rfind('/')) + "/sign_order";
}

void nativePayGetCheckUrl() { callJavaGameInterfaceSetResult(getPayCheckEncodeUrl().value_or("")); }

void cancelOrderRequest() {
    KMTimer::killTimer(kPostTimer);
    if (pending) endRequest();
}

}  // namespace JavaGameInterface

}  // namespace vuro
