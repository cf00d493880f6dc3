#pragma once

#include "core/constants/Objects.h"
#include "features/battle/Fights.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/teaching/FightHints.h"
#include "features/teaching/FightPointers.h"
#include "features/teaching/ShowCombat.h"
#include "features/teaching/peerless/ShowNodouble.h"

namespace vuro {

// In a teaching fight its lesson answers; in any other, the tutorial's hints.
class Teacher final : public FightTeacher {
public:
    void CheckCmdBtn(int kind) override { teaches() ? ShowCombat::SetSkillGuide() : Guide::CheckCmdBtn(kind); }
    void ClearCmdGuide() override { teaches() ? FightPointers::leaveButtons() : Guide::ClearCmdGuide(); }
    void SetGuideFight(int kind, bool targetChosen) override {
        teaches() ? ShowCombat::SetGuideFight() : Guide::SetGuideFight(kind, targetChosen);
    }
    void DeleteFightGuide() override { FightPointers::leaveFighters(); }
    void ClearSkillGuide() override { FightPointers::leaveButtons(); }

    bool takesButton(int code) override { return !teaches() || ShowCombat::takesButton(code); }
    std::optional<int64_t> taughtSkill(int kind) override {
        if (!teaches() || Fights::round() != 1 || kind != OBJECT_HUMAN) return std::nullopt;
        return TCombatUI::getSkillFirst(kind);
    }
    void skillPicked() override {
        if (teaches()) ShowCombat::skillPicked();
    }
    bool takesTarget() override { return !teaches() || ShowCombat::takesTarget(); }
    bool playsCommand() override {
        if (teaches()) ShowCombat::SelectPlayer();
        return teaches();
    }
    bool takesAutoButton() override { return !teaches() || ShowCombat::takesAutoButton(); }
    bool waitsForever() override { return teaches(); }

    void testFight(int test) override { ShowCombat::testFight(test); }
    void RoundEnd() override {
        if (teaches()) ShowNodouble::isRunning() ? ShowNodouble::RoundEnd() : ShowCombat::RoundEnd();
    }

    bool CheckTestFight(int iconTag) override { return ShowNodouble::CheckTestFight(iconTag); }
    bool CheckTestFightBtn() override { return ShowNodouble::CheckTestFightBtn(); }
    void ClickNextStep() override { ShowNodouble::ClickNextStep(); }

private:
    static bool teaches() { return Fights::isTeaching(); }
};

}  // namespace vuro
