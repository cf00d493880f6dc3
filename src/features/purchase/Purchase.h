#pragma once

#include <cstdint>
#include <functional>
#include <optional>

// "You lack this: buy it?" One dialog makes all of these offers, for gold ingots.
//
// A continuation belongs to its offer. It runs once, when what was bought has arrived, and never after the dialog was
// cancelled or replaced, the link was lost or the role has left.
namespace vuro::Purchase {

using Continuation = std::function<void()>;

struct Product {
    int id = 0, itemid = 0;
    int64_t price = 0;
};

void aotoBuyItemById(int itemId, int count, Continuation then);
void autoExchangeMoney(int64_t missing, Continuation then);
void autoExchangeGoldCoin(int64_t missing, Continuation then);

// The player may change the count.
void showStarGeneralBuyById(int itemId, int count);
void showStarGeneralBuy(const Product& product, int count);

// Answers once, at once or later; with nothing when the mall doesn't sell the item.
void requestProductInfoByItemId(int itemId, std::function<void(std::optional<Product>)> answer);

int64_t purseFor(int64_t price);  // of goods: the bound gold when it suffices, and else the gold
void offerRecharge();             // when gold itself is what is missing

}  // namespace vuro::Purchase
