#include "config/combat/skills/SkillRaise.h"

#include "config/Table.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "config/combat/skills/TblSkillEntryConf.h"

namespace vuro {

std::optional<SkillRaise> SkillRaise::from(int job, int skillId, int level) {
    const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(job);
    const auto opens = tree ? tree->openLevelOf(skillId) : std::nullopt;
    const int* money = Table::numbered(SkillsConf::getSkillById(skillId).cost, level);
    if (!opens || !money || level >= TblSkillEntryConfig::kTopLevel) return std::nullopt;
    return SkillRaise{std::max(*opens, TblSkillEntryConfig::roleLevelNeeded(skillId, level + 1)), *money};
}

}  // namespace vuro
