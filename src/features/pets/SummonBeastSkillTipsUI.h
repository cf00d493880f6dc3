#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What a skill of a pet or of the baby does. A touch beside it closes it.
class SummonBeastSkillTipsUI final : public Page<SummonBeastSkillTipsUI> {
public:
    SummonBeastSkillTipsUI() : Page("SummonBeastSkillTipsUI") {}

    void showSkill(int skillId, int level = 1);
    void showTipsLayer(const Value& /*unused*/, int skillId) { showSkill(skillId); }
    void setTipsLayerPosition(float x);  // of its middle, in the window
    void showSample() override { showSkill(10202, 5); }

private:
    void AfterCreate() override;

    int skillId_ = 1001, level_ = 1;
};

}  // namespace vuro
