/*
 * Picks the window for a fight's verdict and gives the words for the kind of fight.
 */
#include "features/battle/results/BattleResults.h"

#include "core/constants/Battle.h"
#include "features/battle/results/ChallengeLose.h"
#include "features/battle/results/ChallengeWin.h"
#include "ui/page/uisys.h"

namespace vuro {

void s2c_showBattleResultUI(int battleType, const Value& result, bool quietWin) {
    // A verdict still open is closed first, so that two never lie on each other.
    if (uisys::winUI::isShowUI("ChallengeWin") || uisys::winUI::isShowUI("ChallengeLose")) uisys::winUI::back();
    // Any status but 1 counts as lost, and quietWin has no say there. A window gets its data only
    // if Show() succeeded.
    if (result["status"].toNumber() != 1) {
        if (ChallengeLose::getInstance().Show()) ChallengeLose::getInstance().initData(battleType);
    } else if (!quietWin && ChallengeWin::getInstance().Show()) {
        ChallengeWin::getInstance().initData(battleType, result);
    }
}

std::string_view battleTypeName(int battleType) {
    // Several kinds share a name; kPlainFight and unlisted kinds fall to the default.
    switch (battleType) {
        case g_BATTLE_TYPE_MISSION: return "闯关";
        case g_BATTLE_TYPE_DUNGEON:
        case g_BATTLE_TYPE_HELL:
        case g_BATTLE_TYPE_TEAM_INSTANCE:
        case g_BATTLE_TYPE_ZDFB: return "副本挑战";
        case g_BATTLE_TYPE_CHALLENGE:
        case g_BATTLE_TYPE_HUOLIPK: return "比武";
        case g_BATTLE_TYPE_XIN_XIN_MO:
        case g_BATTLE_TYPE_DEMON: return "心魔挑战";
        case g_BATTLE_TYPE_TRAINING: return "历练";
        default: return "战斗";
    }
}

}  // namespace vuro
