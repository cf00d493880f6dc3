#pragma once

#include "features/baby/skills/BabySkillTree.h"

namespace vuro {

// The combat skills, of which the baby may hold one.
class BabyZhanDouSkill final : public BabySkillTree, public Single<BabyZhanDouSkill> {
public:
    BabyZhanDouSkill();

private:
    bool isUnlocked(int skillId) const override;
    void showPanels() override;

    void choose();
};

}  // namespace vuro
