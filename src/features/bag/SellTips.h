#pragma once

#include "config/items/ItemRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Sells a stack, or a part of it, at the price that the shop buys it back for.
class SellTips final : public Page<SellTips> {
public:
    SellTips();

    void show(const ItemRecord& record);
    void showSample() override { show({.id = 303, .count = 12}); }

private:
    void AfterCreate() override;
    void BeforeClose() override { data_.reset(); }

    void setCntLabel(int64_t count);
    void sell();

    std::optional<ItemRecord> data_;
    int sellCnt_ = 0;
    int64_t priceNum_ = 0;
};

}  // namespace vuro
