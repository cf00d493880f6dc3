#pragma once

#include <array>
#include <span>
#include <string_view>

namespace vuro {

// Equipment souls: one in each of the six slots, raised level by level; and the seven star positions beside them.

struct QiHunAttrRow {
    int Job = 0, Level = 0, Pos = 0;  // job class; 1 or a multiple of 10; slot
    int ArgA = 0, ValueA = 0, ArgB = 0, ValueB = 0;
};

namespace QiHunAttrCfgConf {
const QiHunAttrRow* getInfo(int job, int level, int pos);
}

struct QiHunLevelRow {
    int Level = 0;
    int BaseItem = 0, BaseItemCount = 0, Money = 0;
    int Rating = 0, FailAddRating = 0;  // of success; what a failure adds
    int RatingItem = 0, RatingItemValue = 0;
    int ProtectItem = 0, ProtectItemCount = 0;
    int fldExp = 0, fldPlayerLevel = 0;
};

namespace QiHunCfgConf {
const QiHunLevelRow* getInfo(int level);
}

namespace tblQiHunCfg {
int getPlayerLevelLimitByQiHunLevel(int level);  // 0 outside 1 to 30
}

struct XingWeiProperty {
    int job = 0, attribute = 0;
    double param1 = 0, param2 = 0;
};

struct XingWeiSkill {
    int job = 0, step = 0, skill = 0;
};

struct QiHunXingWeiRow {
    static constexpr int kJobs = 5, kSkillSteps = 5, kUpgrades = 50;
    using Skills = std::array<XingWeiSkill, kJobs * kSkillSteps>;

    int id = 0, index = 0;
    std::string_view name;
    int qhLv = 0;  // the soul level that opens it
    int skillIndex1 = 0, skillIndex2 = 0, skillIndex3 = 0;
    int xingWeiShiId = 0;  // its stone
    std::array<XingWeiProperty, kJobs> property{};
    Skills skills1{}, skills2{}, skills3{};
    std::array<int, kUpgrades> upgradeLingQi{}, upgradeXingWeiShi{};
};

namespace QiHunXingWeiConf {
std::span<const QiHunXingWeiRow> getDataTb();
const QiHunXingWeiRow* getDataById(int id);
}  // namespace QiHunXingWeiConf

}  // namespace vuro
