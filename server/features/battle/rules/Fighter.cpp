/*
 * Looks up a fighter's skills and statuses; the pointers lead into its own vectors and hold only
 * until those change.
 */
#include "server/features/battle/rules/Fighter.h"

#include <algorithm>

#include "server/Collections.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

const Skill* Fighter::skill(int id) const { return findEntry(skills, id, &Skill::id); }

const Skill& Fighter::normalAttack() const {
    // Static, because the fallback is returned by reference. The search runs backwards, so the
    // last normal attack wins.
    static constexpr Skill kMelee{kMeleeAttack};
    const auto found = std::find_if(skills.rbegin(), skills.rend(), isNormalAttack);
    return found == skills.rend() ? kMelee : *found;
}

const Skill* Fighter::peerlessSkill() const { return firstWhere(skills, isPeerless); }

const Status* Fighter::status(int id) const { return findEntry(statuses, id, &Status::id); }

}  // namespace vuro::server::battle
