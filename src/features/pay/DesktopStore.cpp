#include "features/pay/DesktopStore.h"

#include "base/Json.h"
#include "core/Channel.h"
#include "core/platform/StandInReceipt.h"
#include "engine/io/Digest.h"
#include "engine/io/Store.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"
#include "features/login/login_deal.h"
#include "features/pay/DesktopStoreUI.h"
#include "features/pay/PayResults.h"

namespace vuro::DesktopStore {

namespace {

namespace StoreCode = JavaGameInterface::StoreCode;

constexpr char kUnfinishedKey[] = "unfinishedPurchases";

// {account, product, order} by transaction id.
Value purchasesIn(const std::string& stored) { return parseJson(stored).value_or(Value::table()); }

void keep(const std::string& transaction, const Value& purchase) {
    Store::changeString(kUnfinishedKey, [=](const std::string& stored) {
        return toJson(purchasesIn(stored).set(transaction, purchase));
    });
}

template <class... Fields>
void answer(int code, const Fields&... fields) {
    std::string text = valueToString("nativePayCallback,", code);
    ((text += valueToString(",", fields)), ...);
    KMGameInterface::getInstance().raiseCallback(std::move(text));
}

void handIn(const std::string& transaction, const Value& purchase) {
    answer(StoreCode::kPaid, purchase["product"], transaction, valueToString(kStandInReceiptPrefix, purchase["order"]));
}

void pay(const PayOrderInfo& order) {
    const std::string transaction = "T" + Digest::randomText(16);
    const Value purchase =
        Value::table({{"account", order.accountName}, {"product", order.item_ios_id}, {"order", order.svrOrderId}});
    keep(transaction, purchase);
    handIn(transaction, purchase);
}

}  // namespace

bool standsIn() { return !isOtherLogin() && !Platform::isAndroid() && !Platform::isIos(); }

bool isAsking() { return DesktopStoreUI::hasInstance() && DesktopStoreUI::getInstance().IsShow(); }

void showPay(const PayOrderInfo& order) {
    DesktopStoreUI::getInstance().ask(order.itemName, order.amount,
                                      [order](bool paid) { paid ? pay(order) : answer(StoreCode::kFailed); });
}

void payconfirm(const std::string& transaction) { keep(transaction, Value()); }

void restorepay() {
    if (!standsIn()) return;
    for (const auto& [transaction, purchase] : purchasesIn(Store::getString(kUnfinishedKey)).entries()) {
        if (purchase["account"] == login_deal::loginUserName) handIn(transaction.toText(), purchase);
    }
}

}  // namespace vuro::DesktopStore
