#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// One of the goods that are sold for money. It closes when the order is made.
class RechargeGoodInfoUI final : public Page<RechargeGoodInfoUI> {
public:
    RechargeGoodInfoUI();

    void setData(const Value& goodsRecord);
    void showSample() override;

private:
    void AfterCreate() override { redraw(); }
    void Reset() override { record_ = {}; }
    void redraw();

    Value record_;
};

}  // namespace vuro
