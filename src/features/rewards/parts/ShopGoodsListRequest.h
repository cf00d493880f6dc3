#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// What the pay back-end sells for real money.
struct ShopGoods {
    enum Kind { Recharge, DailyLimited, MonthCard, YearCard, GrowthFund };

    // By ascending goods key. Each record has its kind as `type`, and its key as `weight` unless it has one.
    std::vector<Value> group(Kind kind) const;

    Value reply;
};

struct ShopGoodsListRequest {
    std::string timerId;  // names the asker: while its request runs, a further one is dropped
    std::string failureText, encodingText, contentText;  // without them it fails silently
    std::function<void()> onEnd;                         // after the goods or the notice
};

// Ends in `onGoods` or in one of the notices, and in neither after a relogin.
void requestShopGoods(ShopGoodsListRequest request, std::function<void(const ShopGoods&)> onGoods);
void cancelShopGoodsRequests();

}  // namespace vuro
