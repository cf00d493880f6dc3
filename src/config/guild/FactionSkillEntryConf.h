/*
 * Defines the seven skills once, each with its requirements and costs by level, and derives from
 * them a flat table with one row for each skill and level. The skills share the same level
 * requirements and differ in cost: the four with odd ids use the dearer list, the three with even
 * ids the cheaper one. getMaxLevelById reads the requirements to tell how far a member may go.
 */
#pragma once

#include <iterator>
#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// Guild cultivation: seven bonuses that a member raises level by level.
namespace vuro::FactionSkillEntryConf {

struct Row {
    int id = 0;
    std::string_view name, desc;  // only level 1 has the description
    int skillLv = 0;
    int playerLv = 0, factionLv = 0;  // what the level requires
    int exp = 0;                      // what it takes to reach it from the one below
};

using ByLevel = SmallList<int, 20>;  // entry(level)

// The rows of one skill.
struct Skill {
    int id = 0;
    std::string_view name, desc;
    ByLevel skillLvList, playerLvList, factionLvList, expList;
};

inline constexpr ByLevel kPlayerLevels = {45, 50, 50, 55, 55, 60, 60, 60, 60, 65,
                                          65, 70, 70, 75, 75, 80, 85, 90, 95, 100};
inline constexpr ByLevel kGuildLevels = {1, 1, 1, 1, 2, 2, 2, 2, 2, 2, 3, 3, 4, 4, 5, 5, 5, 5, 5, 5};
inline constexpr ByLevel kOffenceExp = {180,  210,  290,  360,  450,  540,   720,   1080,  1450,  1810,
                                        2710, 3620, 5430, 7250, 9060, 10870, 12680, 18120, 27180, 36250};
inline constexpr ByLevel kDefenceExp = {100,  120,  170,  210,  260,  310,  420,  630,   850,   1060,
                                        1590, 2120, 3180, 4250, 5310, 6370, 7430, 10620, 15930, 21250};

// Fills skillLvList with 1 up to the number of costs, so the cost list sets how many levels a
// skill has. The two requirement lists must be as long, since they are read at the same levels.
constexpr Skill skill(int id, std::string_view name, std::string_view desc, const ByLevel& exp) {
    Skill made{id, name, desc, {}, kPlayerLevels, kGuildLevels, exp};
    for (int level = 1; level <= std::ssize(exp); ++level) made.skillLvList.push_back(level);
    return made;
}

inline constexpr Skill kSkills[] = {
    skill(100001, "物伤加成", "提升自身的物伤加成", kOffenceExp),
    skill(100002, "物伤减免", "提升自身的物伤减免", kDefenceExp),
    skill(100003, "魔伤加成", "提升自身的魔伤加成", kOffenceExp),
    skill(100004, "魔伤减免", "提升自身的魔伤减免", kDefenceExp),
    skill(100005, "封印概率", "提升自身的封印概率", kOffenceExp),
    skill(100006, "封印抗性", "提升自身的封印抗性", kDefenceExp),
    skill(100007, "治疗能力", "提升自身的治疗能力", kOffenceExp),
};
// getInfo searches by id, so the skills must stay in this order.
static_assert(Table::isSorted(kSkills));

inline constexpr int kSkillCount = std::ssize(kSkills);

inline constexpr auto kRows = Table::make<kSkillCount * kPlayerLevels.size()>([](int i) {
    const Skill& of = kSkills[i % kSkillCount];
    // The skill changes fastest and the level after every seven rows: i = 0 to 6 are level 1 of
    // each skill, and i = 7 is level 2 of 100001. There are 7 × 20 = 140 rows.
    const int level = 1 + i / kSkillCount;
    return Row{of.id,
               of.name,
               level == 1 ? of.desc : "",
               level,
               of.playerLvList.entry(level),
               of.factionLvList.entry(level),
               of.expList.entry(level)};
});

constexpr std::span<const Row> tbData() { return kRows; }  // by level, then id

constexpr std::span<const Skill> getData() { return kSkills; }  // by id

constexpr const Skill* getInfo(int id) { return Table::find(kSkills, id); }

// The highest level within reach; the guild level is 0 outside a guild.
inline int getMaxLevelById(int id, int playerLevel, int guildLevel) {
    const Skill* found = getInfo(id);
    if (!found) return 0;
    for (int level : found->skillLvList) {
        // Stops at the first level out of reach, which is right only while neither requirement
        // falls from one level to the next. Player level 60 with guild level 2 stops at level 10,
        // which needs 65, and gives 9. Guild level 0 stops at level 1 and gives 0.
        if (found->playerLvList.entry(level) > playerLevel || found->factionLvList.entry(level) > guildLevel)
            return level - 1;
    }
    return static_cast<int>(found->skillLvList.size());
}

}  // namespace vuro::FactionSkillEntryConf
