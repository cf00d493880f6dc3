/*
 * Tells how a skill is raised and which role level a skill level needs. getInfo prefers a written
 * row and otherwise derives one from the jobs' trees. bandsOf parses the level limits of that row,
 * and the two limit functions look up a band in the result. They keep nothing between calls, so
 * each call searches and parses again.
 */
#include "config/combat/skills/TblSkillEntryConf.h"

#include <map>

#include "base/Text.h"
#include "base/Value.h"
#include "config/Table.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"

namespace vuro::TblSkillEntryConfig {
namespace {

constexpr SkillEntryRow jobSkill(int id, std::string_view name, int factor, std::string_view variants = {}) {
    return {id, name, 1, 1, factor, "8|35<>15|60<>20|80<>25|100", 0, variants};
}

// Shared by 1004 and its variants 1014 and 1024, which stand in no job's tree and so need written
// rows.
constexpr std::string_view kShadowVariants = "1:1004<>8:1014<>15:1024<>20:1034<>25:1044";

// The other skills of the jobs' trees follow from the level at which they open.
constexpr SkillEntryRow kWrittenRows[] = {
    {100, "近身普攻"},
    {101, "远程普攻"},
    {102, "驱鬼普攻"},
    {200, "高级近身普攻"},
    {300, "吃鸡普攻"},
    jobSkill(1001, "白蛇吐信", 35),
    jobSkill(1002, "狂风摆柳", 60, "1:1002<>8:1012<>15:1022<>20:1032<>21:1042<>25:1052"),
    jobSkill(1003, "蛟龙出海", 130, "1:1003<>8:1013<>15:1023<>20:1033<>21:1043<>25:1053"),
    jobSkill(1004, "杯弓蛇影", 35, kShadowVariants),
    jobSkill(1014, "杯弓蛇影", 35, kShadowVariants),
    jobSkill(1024, "杯弓蛇影", 35, kShadowVariants),
};
static_assert(Table::isSorted(kWrittenRows, &SkillEntryRow::index));

// Role levels by the skill level at which their band begins.
std::map<int, int> bandsOf(int skillId) {
    std::map<int, int> bands;
    for (const std::string& entry : split(getInfo(skillId).value_or(SkillEntryRow()).fldObjectLevelLimit, "<>")) {
        if (const auto levels = split(entry, "|"); levels.size() == 2)
            bands[Value(levels[0]).toInt()] = Value(levels[1]).toInt();
    }
    return bands;
}

}  // namespace

std::optional<SkillEntryRow> getInfo(int skillId) {
    if (const auto* row = Table::find(kWrittenRows, skillId, &SkillEntryRow::index)) return *row;
    for (int job = 1; const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(job); job += 2) {
        // An open level below 35 gives factor 35, one from 35 to 59 gives 60, and a higher one
        // 130, in line with the written rows of 1001 to 1004.
        if (const auto opens = tree->openLevelOf(skillId))
            return jobSkill(skillId, SkillsConf::getSkillById(skillId).name, *opens < 35 ? 35 : *opens < 60 ? 60 : 130);
    }
    return std::nullopt;
}

int getSkillLevelLimit(int skillId, int skillLevel) {
    const auto bands = bandsOf(skillId);
    // The first band is the floor: skill level 3 gives max(35, 0) = 35, and level 16 gives max(35,
    // 60) = 60.
    return bands.empty() ? 0 : std::max(bands.begin()->second, roleLevelNeeded(skillId, skillLevel));
}

int roleLevelNeeded(int skillId, int skillLevel) {
    const auto bands = bandsOf(skillId);
    // Finds the first band beyond skillLevel, so the one before it holds the level: 14 finds 15
    // and steps back to 8, which needs role level 35. At level 7, or without bands, there is
    // nothing to step back to, hence the 0.
    const auto above = bands.upper_bound(skillLevel);
    return above == bands.begin() ? 0 : std::prev(above)->second;
}

}  // namespace vuro::TblSkillEntryConfig
