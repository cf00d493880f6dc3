/*
 * Describes a world boss row, with room for six skills each in bossSkill and roleSkill, and its
 * lookups.
 */
#pragma once

#include <string_view>

#include "config/SmallList.h"

namespace vuro {

struct WorldBossRow {
    int id = 0;
    std::string_view name;
    int body = 0, scale = 100;
    SmallList<int, 6> bossSkill, roleSkill;
};

namespace WorldBossConf {

const WorldBossRow* getData(int id);
int getMaxNum();

}  // namespace WorldBossConf

}  // namespace vuro
