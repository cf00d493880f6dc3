#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class TableViewWrap;

// Gold and the cards for money, beside the VIP level and its privileges.
class RechargeUIPanel final : public Page<RechargeUIPanel> {
public:
    RechargeUIPanel();

    void updateRecargeCards();  // what may be bought has changed
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { goods_.clear(); }

    void requestGoods();
    void fill(Widget& tile, const Value& record);
    void setGold();
    void updateVip();
    void updateMonthCardInfo();
    void showPrivileges(int level);

    std::vector<Value> goods_;
    TableViewWrap* view_ = nullptr;
    int shownLevel_ = 1;
    bool sample_ = false;
};

}  // namespace vuro
