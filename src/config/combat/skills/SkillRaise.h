#pragma once

#include <cstdint>
#include <optional>

namespace vuro {

// What it takes to raise a job skill by one level. The skill screen shows it and the local server asks it.
struct SkillRaise {
    int roleLevel = 0;
    int64_t money = 0;
    int points = 1;

    // Nothing at the top level, and for a skill that isn't of this job's tree.
    static std::optional<SkillRaise> from(int job, int skillId, int level);
};

}  // namespace vuro
