#include "features/activities/Joining.h"

#include "core/constants/Activities.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "model/links/Links.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenBy.h"
#include "world/map/MapClass.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using namespace Activities;

constexpr int kStarFiendTeamType = 18;

const char* objectionToStarFiends() {
    const Team& team = Team::getInstance();
    if (!team.isInTeam()) return nullptr;
    if (!team.checkIsCaptain()) return "挑战地煞星只能组队进行，并且由队长执行";
    return "如果你已经有3名或以上队员，请到清河县和清河湿地等地图挑战地煞星。你也可以通过队伍自动匹配寻找合适队员";
}

const char* objectionTo(const ActivityRow& row) {
    if (isPlayedAnywhere(row)) return nullptr;
    const bool follows = ObjectMng::meIsMember();
    const bool hasOwnRule = row.id == xingJiangXiaFanId || row.id == diShaXingYunId || row.id == bangPaiRenWuId;
    if (follows && !hasOwnRule) return "队员不能进行该操作";
    if (!checkIsNormalMap()) return kNotInInstance;
    switch (row.id) {
        case xingJiangXiaFanId: return follows ? "剿灭幻魔只能组队进行，并且由队长执行" : nullptr;
        case diShaXingYunId: return objectionToStarFiends();
        case bangPaiRenWuId:
            if (Guild::GetFactionId() == 0) return "你还没有加入帮派";
            return follows && row.teamType == teamType_danRen ? kNotWhileFollowing : nullptr;
        default: return nullptr;
    }
}

}  // namespace

bool isPlayedAnywhere(const ActivityRow& row) { return row.id == qiYuanId || row.id == xinJiDaMaoXianId; }

bool goToActivity(const ActivityRow& row) {
    if (const char* objection = objectionTo(row)) {
        TipsLayer::Instance().showNoticeMsg(objection);
        return false;
    }
    if (row.id == diShaXingYunId) {
        openBy("TeamCreateUI", "setTypeData", kStarFiendTeamType, 1);
        return false;
    }
    const std::string link(row.id == xingJiangXiaFanId ? "activity_1009" : row.dumpUrl);
    if (!link.empty()) FuncKey::goTo(link);
    return !link.empty();
}

}  // namespace vuro
