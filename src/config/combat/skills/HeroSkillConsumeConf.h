#pragma once

#include <optional>

namespace vuro {

// What a level of a hero skill costs.
struct HeroSkillConsumeRow {
    int id = 0, level = 0;
    int count = 0;
    int itemid = 164;
    int tfd = 1;
};

namespace HeroSkillConsumeConf {
std::optional<HeroSkillConsumeRow> getInfo(int skillId, int level);
}

}  // namespace vuro
