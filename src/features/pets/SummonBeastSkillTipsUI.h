#pragma once

#include "config/combat/SkillsConf.h"
#include "ui/cells/SkillTexts.h"
#include "ui/kit/baseFunc.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What a skill of a pet or of the baby does. A touch beside it closes it.
class SummonBeastSkillTipsUI final : public Page<SummonBeastSkillTipsUI> {
public:
    SummonBeastSkillTipsUI() : Page("SummonBeastSkillTipsUI") {}

    void showSkill(int skillId, int level = 1) {
        if (!SkillsConf::find(skillId)) return;
        skillId_ = skillId;
        level_ = level;
        Show();
    }

    void showTipsLayer(const Value& /*unused*/, int skillId) { showSkill(skillId); }

    void setTipsLayerPosition(float x) {  // of its middle, in the window
        if (Node* tip = bg()) tip->setPosition({x - tip->size().width * (0.5f - tip->anchor().x), tip->position().y});
    }

    void showSample() override { showSkill(10202, 5); }

private:
    void AfterCreate() override {
        AddMask(true);
        baseFunc::createSkillIcon(&get("icon"), skillId_);
        setText("txtName", SkillsConf::getSkillById(skillId_).name);
        setText("txtKind", valueToString(SkillTexts::kindOf(skillId_), "  ", level_, "级"));
        setText("txtDesc", SkillTexts::describe(skillId_, level_));
    }

    int skillId_ = 1001, level_ = 1;
};

}  // namespace vuro
