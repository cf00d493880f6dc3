// The way to the hunting grounds of the phantom demons.

#include <algorithm>
#include <climits>

#include "core/KMTimer.h"
#include "core/func/RichEscape.h"
#include "features/links/LinkKinds.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapManager.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

struct Ground {
    int mapId, floor;  // the least level
};

constexpr Ground kLowGround{1005, 35}, kHighGround{1011, 55};
constexpr std::string_view kTimer = "activity_1009";
constexpr double kCheckSeconds = 1;

struct WeakMembers {
    std::string names;
    std::optional<int> lowestLevel;  // nothing: there are none
};

WeakMembers membersBelow(int floor) {
    WeakMembers weak;
    for (const TeamMember& member : Team::getInstance().teamMember()) {
        if (member.oid == ownOid || member.level >= floor) continue;
        weak.names += (weak.lowestLevel ? "、" : "") + escapeRichText(member.name);
        weak.lowestLevel = std::min(weak.lowestLevel.value_or(INT_MAX), member.level);
    }
    return weak;
}

void goToGround(Ground ground);

void checkTeam(int floor) {
    const WeakMembers weak = Team::getInstance().checkIsCaptain() ? membersBelow(floor) : WeakMembers();
    if (!weak.lowestLevel) {
        return tell(
            "已经传送到剿灭幻魔的地图了，请手动找到地图上的幻魔进行挑战，友情提示：可以使用快捷组队找到队伍进行挑战！");
    }
    TipsLayer::Instance().showWarning(
        valueToString("队员<color=0x61FF32FF>", weak.names, "</color>等级不足<color=0x61FF32FF>", floor,
                      "</color>级，是否切换到其他地图挑战？"),
        [lowest = *weak.lowestLevel] {
            if (lowest >= kLowGround.floor) goToGround(kLowGround);
        });
}

void goToGround(Ground ground) {
    cancelHunt();
    if (MapManager::mapInfo && MapManager::mapInfo->id == ground.mapId) return checkTeam(ground.floor);
    NetSend(C2S_CHANGEMAP, Value::table({{"index", ground.mapId}, {"dir", 3}, {"type", 1}}));
    KMTimer::delayCall(kTimer, kCheckSeconds, [ground] { checkTeam(ground.floor); });
}

}  // namespace

bool startHunt() {
    if (!needsNoFight() || !StoryTaskData::mayGo(true)) return false;
    const WeakMembers weak = membersBelow(kLowGround.floor);
    const int level = OwnPlayer::getInstance().getSelfLevel();
    if (!allowedOrTell(!weak.lowestLevel, valueToString("队员#cc005", weak.names, "#ccend等级不足#cc005",
                                                        kLowGround.floor, "#ccend级，不能挑战哦！")) ||
        !allowedOrTell(level >= kLowGround.floor, valueToString("等级不足", kLowGround.floor, "级，不能挑战！"))) {
        return false;
    }
    goToGround(level < kHighGround.floor ? kLowGround : kHighGround);
    return true;
}

void cancelHunt() { KMTimer::killTimer(kTimer); }

}  // namespace vuro
