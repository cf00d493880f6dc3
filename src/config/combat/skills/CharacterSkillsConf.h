#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// The skill tree of a job: three types of skills, each skill with the role level at which it opens.
struct CharacterSkillsRow {
    using List = SmallList<int, 5>;
    static constexpr int kTypes = 3;

    int job = 0;
    std::array<std::string_view, kTypes> skillTypeName;
    std::array<int, kTypes> skillTypeIcon{};
    List skillList_1, openLevel_1;
    List skillList_2, openLevel_2;
    List skillList_3, openLevel_3;
    std::array<int, 4> heroskill{};
    std::array<int, 5> xingShenSkill{};

    // Types count from 1.
    const List& skillList(int type) const { return type == 1 ? skillList_1 : type == 2 ? skillList_2 : skillList_3; }
    const List& openLevel(int type) const { return type == 1 ? openLevel_1 : type == 2 ? openLevel_2 : openLevel_3; }
    std::optional<int> openLevelOf(int skillId) const;  // nothing for a skill outside the three lists
};

namespace CharacterSkillsConf {
const CharacterSkillsRow* getInfoByJob(int job);  // the job number, 1 to 14
}

}  // namespace vuro
