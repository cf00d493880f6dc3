#include "features/skills/SkillReminder.h"

#include "features/home/Home.h"
#include "model/skills/JobSkills.h"
#include "ui/kit/RedCircle.h"

namespace vuro::SkillReminder {

bool getRedCircleFlag() { return JobSkills::CheckCanLevelUp(); }

void setHomeUiSkillBtnStatus() {
    bool wanted = getRedCircleFlag();
    asking(wanted);
    Func::SetRedCircle(Home::getChild("btnSkill"), wanted);
}

}  // namespace vuro::SkillReminder
