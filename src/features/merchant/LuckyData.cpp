#include "features/merchant/LuckyData.h"

#include "config/shop/BuyMoneyConf.h"
#include "config/shop/VipConf.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro::LuckyData {
namespace {

constexpr int kAtOnce = 10;

int buyTimes = 0;

void setBuyTimes(int count) {
    buyTimes = std::clamp(count, 0, VipConf::getBuyCopper(ObjectManager::myVip()));
    UIManager::callShownUIFunction("LuckyTank", "update");
}

}  // namespace

int getBuyTimes() { return buyTimes; }

int64_t rewardsMoney(int purchase) {
    return 20000 + int64_t{100} * ObjectManager::myLevel() + int64_t{1160} * purchase;
}

Bargain countTenNeedGoldAndMoney(int firstPurchase) {
    Bargain sum;
    for (int purchase = firstPurchase; purchase < firstPurchase + kAtOnce; ++purchase) {
        sum.gold += BuyMoneyConf::getNeedGoldByCount(purchase);
        sum.money += rewardsMoney(purchase);
    }
    return sum;
}

void vipBuyMoney() { NetSendScript("vipBuyMoney"); }
void buyMoney10Times() { NetSendScript("buyMoney10Times"); }
void sendBuyMoneyInfo() { NetSendScript("sendBuyMoneyInfo"); }

void update(const Value& reply) {
    if (const auto count = reply["buyTimes"].maybeInt()) setBuyTimes(*count);
    if (reply["coins"].toNumber() > 0) updateView(Value(reply).set("buyTimes", {}));
}

void boughtTen(const Value& reply) {
    setBuyTimes(buyTimes + kAtOnce);
    updateView(reply);
}

void updateView(const Value& reply) { UIManager::callShownUIFunction("LuckyTank", "showLog", reply); }

void Reset() { buyTimes = 0; }

}  // namespace vuro::LuckyData
