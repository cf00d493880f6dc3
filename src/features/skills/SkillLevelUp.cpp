#include "features/skills/SkillLevelUp.h"

#include "config/combat/SkillsConf.h"
#include "engine/widget/Label.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "model/skills/ObjSkillData.h"
#include "ui/cells/SkillTexts.h"
#include "ui/kit/baseFunc.h"
#include "ui/notice/Tell.h"

namespace vuro {
namespace {

using JobSkills::Obstacle;

constexpr Color kInk{0x3A, 0x2A, 0x1A}, kCinnabar{0xB2, 0x32, 0x22};

}  // namespace

SkillLevelUp::SkillLevelUp() : Page("SkillLevelUp") {
    button("btnUp", [this] { raise(); });
}

std::string SkillLevelUp::objectionTo(int skillId) {
    switch (JobSkills::obstacleTo(skillId)) {
        case Obstacle::NotLearnt: return "尚未习得";
        case Obstacle::TopLevel: return "已经不能再提升了";
        case Obstacle::RoleLevel:
            return valueToString("需要人物等级达到", JobSkills::nextRaise(skillId)->roleLevel, "级");
        case Obstacle::Points: return "技能点不足";
        case Obstacle::Money: return "银两不足";
        case Obstacle::None: break;
    }
    return {};
}

void SkillLevelUp::AfterCreate() {
    baseFunc::createSkillIcon(&get("icon"), skillId_);
    setText("txtName", SkillsConf::getSkillById(skillId_).name);
    setText("txtKind", SkillTexts::kindOf(skillId_));
    watch(OwnPlayer::getInstance().numbersChanged, [this] { refresh(); });
    watch(ObjSkillData::getInstance().changed, [this](int64_t) { refresh(); });
    refresh();
}

void SkillLevelUp::refresh() {
    const int level = std::max(JobSkills::levelOf(skillId_), 1);
    const auto raise = JobSkills::nextRaise(skillId_);
    setText("now__title", valueToString(level, "级效果"));
    setText("now__desc", SkillTexts::describe(skillId_, level));
    get("next").setVisible(raise.has_value());
    setText("next__title", "下一级效果");
    if (raise) setText("next__desc", SkillTexts::describe(skillId_, level + 1));

    const std::string objection = objectionTo(skillId_);
    const std::string price = raise ? valueToString("消耗", raise->points, "技能点、", raise->money, "银两") : "";
    setText("txtNeed", valueToString(price, price.empty() || objection.empty() ? "" : "\n", objection));
    get<Label>("txtNeed").setColor(objection.empty() ? kInk : kCinnabar);
    get("btnUp").setEnabled(raise.has_value());
}

void SkillLevelUp::raise() const {
    const std::string objection = objectionTo(skillId_);
    objection.empty() ? JobSkills::requestRaise(skillId_) : tell(objection);
}

}  // namespace vuro
