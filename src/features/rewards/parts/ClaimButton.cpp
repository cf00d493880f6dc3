#include "features/rewards/parts/ClaimButton.h"

#include "core/Channel.h"
#include "features/login/login_deal.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"

namespace vuro {

void showClaimButton(Widget& button, Node* stamp, ClaimState state, std::function<void()> claim) {
    const bool stamped = stamp && state == ClaimState::Claimed;
    if (stamp) stamp->setVisible(stamped);
    button.setVisible(!stamped);
    onTap(button, std::move(claim));
    button.setEnabled(state == ClaimState::Claimable);
}

void buyWithGold(int64_t price, const std::function<void()>& buy) {
    if (OwnPlayer::getInstance().getSelfGold() >= price) return buy();
    if (!isOtherLogin() || isOtherLoginOurUI())
        return TipsLayer::Instance().showWarning("元宝不足，是否前往充值？", openRecharge, {}, "确定");
    login_deal::g_PayOpen == 1 ? openRecharge() : tell("元宝不足，充值暂未开放");
}

void openRecharge() { UIManager::showUI("RechargeUIPanel"); }

}  // namespace vuro
