#pragma once

#include "features/battle/fight/FightTeacher.h"

namespace vuro {

// In a teaching fight its lesson answers; in any other, the tutorial's hints.
class Teacher final : public FightTeacher {
public:
    void CheckCmdBtn(int kind) override;
    void ClearCmdGuide() override;
    void SetGuideFight(int kind, bool targetChosen) override;
    void DeleteFightGuide() override;
    void ClearSkillGuide() override;

    bool takesButton(int code) override;
    std::optional<int64_t> taughtSkill(int kind) override;
    void skillPicked() override;
    bool takesTarget() override;
    bool playsCommand() override;
    bool takesAutoButton() override;
    bool waitsForever() override;

    void testFight(int test) override;
    void RoundEnd() override;

    bool CheckTestFight(int iconTag) override;
    bool CheckTestFightBtn() override;
    void ClickNextStep() override;
};

}  // namespace vuro
