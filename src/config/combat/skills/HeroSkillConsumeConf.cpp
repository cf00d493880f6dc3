/*
 * Prices a level of a hero skill from one list of counts, after checking that some job's tree
 * holds the skill. Level 8 costs 5 and level 20 costs 24; beyond that there is no price.
 */
#include "config/combat/skills/HeroSkillConsumeConf.h"

#include "config/Table.h"
#include "config/combat/skills/CharacterSkillsConf.h"

namespace vuro {
namespace {

// By level, the same for every hero skill.
constexpr int kCounts[] = {1, 1, 1, 1, 1, 1, 1, 5, 5, 5, 5, 5, 5, 5, 8, 12, 12, 12, 18, 24};

bool isHeroSkill(int skillId) {
    // Both jobs of a class have the same tree, so the odd ones are enough; the null after job 13
    // ends the loop.
    for (int job = 1; const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(job); job += 2) {
        if (std::ranges::count(tree->heroskill, skillId) > 0) return true;
    }
    return false;
}

}  // namespace

std::optional<HeroSkillConsumeRow> HeroSkillConsumeConf::getInfo(int skillId, int level) {
    const int* count = Table::numbered(kCounts, level);
    if (!count || !isHeroSkill(skillId)) return std::nullopt;
    return HeroSkillConsumeRow{skillId, level, *count};
}

}  // namespace vuro
