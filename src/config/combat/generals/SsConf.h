#pragma once

#include <string_view>

// The score enhancements and talents of star generals.
namespace vuro {

struct SsScoreEnhanceRow {
    int id = 0;  // the general
    std::string_view s1, s2, s3;
};

namespace SsScoreEnhanceConf {
const SsScoreEnhanceRow* getInfo(int general);
}

struct SsTalentSkillRow {
    int index = 0;
    int id = 0;   // the skill
    int job = 0;  // job class, or 0
    int skillType = 1;
};

namespace SsTalentSkillConf {
const SsTalentSkillRow* getInfo(int skillId, int job);  // job 0 is no wildcard
}

}  // namespace vuro
