#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// A small window that uses one of a row of items on the baby.
class BabyItemPage : public BabyPage {
protected:
    BabyItemPage(std::string className, std::vector<int> items, int helpText);

    virtual void showInformation() = 0;
    void showChosenItem();
    void showProgress(std::string_view text, double share);

    int mItemId = 0;

private:
    void AfterCreate() override;

    void SelItem(int itemId);
    void UpdateInfo();

    std::vector<int> _itemList;
};

}  // namespace vuro
