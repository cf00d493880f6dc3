#pragma once

#include "config/guide/GuidestepConf.h"

namespace vuro::Guide {

// What the state of a window makes of a step: the player may have done already what it asks, or not yet what comes
// before it.
enum class Verdict { Show, Refuse, Next, Previous };

Verdict judgeOnPage(GuidestepRow& step);  // may give the step another target
Verdict judgeLineUp(const GuidestepRow& step);

int previousTarget(const GuidestepRow& step);

// Has the forging window select the guide's equipment.
void setForgeInfo(int id);

}  // namespace vuro::Guide
