#pragma once

#include "engine/widget/Widget.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

// Lit and live while there is something to claim, else grey and deaf. Once claimed, it gives way to the stamp, if there
// is one. Its text is the caller's.
void showClaimButton(Widget& button, Node* stamp, ClaimState state, std::function<void()> claim);

// Runs `buy` when the player has the gold, else offers to recharge.
void buyWithGold(int64_t price, const std::function<void()>& buy);
void openRecharge();

}  // namespace vuro
