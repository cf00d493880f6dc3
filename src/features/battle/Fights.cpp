#include "features/battle/Fights.h"

#include "features/battle/fight/CombatState.h"

namespace vuro::Fights {

bool isShown() { return combat().Layer != nullptr; }

bool isWatching() { return combat().begin.View(); }

bool isReplay() { return combat().videoPlay; }

int round() { return combat().bout; }

Events& events() {
    static Events signals;
    return signals;
}

}  // namespace vuro::Fights
