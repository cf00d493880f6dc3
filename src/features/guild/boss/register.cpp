/*
 * Hooks the guild boss into the client: its windows, the script messages that feed GuildBoss, and
 * two signals. A state change rechecks the activities' red dot, and the loss of the guild data
 * resets the boss model.
 */
#include "core/Features.h"
#include "features/guild/boss/FactionBoss.h"
#include "features/guild/boss/FactionBossMessage.h"
#include "features/guild/boss/FactionBossRank.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildBoss.h"

namespace vuro {

void registerGuildBoss(Features& features) {
    features.window<FactionBoss>("FactionBoss");
    features.window<FactionBossRank>("FactionBossRank");
    features.window<FactionBossMessage>("FactionBossMessage");
    features.script("S32", GuildBoss::SetData);
    features.script("S33", GuildBoss::setRanking);
    GuildBoss::events().stateChanged.connect([] { Activities::checkRedCircle(); });
    Guild::events().cleared.connect(GuildBoss::Reset);
}

}  // namespace vuro
