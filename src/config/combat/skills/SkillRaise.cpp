/*
 * Works out what one raise of a skill needs, and spends a purse on raises in rounds. from sets the
 * terms of a single raise; all applies it to each skill in order of id, changes the levels in
 * place and returns the total for the caller to charge.
 */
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
    // The level to be reached counts, not the one held: for job 1, skill 1002 at level 14 needs
    // max(35, 60) = 60.
    return SkillRaise{std::max(*opens, TblSkillEntryConfig::roleLevelNeeded(skillId, level + 1)), *money};
}

SkillRaise SkillRaise::all(int job, int roleLevel, Purse purse, std::map<int, int>& skills) {
    SkillRaise total{.points = 0};
    // Each raise costs a point, so an unchanged total means a round without raises. Starting at -1
    // lets the first round run.
    for (int before = -1; before != total.points;) {
        before = total.points;
        for (auto& [id, level] : skills) {
            const auto raise = from(job, id, level);
            if (!raise || roleLevel < raise->roleLevel) continue;
            const SkillRaise more{.money = total.money + raise->money, .points = total.points + raise->points};
            // Passes over this skill only, as a cheaper one may still fit.
            if (more.money > purse.money || more.points > purse.points) continue;
            total = more;
            ++level;
        }
    }
    return total;
}

}  // namespace vuro
