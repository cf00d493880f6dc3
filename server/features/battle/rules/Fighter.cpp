#include "server/features/battle/rules/Fighter.h"

#include <algorithm>

#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

const Skill* Fighter::skill(int id) const {
    const auto found = std::ranges::find(skills, id, &Skill::id);
    return found == skills.end() ? nullptr : &*found;
}

const Skill& Fighter::normalAttack() const {
    static constexpr Skill kMelee{kMeleeAttack};
    const auto found = std::find_if(skills.rbegin(), skills.rend(), isNormalAttack);
    return found == skills.rend() ? kMelee : *found;
}

const Skill* Fighter::peerlessSkill() const {
    const auto found = std::ranges::find_if(skills, isPeerless);
    return found == skills.end() ? nullptr : &*found;
}

const Status* Fighter::status(int id) const {
    const auto found = std::ranges::find(statuses, id, &Status::id);
    return found == statuses.end() ? nullptr : &*found;
}

}  // namespace vuro::server::battle
