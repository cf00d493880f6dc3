#pragma once

#include "features/bag/parts/ItemSlot.h"
#include "model/items/BackpackData.h"
#include "ui/page/BasePage.h"

namespace vuro {

class TableViewWrap;

// A grid of those bag items that qualify, of which the player picks one and submits it. It follows the bag.
class PickerPage : public BasePage {
protected:
    PickerPage(std::string name, Vec2 tipCorner);

    virtual bool offers(const ItemRecord& record) const = 0;
    virtual void submit() = 0;

    void AfterCreate() override;
    void refill();
    void selectOnlyOne();  // of a single item there is no choice

    ItemSelection selection_;
    bool neverShrinks_ = false;  // the grid keeps the most cells that it has had

private:
    void pick(const ItemRecord& record);

    Vec2 tipCorner_;
    ItemList items_;
    int cells_ = 0;
    TableViewWrap* view_ = nullptr;
};

}  // namespace vuro
