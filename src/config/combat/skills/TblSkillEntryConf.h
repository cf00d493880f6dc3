#pragma once

#include <optional>
#include <string_view>

namespace vuro {

// How a normal attack or a job skill is raised.
struct SkillEntryRow {
    int index = 0;  // the skill
    std::string_view fldName;
    int fldType = 0;       // 0 normal attack, 1 job skill
    int fldLevelFlag = 0;  // 1: has levels
    int fldDegreeFactor = 0;
    std::string_view fldObjectLevelLimit;  // "skill level|role level", joined by "<>"
    int fldPvx = 0;
    std::string_view fldSubIndexInfo;  // "skill level:skill that is played from there on", joined by "<>"
};

namespace TblSkillEntryConfig {

inline constexpr int kTopLevel = 25;

std::optional<SkillEntryRow> getInfo(int skillId);

// The role level of the band that holds this skill level, or of the first band; 0 for a skill without bands.
int getSkillLevelLimit(int skillId, int skillLevel);
// The same, but 0 below the first band: what a role must have reached to own this skill level.
int roleLevelNeeded(int skillId, int skillLevel);

}  // namespace TblSkillEntryConfig

}  // namespace vuro
