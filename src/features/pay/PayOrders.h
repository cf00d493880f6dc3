#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"

// Buying for money: the player confirms, the pay server makes an order, the store takes the money (PayResults.h goes on
// from there), and the game server delivers. There is one purchase at a time.
namespace vuro {

struct PayGoods {
    int64_t itemId = 0;
    double price = 0;  // yuan
    int64_t gold = 0;  // with the gift
    std::string name, description;
    std::string productId;  // in the store
    int type = 0;

    static PayGoods from(const Value& goodsRecord);  // of the shop's goods list
};

namespace JavaGameInterface {

// `onOrdered` runs when the pay server has accepted the order, which is before anything is paid.
void payProcess(PayGoods goods, std::function<void()> onOrdered = {});
void payProcess2Svr(PayGoods goods, std::function<void()> onOrdered = {});  // without asking whether the store sells it

std::optional<std::string> getPayCheckEncodeUrl();
void nativePayGetCheckUrl();

void cancelOrderRequest();  // its reply is dropped

}  // namespace JavaGameInterface

inline void payForGoods(const Value& goodsRecord) { JavaGameInterface::payProcess(PayGoods::from(goodsRecord)); }

}  // namespace vuro
