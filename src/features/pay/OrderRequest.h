#pragma once

#include "features/pay/PayOrderInfo.h"
#include "features/pay/PayOrders.h"

namespace vuro {

// What the pay server is asked for an order.
struct PayOrderRequest {
    PayOrderRequest(PayGoods wanted, double amount);

    PayOrderInfo acceptedWith(const Value& reply) const;

    PayGoods goods;
    double amount;
    std::string serial, info;
    int64_t madeAt;
    Value fields;
};

}  // namespace vuro
