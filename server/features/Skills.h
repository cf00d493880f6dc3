#pragma once

#include <map>

#include "base/Value.h"

namespace vuro::server {

struct Role;

using SkillLevels = std::map<int, int>;  // by skill id

// The job's skills that the role's level has opened, passive ones too; their bonuses are in `attributesOf`.
SkillLevels skillsOf(const Role& role);

// Skills travel as column-keyed rows.
Value skillColumns();
Value skillRows(const SkillLevels& skills);

}  // namespace vuro::server
