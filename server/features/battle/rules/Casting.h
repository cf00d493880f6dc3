#pragma once

#include "server/features/battle/rules/Round.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

// One use of a skill on a target that it may aim at, with its costs and the blows that answer or follow it.
void useSkill(Round& round, Fighter& caster, const Skill& skill, Fighter& target, Attack::Manner manner,
              const std::vector<int>& followers = {});

}  // namespace vuro::server::battle
