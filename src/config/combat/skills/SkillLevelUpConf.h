#pragma once

#include <string_view>
#include <vector>

#include "config/SmallList.h"

namespace vuro {

// Advice on which skills to raise.
struct SkillLevelUpRow {
    int job = 0;                            // job class
    int level = 0;                          // of the role, from which the row applies
    std::string_view tips;                  // once the advice has been followed
    SmallList<std::string_view, 5> target;  // steps "skill_level", joined by "<>"
};

namespace SkillLevelUpConf {

const SkillLevelUpRow* getInfo(int number);                      // from 1
std::vector<const SkillLevelUpRow*> getInfoByJob(int jobClass);  // the highest level first
const SkillLevelUpRow* getInfoByJobLevel(int jobClass, int roleLevel);

}  // namespace SkillLevelUpConf

}  // namespace vuro
