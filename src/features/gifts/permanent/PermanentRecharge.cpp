#include "features/gifts/permanent/PermanentRecharge.h"

#include "base/Find.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/gates/GameFunctionOpen.h"
#include "ui/kit/RedCircle.h"

namespace vuro::PermanentRecharge {

namespace {

constexpr int kGroup = HomeShortcuts::kPermanentRechargeGroup;
constexpr int kFirstIcon = 0, kAgainIcon = 51;

std::map<int, RechargeActivity> byPage;

}  // namespace

const RechargeActivity* data(int page) { return findValue(byPage, page); }

const RechargeTier* tierAt(int position) {
    const RechargeActivity* record = data(position < startTabIndex ? kFirstPage : kSecondPage);
    return record && size_t(position - 1) < record->tiers.size() ? &record->tiers[position - 1] : nullptr;
}

bool isClaimable(int position) {
    const RechargeTier* tier = tierAt(position);
    return tier && CheckRecharge(*tier) == ClaimState::Claimable;
}

void setData(int page, const RechargeActivity* record) {
    byPage.erase(page);
    HomeShortcuts::clearGroup(kGroup);
    if (record) {
        byPage[page] = *record;
        const HomeShortcutButton button{.btnType = page == kFirstPage ? kFirstIcon : kAgainIcon, .id = page};
        if (GameFunctionOpen::checkIconBtnShowById(g_shouChongIconBtnId, GameFunctionOpen::HeldIcon{kGroup, button}))
            HomeShortcuts::setHomeBtnData(kGroup, button);
    }
    HomeShortcuts::ShowHomeBtnData();
    changed();
}

void checkRedCircle() {
    bool red = false;
    for (int position = 1; position <= endTabIndex; ++position) red = red || isClaimable(position);
    Func::SetRedCircle(HomeShortcuts::unit(kGroup), red);
}

void reset() { byPage.clear(); }

}  // namespace vuro::PermanentRecharge
