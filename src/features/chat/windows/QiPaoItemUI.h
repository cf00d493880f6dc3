#pragma once

#include <span>

#include "config/items/ItemRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The bag's items that unlock one style of chat bubble.
class QiPaoItemUI final : public Page<QiPaoItemUI> {
public:
    QiPaoItemUI();

    void ShowUIByData(std::span<const int> itemIds);
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void list(std::vector<ItemRecord> items);
    void use();

    std::vector<int> itemIds_;
    int64_t selectedOid_ = 0;
};

}  // namespace vuro
