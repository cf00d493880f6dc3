#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// The skill tab of the baby window: it hosts a sub page for each kind of skill.
class BabySkill final : public BabyTabPage, public Single<BabySkill> {
public:
    BabySkill();

private:
    void AfterCreate() override;
    void setSkillType(int type);

    int type_ = 1;
};

}  // namespace vuro
