// Links that walk the player somewhere, and what they do on arrival.

#include <cmath>

#include "base/Log.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/Items.h"
#include "engine/world/SceneManager.h"
#include "features/links/LinkKinds.h"
#include "features/quickuse/QuickUse.h"
#include "model/items/ItemRequests.h"
#include "network/NetSend.h"
#include "ui/notice/TaskProgress.h"
#include "ui/notice/Tell.h"
#include "world/click/GuidedWalk.h"
#include "world/click/NpcClicks.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"
#include "world/tasks/Patrol.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using StoryTaskData::setTaskCallback;

constexpr int kOfferMode = 1;  // of a treasure map
constexpr double kCellPixels = 16, kDigReach = 208;

bool isOnMap(std::optional<int> mapId) { return MapManager::mapInfo && MapManager::mapInfo->id == mapId; }

// The slot is emptied first, so that the end of the walk isn't taken for an arrival.
void stopPlayer() {
    setTaskCallback();
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
}

void arriveAtNpc(int npcId, const LinkParts& extra, TaskResult result) {
    ObjectMng::removeSelfPlayerStatus();
    if (result == TaskResult::Interrupted) return;
    stopPlayer();
    const BaseObject* npc = ObjectManager::getNpc(npcId);
    if (extra.size() == 0 && npc) return askForServices(*npc);
    if (extra.text(1) != "progress") return;
    TaskProgress::getInstance().showTitleByTime(extra.text(2, "祈祷中"), [npcId] {
        cclog("proback=====================");
        NetSendScript("c2s_process", Value::table({{"id", npcId}}));
    });
}

// useitem_ID_TITLE
void useItem(const LinkParts& extra) {
    setTaskCallback();
    const std::optional<int> itemId = extra.smallNumber(2);
    if (!itemId) return;
    TaskProgress::getInstance().showTitleByTime(extra.text(3, itemId == kGuildEdict ? "帮派宣旨" : "布置迷阵"),
                                                [itemId] {
                                                    NetSendScript("c2s_use_item", Value::table({{"id", itemId}}));
                                                });
}

// treasuremap_OID_MODE_MAP_X_Y
void digUpTreasure(const LinkParts& extra) {
    const std::optional<int64_t> oid = extra.number(2);
    if (!oid) return;
    if (extra.number(3) == kOfferMode) return void(QuickUse::checkItem(*oid, true));

    const KMBaseObject* me = SceneManager::getInstance().GetControlObject();
    const auto isNear = [](std::optional<int> cell, float pixel) {
        return cell && std::abs(*cell * kCellPixels - pixel) < kDigReach;
    };
    if (!me || !isOnMap(extra.smallNumber(4))) return;
    if (!isNear(extra.smallNumber(5), me->position().x) || !isNear(extra.smallNumber(6), me->position().y)) return;
    TaskProgress::getInstance().showTitleByTime("挖宝中……", [oid] {
        setTaskCallback();
        ItemRequests::use(*oid);
    });
}

void arriveAtCell(const Link& link, TaskResult result) {
    ObjectMng::removeSelfPlayerStatus();
    if (result == TaskResult::Interrupted) return;
    const LinkParts& extra = link.extra;
    if (extra.text(1) == "useitem") useItem(extra);
    if (extra.text(1) == "treasuremap") digUpTreasure(extra);
    if (extra.text(1) == "rounds" && extra.number(2) && extra.number(3)) StoryTaskData::beginRound(link.taskId);
}

}  // namespace

bool walkToNpc(const Link& link) {
    const int npcId = link.key.smallNumber(2).value_or(0);
    const NpcRow* npc = NpcInfoConf::getDataById(npcId);
    // The trial's tracker links to the demon.
    const bool isInTrial = npc && isOnMap(npc->mapId) && MapManager::mapInfo->typeinfo == kInnerDemonPlay;
    if (!needsNoFight() || !StoryTaskData::mayGo(!isInTrial)) return false;
    if (npcId > 0) {
        StoryTaskData::GoToNpc(npcId, std::bind_front(arriveAtNpc, npcId, link.extra));
    } else {
        cclog("=========任务目标npc配置错误=========");
    }
    return true;
}

bool walkToCell(const Link& link) {
    if (!needsNoFight() || !StoryTaskData::mayGo(false)) return false;
    const auto mapId = link.key.smallNumber(2), x = link.key.smallNumber(3), y = link.key.smallNumber(4);
    if (!mapId || !x || !y) return true;
    const auto walk = [=](TaskResult result) {
        if (result == TaskResult::Arrived) StoryTaskData::GoToPos(*x, *y, std::bind_front(arriveAtCell, link));
    };
    isOnMap(mapId) ? walk(TaskResult::Arrived) : StoryTaskData::transferThen(*mapId, walk);
    return true;
}

}  // namespace vuro
