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
    if (!checkIsNormalMap()) return kNotInInstance;
    const Team& team = Team::getInstance();
    if (!team.isInTeam()) return nullptr;
    if (!team.checkIsCaptain()) return "挑战地煞星只能组队进行，并且由队长执行";
    return "如果你已经有3名或以上队员，请到清河县和清河湿地等地图挑战地煞星。你也可以通过队伍自动匹配寻找合适队员";
}

}  // namespace

bool isPlayedAnywhere(const ActivityRow& row) { return row.id == qiYuanId || row.id == xinJiDaMaoXianId; }

const char* objectionToGoing(const ActivityRow& row, bool follows) {
    if (isPlayedAnywhere(row)) return nullptr;
    const bool hasOwnRule = row.id == xingJiangXiaFanId || row.id == bangPaiRenWuId;
    if (follows && !hasOwnRule) return "队员不能进行该操作";
    if (!checkIsNormalMap()) return kNotInInstance;
    if (row.id == xingJiangXiaFanId && follows) return "剿灭幻魔只能组队进行，并且由队长执行";
    if (row.id != bangPaiRenWuId) return nullptr;
    if (Guild::GetFactionId() == 0) return "你还没有加入帮派";
    return follows && row.teamType == teamType_danRen ? kNotWhileFollowing : nullptr;
}

bool followLinkOf(const ActivityRow& row) {
    const std::string link(row.id == xingJiangXiaFanId ? "activity_1009" : row.dumpUrl);
    if (!link.empty()) FuncKey::goTo(link);
    return !link.empty();
}

bool goToActivity(const ActivityRow& row) {
    const bool isStarFiends = row.id == diShaXingYunId;
    if (const char* objection =
            isStarFiends ? objectionToStarFiends() : objectionToGoing(row, ObjectMng::meIsMember())) {
        TipsLayer::Instance().showNoticeMsg(objection);
        return false;
    }
    if (isStarFiends) {
        openBy("TeamCreateUI", "setTypeData", kStarFiendTeamType, 1);
        return false;
    }
    return followLinkOf(row);
}

}  // namespace vuro
