/*
 * Sets the dot on the home button if either source has something to report, then emits changed so
 * that listeners can follow.
 */
#include "features/guild/GuildBadges.h"

#include "features/home/Home.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildChallenge.h"
#include "ui/kit/RedCircle.h"

namespace vuro::GuildBadges {

bool hasChallengePrize() { return GuildChallenge::checkRedCircle(); }

void FactionBtnRedCircle() {
    Func::SetRedCircle(Home::getChild("btnFaction"), Guild::checkHasApproval() || hasChallengePrize());
    changed();
}

}  // namespace vuro::GuildBadges
