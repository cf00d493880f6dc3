#include "ui/cells/SkillTexts.h"

#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "model/player/OwnSkillText.h"

namespace vuro::SkillTexts {

std::string_view kindOf(int skillId) {
    constexpr int kPassive = 2;
    const SkillRow& skill = SkillsConf::getSkillById(skillId);
    return skill.ws > 0 ? "无双技能" : skill.mtype == kPassive ? "被动技能" : "主动技能";
}

std::string describe(int skillId, int level) {
    const SkillRow& skill = SkillsConf::getSkillById(skillId);
    std::string text = Func::parseXingWeiSkillValue(skillId) + std::string(skill.desc2);
    if (!skill.addtionDesc.empty()) text += "\n" + std::string(skill.addtionDesc);
    return Func::parseAddtionDesc(text, level);
}

}  // namespace vuro::SkillTexts
