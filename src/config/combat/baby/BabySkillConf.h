#pragma once

#include <array>
#include <span>
#include <string_view>

#include "config/SmallList.h"

// The baby companion's two skill trees, and the secret books that raise their skills.
namespace vuro {

struct BabyMiJiRow {
    int id = 0;  // the item
    int index = 0;
    int step = 1;
    std::string_view stepStr;
    int rate = 0;  // per cent that a synthesis of two such books succeeds
    int weight = 0;
};

namespace BabyMiJiHeChengConf {

std::span<const BabyMiJiRow> getData();
const BabyMiJiRow* getInfoByItemId(int itemId);

}  // namespace BabyMiJiHeChengConf

struct BabySkillRow {
    int skillId = 0;
    int index = 0, weight = 0;
    SmallList<std::string_view, 1> skillName;
    std::array<int, 2> skillPos{};
    SmallList<int, 15> upItem, upCount;  // entry n raises the skill to level n; 0 beyond the top
    SmallList<int, 4> lockZiZhi;         // combat skills: pairs of aptitude and the thousandths needed
};

// Both trees are in the order of their weights.
namespace BabyYuShouSkillConf {

std::span<const BabySkillRow> getData();
const BabySkillRow* getInfoBySkillId(int skillId);

}  // namespace BabyYuShouSkillConf

namespace BabyZhanDouSkillConf {

std::span<const BabySkillRow> getData();
const BabySkillRow* getInfoBySkillId(int skillId);

}  // namespace BabyZhanDouSkillConf

}  // namespace vuro
