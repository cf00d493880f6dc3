#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Congratulates on a new VIP level, and says what has changed with it.
class VipUpUI final : public Page<VipUpUI> {
public:
    VipUpUI();

    void setVipLv(int level);
    void showSample() override { Show(), setVipLv(4); }

private:
    void AfterCreate() override { redraw(); }
    void redraw();

    int level_ = 1;
};

}  // namespace vuro
