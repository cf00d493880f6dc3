#pragma once

#include "config/items/ItemsConf.h"
#include "features/merchant/TradingHouse.h"
#include "ui/page/BasePage.h"

namespace vuro {

class Button;
class TableViewWrap;

// The trading house: common goods for silver.
class SHBuyUI final : public Page<SHBuyUI> {
public:
    SHBuyUI();

    // Opens on that item. A task that runs by itself goes on when it is bought: the window then closes.
    void setSelectItem(int itemId);
    void bought(int itemId, int count);

    double mBeginShowTime() const { return beginShowTime_; }
    std::optional<TradingHouse::Selection> selecItemInfoData() const;
    void buyOnce();

private:
    void AfterCreate() override;
    void BeforeClose() override { selected_ = nullptr, errand_ = 0; }

    void showKind(int kind);
    void search();
    void list(std::vector<const ItemRow*> goods);
    void fill(Button& row, const ItemRow& item);
    void select(const ItemRow* item);
    void setCount(int count);
    void updateMoney();
    void buy();

    std::vector<const ItemRow*> goods_;
    TableViewWrap* view_ = nullptr;
    const ItemRow* selected_ = nullptr;
    int count_ = 1, errand_ = 0;
    double beginShowTime_ = 0;
    bool asked_ = false;
};

}  // namespace vuro
