/*
 * Shows the changes that come with a VIP level in a scrolling text. setVipLv() stores the new
 * level and, if known, the one before, and both choose the text; a hidden window draws them when
 * it is created.
 */
#pragma once

#include <algorithm>

#include "base/Text.h"
#include "config/shop/VipLvConf.h"
#include "engine/widget/ScrollView.h"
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

    void setVipLv(int level, std::optional<int> before) {
        level_ = level;
        before_ = before;
        if (IsShow()) redraw();
    }

    void showSample() override { Show(), setVipLv(4, {}); }

private:
    void AfterCreate() override { redraw(); }

    void redraw() {
        setText("txtVipLevel", valueToString("VIP", level_));
        const std::string text = VipLvUpConf::getDataById(level_, before_).value_or("");
        auto& view = get<ScrollView>("vipChanges");
        // Two "<br>" make three parts, and with one spare row that is 4 * 25 = 100. The inner size
        // is set before the text goes in, because showVipText() lays it out by the panel's size.
        const float needed = kRowHeight * static_cast<float>(split(text, "<br>").size() + 1);
        view.setInnerSize({view.width(), std::max(view.height(), needed)});
        showVipText(view.content(), text);
        view.jumpToTop();
    }

    static constexpr float kRowHeight = 25;

    int level_ = 1;
    std::optional<int> before_;
};

}  // namespace vuro
