#pragma once

#include <span>
#include <string_view>

namespace vuro {

struct CloakBaseAttrRow {
    int attkey = 0;  // attribute index
    std::string_view name;
    int mmin = 10, mmax = 25, mstep = 1;
};

struct CloakStageAttrRow {
    int stage = 0;
    int attkey = 0;  // attribute index; in the fight table the id of a fight attribute
    std::string_view name;
    int mmin = 0, mmax = 0;
};

namespace CloakBaseAttrConf {
std::span<const CloakBaseAttrRow> data();
const CloakBaseAttrRow* getInfo(int attkey);
}  // namespace CloakBaseAttrConf

namespace CloakFightAttrConf {
std::span<const CloakStageAttrRow> data();
const CloakStageAttrRow* getInfo(int stage, int attkey);
}  // namespace CloakFightAttrConf

namespace CloakSpecialAttrConf {
std::span<const CloakStageAttrRow> data();
const CloakStageAttrRow* getInfo(int stage, int attkey);
}  // namespace CloakSpecialAttrConf

namespace CloakLevelUpExpConf {
int getExp(int level);  // that of the first levels for a level that doesn't exist
}

}  // namespace vuro
