#include "features/guild/GuildBadges.h"

#include "features/home/Home.h"
#include "model/guild/Guild.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"

namespace vuro::GuildBadges {

bool hasChallengePrize() {
    return UIManager::callExistUIFunction("FactionChallengePrise", "checkRedCircle").isTruthy();
}

void FactionBtnRedCircle() {
    Func::SetRedCircle(Home::getChild("btnFaction"), Guild::checkHasApproval() || hasChallengePrize());
    changed();
}

}  // namespace vuro::GuildBadges
