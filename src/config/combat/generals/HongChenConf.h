#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

// The trials of the star generals. Every answer is a fresh record for the caller to fill; a general without a trial
// has none.
namespace vuro {

struct TrialRecord {
    struct Level {
        std::string title, desc;
        int status = 0;
    };

    int storyId = 0;
    std::vector<Level> listData;
    int gxPoint = 0, gxLevel = 0;
    std::vector<int> skin;
};

namespace HongChenLiLianCnf {

std::optional<TrialRecord> getInfoByHeroId(int general);
int getLvMaxPoint(int level);

}  // namespace HongChenLiLianCnf

using TrialSkillLimits = std::map<std::string, std::array<int, 2>>;  // skill id: limit, used

namespace hongChenSkillLimitCnf {
std::optional<TrialSkillLimits> getSkillLimitById(int general);
}

struct TrialSkins {
    std::string skinList;  // bodies, joined by "<>"
    int skinDefault = 0;
};

namespace hongChenSkinDataCnf {
std::optional<TrialSkins> getSkinDataById(int general);
}

}  // namespace vuro
