#pragma once

#include <cstdint>

// What buying silver costs.
namespace vuro::BuyMoneyConf {

inline constexpr int kLastCount = 300;

// Gold. Purchases count from 0; one outside the table costs as much as the last.
constexpr int getNeedGoldByCount(int64_t count) {
    if (count < 0 || count > kLastCount) count = kLastCount;
    int step = 1;
    while (count > 0) count -= ++step + 1;  // the price of step k holds for k + 1 purchases
    return 10 * step;
}

}  // namespace vuro::BuyMoneyConf
