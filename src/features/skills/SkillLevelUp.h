#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// One of the own skills: what it does now and a level higher, and what that level costs.
class SkillLevelUp final : public Page<SkillLevelUp> {
public:
    SkillLevelUp();

    void showSkill(int skillId) { skillId_ = skillId, Show(); }
    static std::string objectionTo(int skillId);  // why it can't be raised now, or nothing

private:
    void AfterCreate() override;
    void refresh();
    void raise() const;

    int skillId_ = 1001;
};

}  // namespace vuro
