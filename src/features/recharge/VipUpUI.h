#pragma once

#include "config/shop/VipLvConf.h"
#include "features/recharge/RechargeParts.h"
#include "ui/page/BasePage.h"
#include "ui/page/uisys.h"

namespace vuro {

// Congratulates on a new VIP level, and says what has changed with it.
class VipUpUI final : public Page<VipUpUI> {
public:
    VipUpUI() : Page("VipUpUI") {
        setStackPage();
        button("btnVipOk", [] { uisys::winUI::back(); });
    }

    void setVipLv(int level) {
        level_ = level;
        if (IsShow()) redraw();
    }

    void showSample() override { Show(), setVipLv(4); }

private:
    void AfterCreate() override { redraw(); }

    void redraw() {
        setText("txtVipLevel", valueToString("VIP", level_));
        showVipText(get("vipChanges"), VipLvUpConf::getDataById(level_).value_or(""));
    }

    int level_ = 1;
};

}  // namespace vuro
