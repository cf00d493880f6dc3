/*
 * Registers the three recharge windows under their names. "RechargeUI" is a second name for the
 * panel, while the other two windows take their record or level through an opener.
 */
#include "core/Features.h"
#include "features/recharge/RechargeGoodInfoUI.h"
#include "features/recharge/RechargeUIPanel.h"
#include "features/recharge/VipUpUI.h"

namespace vuro {

void registerRecharge(Features& features) {
    features.window<RechargeUIPanel>("RechargeUIPanel")
        .method("updateRecargeCards", &RechargeUIPanel::updateRecargeCards);
    features.alias("RechargeUI", "RechargeUIPanel");
    features.window<RechargeGoodInfoUI>("RechargeGoodInfoUI").opener("setData", &RechargeGoodInfoUI::setData);
    features.window<VipUpUI>("VipUpUI").opener("setVipLv", &VipUpUI::setVipLv);
}

}  // namespace vuro
