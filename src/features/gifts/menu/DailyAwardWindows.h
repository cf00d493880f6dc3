#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The month card's days and its daily gold.
class MonthCardAwardUI final : public Page<MonthCardAwardUI> {
public:
    MonthCardAwardUI();
    void showSample() override;

private:
    void AfterCreate() override;
    void redraw() const;
};

// The daily reward that grows with the VIP level.
class VipAwardUI final : public Page<VipAwardUI> {
public:
    VipAwardUI() : Page("VipAwardUI") {}
    void showSample() override;

private:
    void AfterCreate() override;
    void setBtnLabel() const;
};

}  // namespace vuro
