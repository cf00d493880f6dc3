#pragma once

#include "config/combat/formulas/LevelFormula.h"

namespace vuro {

// A skill of a flying mount that raises one attribute.
struct MountFlyAttrRow {
    int skillId = 0;
    std::string_view descFormula;
    int formulaKey = 0;
    std::string_view skillDesc;
};

// Unknown ids answer with the empty text and zeros.
namespace MountFlyAttrConf {

const MountFlyAttrRow* getInfo(int id);
std::string getDesc(int id, std::optional<int> level);
AttributeBonus calValue(int id, std::optional<int> level);

}  // namespace MountFlyAttrConf

}  // namespace vuro
