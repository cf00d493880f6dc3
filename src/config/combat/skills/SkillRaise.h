#pragma once

#include <cstdint>
#include <map>
#include <optional>

namespace vuro {

// What it takes to raise a job skill by one level. The skill screen shows it and the local server asks it.
struct SkillRaise {
    int roleLevel = 0;
    int64_t money = 0;
    int points = 1;

    // Nothing at the top level, and for a skill that isn't of this job's tree.
    static std::optional<SkillRaise> from(int job, int skillId, int level);

    struct Purse {
        int64_t money = 0, points = 0;
    };
    // Raises the skills (levels by id) by a level each in turn, for as long as the purse lasts, and returns the price.
    static SkillRaise all(int job, int roleLevel, Purse purse, std::map<int, int>& skills);
};

}  // namespace vuro
