#pragma once

#include <cstdint>
#include <optional>

#include "core/constants/Player.h"

namespace vuro {
struct ItemRow;
}

// What client and server both know of prices.
namespace vuro::PricesConf {

struct Price {
    int coin = 0;  // g_COINS_…
    int64_t amount = 0;
    bool operator==(const Price&) const = default;
};

inline constexpr int kBagCellsAStep = 5;
inline constexpr int kMostAtOnce = 999;  // of what is bought where it is missing

// Of the next cells, given those that are open; nothing when no more can be opened.
std::optional<Price> ofBagCells(int openCells);
std::optional<Price> ofStorePage(int openCells);

// Bound gold buys goods, but nothing that is as good as silver.
bool takesBoundGold(const ItemRow& goods);

// What one gold ingot is exchanged for; 0 for a currency that can't be had so.
constexpr int perGold(int coin) { return coin == g_COINS_MONEY ? 10'000 : coin == g_COINS_GMONEY ? 100 : 0; }

}  // namespace vuro::PricesConf
