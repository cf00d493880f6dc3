#include "features/battle/Fights.h"

#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"

namespace vuro::Fights {

bool isShown() { return combat().Layer != nullptr; }

int round() { return combat().bout; }

void showChat(int64_t charId, std::string_view text, const BubbleChoice& bubble) {
    if (TFighter* fighter = TCombat::getActorByCharid(charId)) fighter->marks.setTalkInfo(text, bubble);
}

bool isTeaching() { return combat().test.has_value(); }

void leave() { isShown() ? EndFightNow() : TCombat::Close(); }

Events& events() {
    static Events signals;
    return signals;
}

}  // namespace vuro::Fights
