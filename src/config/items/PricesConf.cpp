/*
 * Works out what the next bag cells or store page cost from the number of open cells, and which
 * goods bound gold buys. Bag cells cost silver while fewer than 180 are open, and gold from there
 * on.
 */
#include "config/items/PricesConf.h"

#include <algorithm>

#include "config/items/ItemPlaces.h"
#include "config/items/ItemsConf.h"
#include "core/constants/Player.h"

namespace vuro::PricesConf {
namespace {

constexpr int kGoldFromCells = 180;
constexpr int kAsGoodAsSilver = 5000;
constexpr int64_t kSilverAStep = 100'000;
constexpr int kGoldForCells[] = {30, 50, 70, 90, 110, 130};

// By the pages that are open.
constexpr Price kStorePages[] = {{g_COINS_MONEY, 0},         {g_COINS_MONEY, 0},         {g_COINS_MONEY, 500'000},
                                 {g_COINS_MONEY, 1'000'000}, {g_COINS_MONEY, 2'000'000}, {g_COINS_COIN, 100},
                                 {g_COINS_COIN, 300}};

// Rounds up, so 1 to 5 cells make one step and 6 make two; a negative count makes none.
int stepsFor(int cells) { return (std::max(cells, 0) + kBagCellsAStep - 1) / kBagCellsAStep; }

}  // namespace

std::optional<Price> ofBagCells(int openCells) {
    if (openCells >= maxBackNum) return std::nullopt;
    if (openCells < kGoldFromCells)
        return Price{g_COINS_MONEY, kSilverAStep * stepsFor(openCells + kBagCellsAStep - kFirstBagCells)};
    // 180 open cells give step 0 and 30 gold, 185 give 50; from 205 on the price stays at the
    // last, 130.
    const size_t step = std::min<size_t>(stepsFor(openCells - kGoldFromCells), std::size(kGoldForCells) - 1);
    return Price{g_COINS_COIN, kGoldForCells[step]};
}

std::optional<Price> ofStorePage(int openCells) {
    const int pages = storePages(openCells);
    // An amount of 0 means a free page, unlike the empty result, which comes once seven pages are
    // open.
    return pages < std::ssize(kStorePages) ? std::optional(kStorePages[pages]) : std::nullopt;
}

bool takesBoundGold(const ItemRow& goods) {
    return goods.type == g_ITEM_TYPE_XIAO_HAO && goods.recoveryPrice < kAsGoodAsSilver;
}

}  // namespace vuro::PricesConf
