#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

// The guild's gathering skills, one row for each level from 0 on.
namespace vuro::LifeSkillConf {

inline constexpr int kHerbGathering = 100001, kOreGathering = 100002;

// Items of the type g_ITEM_TYPE_CAILIAO_ITEM.
struct Material {
    int subType = 0, level = 0;
};

struct Row {
    int id = 0, level = 0;
    std::string_view name, desc;
    int icon = 0;      // number of a skill icon
    int maxExp = 0;    // to the next level
    int unlockLv = 0;  // the player level that this level needs
    SmallList<Material, 3> items;
};

std::span<const Row> data();
const Row* getInfoKey(int id, int level);

}  // namespace vuro::LifeSkillConf
