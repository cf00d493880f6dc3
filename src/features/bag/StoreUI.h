#pragma once

#include "features/bag/parts/ItemShelf.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The warehouse, a page at a time, beside the bag.
class StoreUI final : public Page<StoreUI> {
public:
    StoreUI();

    void moveAcross(const ItemRecord& record) const;  // into the page on screen, or from there to the bag
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { curStorePage_ = 0; }

    void tapped(const ItemRecord& record);
    void turnTo(int page);
    void getStoreListData();
    void toggleQuick();

    ItemSelection selection_;
    Weak<ItemShelf> shelf_;
    int curStorePage_ = 0;
    bool quick_ = false;
};

}  // namespace vuro
