#pragma once

#include <optional>

#include "config/Table.h"
#include "config/combat/skills/CharacterSkillsConf.h"

namespace vuro {

// What a level of a hero skill costs.
struct HeroSkillConsumeRow {
    int id = 0, level = 0;
    int count = 0;
    int itemid = 164;
    int tfd = 1;
};

namespace HeroSkillConsumeConf {

// By level, the same for every hero skill.
inline constexpr int kCounts[] = {1, 1, 1, 1, 1, 1, 1, 5, 5, 5, 5, 5, 5, 5, 8, 12, 12, 12, 18, 24};

inline bool isHeroSkill(int skillId) {
    for (int job = 1; const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(job); job += 2) {
        if (std::ranges::count(tree->heroskill, skillId) > 0) return true;
    }
    return false;
}

inline std::optional<HeroSkillConsumeRow> getInfo(int skillId, int level) {
    const int* count = Table::numbered(kCounts, level);
    if (!count || !isHeroSkill(skillId)) return std::nullopt;
    return HeroSkillConsumeRow{skillId, level, *count};
}

}  // namespace HeroSkillConsumeConf

}  // namespace vuro
