/*
 * Fills the "#num#" in a skill's description with a number computed from the row's own formula.
 */
#include "model/player/OwnSkillText.h"

#include "base/Text.h"
#include "config/combat/SkillsConf.h"
#include "core/func/Formula.h"
#include "model/player/OwnPlayer.h"

namespace vuro::Func {

std::string parseXingWeiSkillValue(int skillId) {
    const SkillRow* row = SkillsConf::find(skillId);
    if (!row) return "";
    if (row->xingWeiSkNum.empty()) return std::string(row->desc);
    const int level = OwnPlayer::getInstance().getSelfLevel();
    // Whole tens of levels count: level 57 gives roleLv 5, and a level below 10 gives 0.
    return replaceAll(row->desc, "#num#", valueToString(doFormulaString(row->xingWeiSkNum, "roleLv", level / 10)));
}

}  // namespace vuro::Func
