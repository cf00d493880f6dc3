#pragma once

#include <cstdint>
#include <optional>

// What client and server both know of prices.
namespace vuro::PricesConf {

struct Price {
    int coin = 0;  // g_COINS_…
    int64_t amount = 0;
    bool operator==(const Price&) const = default;
};

inline constexpr int kBagCellsAStep = 5;

// Of the next cells, given those that are open; nothing when no more can be opened.
std::optional<Price> ofBagCells(int openCells);
std::optional<Price> ofStorePage(int openCells);

int64_t perGold(int coin);  // what one gold ingot is exchanged for; 0 for a currency that can't be had so

}  // namespace vuro::PricesConf
