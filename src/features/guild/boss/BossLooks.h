#pragma once

#include "config/guild/FactionBossConf.h"
#include "engine/scene/Node.h"

// What the two windows of the guild boss draw alike. Each replaces what the panel held.
namespace vuro::BossLooks {

void showFigure(Node& panel, const FactionBossConf::Row& boss);
void UpdateReward(Node& panel, const FactionBossConf::Row& boss, float side, float gap);
float lifePercent(int64_t hp, int64_t maxHp);

}  // namespace vuro::BossLooks
