#pragma once

#include "config/items/ItemRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

class ItemGrid;

// Picks one of the bag's items that the acting fighter may use in this fight.
class FightItemUI final : public Page<FightItemUI> {
public:
    FightItemUI() : Page("FightItemUI") {}

    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void InitData();
    void createListView();
    void createListUnit(ItemGrid& cell, int index);
    void SetSelectItemIndex(int position);  // from 1

    std::vector<ItemRecord> data;
    bool SelItem = false;
};

}  // namespace vuro
