#pragma once

#include "features/gifts/daily/DailyPacks.h"
#include "features/rewards/parts/ClaimButton.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/PageParts.h"

namespace vuro {

// Draws the layout "gifts/FreeGift" of a daily page.
inline void showFreeGift(const PageParts& page, int freeGift) {
    const bool taken = DailyPacks::isTaken(freeGift);
    showClaimButton(page.get("mfjlBtn"), &page.get("ylqImg"), taken ? ClaimState::Claimed : ClaimState::Claimable,
                    [freeGift] { DailyPacks::order(freeGift); });
    Func::SetRedCircle(&page.get("mfjlBtn"), !taken);
}

}  // namespace vuro
