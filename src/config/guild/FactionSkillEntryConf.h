#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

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

std::span<const Row> tbData();     // by level, then id
std::span<const Skill> getData();  // by id
const Skill* getInfo(int id);

// The highest level within reach; the guild level is 0 outside a guild.
int getMaxLevelById(int id, int playerLevel, int guildLevel);

}  // namespace vuro::FactionSkillEntryConf
