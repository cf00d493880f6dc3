/*
 * Shows what a VIP level brings; a new level redraws the window only while it is up, and a level
 * without a text leaves the panel empty.
 */
#include "features/recharge/VipUpUI.h"

#include "config/shop/VipLvConf.h"
#include "features/recharge/RechargeParts.h"
#include "ui/page/uisys.h"

namespace vuro {

VipUpUI::VipUpUI() : Page("VipUpUI") {
    setStackPage();
    button("btnVipOk", [] { uisys::winUI::back(); });
}

void VipUpUI::setVipLv(int level) {
    level_ = level;
    if (IsShow()) redraw();
}

void VipUpUI::redraw() {
    setText("txtVipLevel", valueToString("VIP", level_));
    showVipText(get("vipChanges"), VipLvUpConf::getDataById(level_).value_or(""));
}

}  // namespace vuro
