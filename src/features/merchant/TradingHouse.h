#pragma once

#include <cstdint>
#include <optional>

// What the idle task driver asks of the trading house, "SHBuyUI".
namespace vuro::TradingHouse {

struct Selection {
    int itemid = 0;
    int64_t price = 0;
};

double mBeginShowTime();                       // Clock::monotonic() of its last opening
std::optional<Selection> selecItemInfoData();  // nothing while it is closed
void gmItemBtn();                              // presses "buy", unless that was done since it opened

}  // namespace vuro::TradingHouse
