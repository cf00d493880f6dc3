#include "features/pets/SummonBeastSkillTipsUI.h"

#include "config/combat/SkillsConf.h"
#include "ui/cells/SkillTexts.h"
#include "ui/kit/baseFunc.h"

namespace vuro {

void SummonBeastSkillTipsUI::showSkill(int skillId, int level) {
    if (!SkillsConf::find(skillId)) return;
    skillId_ = skillId;
    level_ = level;
    Show();
}

void SummonBeastSkillTipsUI::setTipsLayerPosition(float x) {
    if (Node* tip = bg()) tip->setPosition({x - tip->size().width * (0.5f - tip->anchor().x), tip->position().y});
}

void SummonBeastSkillTipsUI::AfterCreate() {
    AddMask(true);
    baseFunc::createSkillIcon(&get("icon"), skillId_);
    setText("txtName", SkillsConf::getSkillById(skillId_).name);
    setText("txtKind", valueToString(SkillTexts::kindOf(skillId_), "  ", level_, "级"));
    setText("txtDesc", SkillTexts::describe(skillId_, level_));
}

}  // namespace vuro
