#pragma once

#include "base/Value.h"

// The money jar: silver for gold, as often as the VIP level allows. Purchases count from 0.
namespace vuro::LuckyData {

struct Bargain {
    int64_t gold = 0, money = 0;
};

int getBuyTimes();
int64_t rewardsMoney(int purchase);
Bargain countTenNeedGoldAndMoney(int firstPurchase);

void vipBuyMoney();
void buyMoney10Times();
void sendBuyMoneyInfo();

// What the server says.
void update(const Value& reply);
void boughtTen(const Value& reply);
void updateView(const Value& reply);

void Reset();

}  // namespace vuro::LuckyData
