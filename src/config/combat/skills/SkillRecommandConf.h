#pragma once

#include <string_view>

namespace vuro {

// The skills that suit a kind of pet.
struct SkillRecommandRow {
    int index = 0, type = 0;
    std::string_view name, desc;
    std::string_view skillId;  // joined by "<>"
};

namespace skillRecommand {
const SkillRecommandRow* getInfoByType(int type);
}

}  // namespace vuro
