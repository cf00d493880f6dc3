#include "world/click/GuidedWalk.h"

#include <utility>

#include "base/Log.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/Tasks.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"
#include "world/click/ObjectClicks.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/MapClass.h"
#include "world/map/MapManager.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"

namespace vuro::StoryTaskData {

namespace {

constexpr int kGuidedWalkIcon = 1;

TaskCallback pending;
std::optional<int> arrivalMap;  // the only one on which `pending` can arrive
uint64_t timesSet = 0;

const NpcRow* findNpcRow(int npcId) {
    const NpcRow* row = NpcInfoConf::getDataById(npcId);
    if (!row) cclog("==> 不存在做任务npc的配置信息 ~!");
    return row;
}

bool isReached(Cell cell) { return ObjectManager::isAroundMe(cell.x, cell.y, g_iDropStep); }
std::optional<int> thisMap() { return MapManager::mapInfo ? MapManager::mapInfo->id : std::nullopt; }
void stopPlayer() { ObjectMng::objectStopMove(ObjectMng::getSelfObject()); }

void walkTo(int cellX, int cellY) {
    BaseObject* me = ObjectMng::getSelfObject();
    if (!me) return;
    me->decorations().showPlayerStatus(kGuidedWalkIcon);
    ObjectMng::ObjectMoveTo(me, cellX, cellY, g_iDropStep, false, kWalkByFeature);
}

void endGuidance() {
    removeWalkIcon();
    setTaskCallback();
}

}  // namespace

bool mayGo(bool leavesMap) {
    const char* objection = ObjectMng::meIsMember()            ? "队员不能执行该操作"
                            : leavesMap && !checkIsNormalMap() ? kNotInInstance
                                                               : nullptr;
    if (objection) tell(objection);
    return !objection;
}

bool hasTaskCallback() { return pending != nullptr; }
bool canArriveHere() { return arrivalMap == thisMap(); }

void setTaskCallback(TaskCallback callback, std::optional<int> mapId) {
    if (callback && patrol) {  // he has another goal
        NetSendScript("pt_quit_patrol");
        removeWalkIcon();
    }
    ++timesSet;
    pending = std::move(callback);
    arrivalMap = mapId ? mapId : thisMap();
    if (pending) return;
    npcid = waitnpcid = std::nullopt;
    patrol = false;
}

void triggerTaskCallback(TaskResult result, bool keep) {
    if (!pending || (result == TaskResult::Arrived && !canArriveHere())) return;
    TaskCallback running = std::exchange(pending, nullptr);
    const uint64_t timesSetBefore = timesSet;
    running(result);
    if (pending) return;
    if (!keep) return setTaskCallback();
    // One that has finished must not come back: the next map switch would send the player to its NPC again.
    if (result == TaskResult::Interrupted || timesSet == timesSetBefore) pending = std::move(running);
}

void GoToNpc(int npcId, TaskCallback callback) {
    const NpcRow* row = findNpcRow(npcId);
    if (!row) return;
    if (!ObjectMng::getSelfObject()) return setTaskCallback();
    const BaseObject* npc = ObjectManager::getNpc(npcId);
    const bool isHere = npc || thisMap() == row->mapId, reached = npc && isReached(npc->getPos());
    if (!reached && !mayGo(!isHere)) return;
    if (!isHere) {
        return transferThen(row->mapId, [npcId, callback = std::move(callback)](TaskResult result) {
            if (result == TaskResult::Arrived) GoToNpc(npcId, callback);
        });
    }
    setTaskCallback(std::move(callback));
    npcid = npcId;
    reached ? triggerTaskCallback() : walkTo(row->mapX, row->mapY);
}

void GoToPos(int cellX, int cellY, TaskCallback callback) {
    const bool reached = isReached({cellX, cellY});
    if (!reached && !mayGo(false)) return;
    setTaskCallback(std::move(callback));
    reached ? triggerTaskCallback() : walkTo(cellX, cellY);
}

void transferThen(int mapId, TaskCallback callback) {
    setTaskCallback();  // or the map's change would end a patrol, and this with it
    setTaskCallback(std::move(callback), mapId);
    removeWalkIcon();
    stopPlayer();
    taskTransfer(mapId);
}

void callbackChickMe(int npcId, TaskResult result) {
    if (result == TaskResult::Interrupted || !findNpcRow(npcId)) return endGuidance();
    if (!ObjectManager::getNpc(npcId)) return GoToNpc(npcId, std::bind_front(callbackChickMe, npcId));
    if (autoTask().doingTaskId) {
        if (openPages().g_TopShowUI) return endGuidance();  // the task goes on when the window is closed
        autoTask().autoTalkNpcId = npcId;
    }
    chickNpcByNpcid(npcId);
}

void chickNpcByNpcid(int npcId) {
    BaseObject* npc = ObjectManager::getNpc(npcId);
    if (!npc) return;
    endGuidance();
    stopPlayer();
    ObjectManager::clickObject(npc, true);
}

void AutoTalkToNpc(int npcId) {
    if (waitnpcid != npcId) return;
    cclogex("StoryTaskData:AutoTalkToNpc===npcid:", npcId);
    waitnpcid.reset();
    const BaseObject* npc = ObjectManager::getNpc(npcId);
    if (!npc || !isReached(npc->getPos()) || !pending) return;
    removeWalkIcon();
    triggerTaskCallback();
}

void taskTransfer(int mapId) { NetSendScript("c2s_task_transfer", Value::table({{"id", mapId}})); }

void sendNpcTransfer(int npcId) { NetSendScript("npcTransfer", Value::table({{"npcId", npcId}})); }

void changeMapGotoNpc() {
    cclog("changeMapGotoNpc=============");
    const auto talk = std::exchange(talkAhead, std::nullopt);
    const BaseObject* npc = talk ? ObjectManager::getNpc(talk->talkToNpcId) : nullptr;
    if (!npc) return;
    GoToPos(talk->talkToNpcMapX, talk->talkToNpcMapY, [npcId = talk->talkToNpcId](TaskResult result) {
        if (result == TaskResult::Arrived) chickNpcByNpcid(npcId);
    });
}

void removeWalkIcon() {
    if (ObjectMng::sxtbBuffId == g_ITEM_NO_SXTB_BUFF) ObjectMng::removeSelfPlayerStatus();
}

}  // namespace vuro::StoryTaskData
