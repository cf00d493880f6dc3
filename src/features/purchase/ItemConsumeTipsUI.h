#pragma once

#include "features/purchase/Purchase.h"
#include "ui/page/BasePage.h"

namespace vuro {

// It stays open until the goods have come, and the continuation lives only as long as it is.
class ItemConsumeTipsUI final : public Page<ItemConsumeTipsUI> {
public:
    struct Offer {
        Purchase::Product product;  // for an exchange, the currency's item at the price 1
        int count = 1;
        std::optional<int> coin;  // the currency, when it is an exchange
        Purchase::Continuation callBackFunc;
    };

    ItemConsumeTipsUI();

    void offer(Offer offer);
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void setCount(int count);
    void buy();
    void finish();

    int64_t price() const { return offer_.product.price * offer_.count; }
    int64_t amount() const;
    bool paysBoundGold() const;
    int64_t purse() const;  // that pays
    int64_t room() const;   // for the goods, in the bag
    int64_t held() const;

    Offer offer_;
    std::optional<int64_t> awaited_;  // what the player holds once the purchase has arrived
};

}  // namespace vuro
