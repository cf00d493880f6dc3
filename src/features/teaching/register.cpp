#include "core/Features.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/teaching/Teacher.h"
#include "features/teaching/peerless/ShowNodouble.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

// However a fight ends, nothing of its lesson stays.
void tidyUp() {
    Guide::RemoveEffect();
    if (!combat().test) return;
    ShowNodouble::forget();
    UIManager::closeUI("NpcTalkUI");
    Home::ShowPanelHead(true);
}

}  // namespace

void registerTeaching(Features& features) {
    fightTeacher = std::make_unique<Teacher>();
    combatEvents().Close.connect(tidyUp);

    // For testers: --local-map --call TestPeerless3
    features.function("TestPeerless1", [] { ShowNodouble::testFight(1); });
    features.function("TestPeerless2", [] { ShowNodouble::testFight(2); });
    features.function("TestPeerless3", [] { ShowNodouble::testFight(3); });
    features.function("TestPeerless4", [] { ShowNodouble::testFight(4); });
}

}  // namespace vuro
