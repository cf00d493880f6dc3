#pragma once

#include "core/constants/Baby.h"
#include "features/baby/skills/BabySkillTree.h"
#include "model/baby/BabyRequests.h"

namespace vuro {

// The beast-control skills, by which the baby strengthens the player's pets.
class BabyYuShouSkill final : public BabySkillTree, public Single<BabyYuShouSkill> {
public:
    BabyYuShouSkill()
        : BabySkillTree("BabyYuShouSkill", "BabyYuShouSkillDesc",
                        {BabyYuShouSkillConf::getData(), g_BABY_YUSHOU_SKILL, "BabyYuShouSkillUnit",
                         BabyRequests::raiseTamingSkill}) {}
};

}  // namespace vuro
