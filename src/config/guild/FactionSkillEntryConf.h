#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

// Guild cultivation: seven bonuses that a member raises level by level.
namespace vuro::FactionSkillEntryConf {

using ByLevel = SmallList<int, 20>;  // entry(level)

struct Skill {
    int id = 0;
    std::string_view name, desc;
    ByLevel skillLvList;
    ByLevel playerLvList, factionLvList;  // what a level requires
    ByLevel expList;                      // what it takes to reach it from the one below
};

std::span<const Skill> getData();  // by id
const Skill* getInfo(int id);

// The highest level within reach; the guild level is 0 outside a guild.
int getMaxLevelById(int id, int playerLevel, int guildLevel);

}  // namespace vuro::FactionSkillEntryConf
