#include "features/teaching/register.h"

#include "core/Features.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/LessonEvents.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/teaching/FightHints.h"
#include "features/teaching/ShowCombat.h"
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

void connectHints(LessonEvents::Hints& hints) {
    hints.CheckCmdBtn.connect(Guide::CheckCmdBtn);
    hints.SetGuideFight.connect(Guide::SetGuideFight);
    hints.ClearCmdGuide.connect(Guide::ClearCmdGuide);
    hints.DeleteFightGuide.connect(Guide::DeleteFightGuide);
}

void connectBouts(LessonEvents::Bouts& bouts) {
    bouts.testFight.connect(ShowCombat::testFight);
    bouts.RoundEnd.connect([] { ShowNodouble::isRunning() ? ShowNodouble::RoundEnd() : ShowCombat::RoundEnd(); });
    bouts.SelectPlayer.connect(ShowCombat::SelectPlayer);
    bouts.SetSkillGuide.connect(ShowCombat::SetSkillGuide);
    bouts.ClearSkillGuide.connect(ShowCombat::ClearSkillGuide);
    bouts.SetGuideFight.connect(ShowCombat::SetGuideFight);
    bouts.DeleteFightGuide.connect(ShowCombat::DeleteFightGuide);
}

void connectPeerless(LessonEvents::Peerless& peerless) {
    peerless.CheckTestFight = ShowNodouble::CheckTestFight;
    peerless.CheckTestFightBtn = ShowNodouble::CheckTestFightBtn;
    peerless.ClickNextStep.connect(ShowNodouble::ClickNextStep);
}

}  // namespace

void registerTeaching(Features& features) {
    connectHints(lessons().Guide);
    connectBouts(lessons().ShowCombat);
    connectPeerless(lessons().ShowNodouble);
    combatEvents().Close.connect(tidyUp);

    // For testers: --local-map --call TestPeerless3
    features.function("TestPeerless1", [] { ShowNodouble::testFight(1); });
    features.function("TestPeerless2", [] { ShowNodouble::testFight(2); });
    features.function("TestPeerless3", [] { ShowNodouble::testFight(3); });
    features.function("TestPeerless4", [] { ShowNodouble::testFight(4); });
}

}  // namespace vuro
