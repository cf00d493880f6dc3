#include "features/teaching/Teacher.h"

#include "features/battle/Fights.h"
#include "features/battle/commands/CommandState.h"
#include "features/guide/Guide.h"
#include "features/teaching/FightHints.h"
#include "features/teaching/ShowCombat.h"
#include "features/teaching/peerless/ShowNodouble.h"

namespace vuro {

using Fights::isTeaching;

void Teacher::CheckCmdBtn(int kind) { isTeaching() ? ShowCombat::SetSkillGuide() : Guide::CheckCmdBtn(kind); }

void Teacher::ClearCmdGuide() { isTeaching() ? ShowCombat::ClearSkillGuide() : Guide::ClearCmdGuide(); }

void Teacher::SetGuideFight(int kind, bool targetChosen) {
    isTeaching() ? ShowCombat::SetGuideFight() : Guide::SetGuideFight(kind, targetChosen);
}

void Teacher::DeleteFightGuide() { Guide::DeleteFightGuide(); }

void Teacher::ClearSkillGuide() { ShowCombat::ClearSkillGuide(); }

bool Teacher::takesButton(int code) { return !isTeaching() || ShowCombat::takesButton(code); }

std::optional<int64_t> Teacher::taughtSkill(int kind) {
    if (!isTeaching() || Fights::round() != 1 || kind != OBJECT_HUMAN) return std::nullopt;
    return TCombatUI::getSkillFirst(kind);
}

void Teacher::skillPicked() {
    if (isTeaching()) ShowCombat::skillPicked();
}

bool Teacher::takesTarget() { return !isTeaching() || ShowCombat::takesTarget(); }

bool Teacher::playsCommand() {
    if (isTeaching()) ShowCombat::SelectPlayer();
    return isTeaching();
}

bool Teacher::takesAutoButton() { return !isTeaching() || ShowCombat::takesAutoButton(); }

bool Teacher::waitsForever() { return isTeaching(); }

void Teacher::testFight(int test) { ShowCombat::testFight(test); }

void Teacher::RoundEnd() {
    if (isTeaching()) ShowNodouble::isRunning() ? ShowNodouble::RoundEnd() : ShowCombat::RoundEnd();
}

bool Teacher::CheckTestFight(int iconTag) { return ShowNodouble::CheckTestFight(iconTag); }

bool Teacher::CheckTestFightBtn() { return ShowNodouble::CheckTestFightBtn(); }

void Teacher::ClickNextStep() { ShowNodouble::ClickNextStep(); }

}  // namespace vuro
