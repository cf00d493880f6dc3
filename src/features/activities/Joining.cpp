#include "features/activities/Joining.h"

#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "model/links/Links.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"
#include "world/map/MapClass.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using namespace Activities;

constexpr char kWayToStarFiends[] = "map_1013_104_80";

bool refuse(std::string_view objection) {
    tell(objection);
    return false;
}

bool goToStarFiends() {
    if (!needsOrdinaryMap()) return false;
    const Team& team = Team::getInstance();
    if (!team.isInTeam()) {
        openBy("TeamCreateUI", "setTypeData", kStarFiendTeamType, 1);
        return refuse("请先创建或加入一支队伍，一个人也可以");
    }
    if (!team.checkIsCaptain()) return refuse("挑战地煞星只能组队进行，并且由队长执行");
    if (!FuncKey::goTo(kWayToStarFiends)) return false;
    tell("如果你已经有3名或以上队员，请到清河县和清河湿地等地图挑战地煞星。你也可以通过队伍自动匹配寻找合适队员");
    return true;
}

}  // namespace

bool isPlayedAnywhere(const ActivityRow& row) { return row.id == qiYuanId || row.id == xinJiDaMaoXianId; }

const char* objectionToGoing(const ActivityRow& row) {
    if (isPlayedAnywhere(row)) return nullptr;
    const bool follows = ObjectMng::meIsMember();
    const bool hasOwnRule = row.id == xingJiangXiaFanId || row.id == bangPaiRenWuId;
    if (follows && !hasOwnRule) return "队员不能进行该操作";
    if (!checkIsNormalMap()) return kNotInInstance;
    if (row.id == xingJiangXiaFanId && follows) return "剿灭幻魔只能组队进行，并且由队长执行";
    if (row.id != bangPaiRenWuId) return nullptr;
    if (Guild::GetFactionId() == 0) return "你还没有加入帮派";
    return follows && row.teamType == teamType_danRen ? ObjectMng::kNotWhileFollowing : nullptr;
}

bool followLinkOf(const ActivityRow& row) {
    const std::string link(row.id == xingJiangXiaFanId ? "activity_1009" : row.dumpUrl);
    if (!link.empty()) FuncKey::goTo(link);
    return !link.empty();
}

bool goToActivity(const ActivityRow& row) {
    if (row.id == diShaXingYunId) return goToStarFiends();
    if (row.factionFlag == 1 && Guild::GetFactionId() == 0) UIManager::showUI("FactionList");  // the link says why
    const char* objection = objectionToGoing(row);
    return objection ? refuse(objection) : followLinkOf(row);
}

}  // namespace vuro
