#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Sells a part of a stack at the item's offer price. Show it, then name the stack.
class ItemSellUI final : public Page<ItemSellUI> {
public:
    ItemSellUI();

    void InitData(int64_t oid);
    void SetSellCount(int64_t count);
    void showSample() override;

private:
    struct Sale {
        int64_t id = 0, price = 0;
        int maxCount = 0, sell = 0;
    };

    void AfterCreate() override { sale_ = {}; }
    void sell();

    Sale sale_;
};

}  // namespace vuro
