#include "world/walk/OwnWalk.h"

#include <utility>

#include "base/Clock.h"
#include "base/Json.h"
#include "core/KMTimer.h"
#include "core/state/Observer.h"
#include "engine/world/SceneManager.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/click/DelayedTask.h"
#include "world/click/GuidedWalk.h"
#include "world/house/HouseMObject.h"
#include "world/map/Doors.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/team/Team.h"
#include "world/walk/MapTouches.h"
#include "world/walk/ServerWalks.h"

namespace vuro::ObjectMng {

namespace {

constexpr std::string_view kPositionTimer = "KMBaseObject_onTimerSendPos";
constexpr double kWalkWindowSeconds = 0.5, kLostWindowSeconds = 5;
constexpr double kPositionSeconds = 1, kTeamSeconds = 3, kNoPathSeconds = 0.1;
constexpr double kQuietAfterDoorMs = 500;
constexpr Cell kNeighbours[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};

// `map` is MapManager::loadMapValue: what was meant for one map never counts on the next.
struct Walk {
    Cell from, to;
    int64_t leaderOid = 0;
    int map = 0;

    bool operator==(const Walk&) const = default;
};

struct Place {
    Cell cell;
    int map = 0;
};

struct WalkThrottle final : ObjectComponent {
    explicit WalkThrottle(BaseObject&) {}

    std::optional<double> waitTime;  // when the open window began
    std::optional<std::string> sendMsg;
    int map = 0;
};

std::optional<Walk> lastWalkTo;
std::optional<Place> unreportedPlace;
std::optional<double> requireObjTime;

bool isChangingMap() {
    return MapManager::mSendChangeMapTime > 0 &&
           static_cast<double>(Clock::monotonicMs()) - MapManager::mSendChangeMapTime < kQuietAfterDoorMs;
}

// Regrouping and asking for missing members share one clock.
bool takeTeamTurn() {
    if (requireObjTime && Clock::monotonic() - *requireObjTime < kTeamSeconds) return false;
    requireObjTime = Clock::monotonic();
    return true;
}

void flush(BaseObject& object) {
    WalkThrottle& throttle = object.component<WalkThrottle>();
    throttle.waitTime.reset();
    const auto text = std::exchange(throttle.sendMsg, std::nullopt);
    if (!text || throttle.map != MapManager::loadMapValue) return;
    NetSend(C2S_WALKTO, *text);
    sendMovePos(object, object.getPos());
}

Cell freeCellAt(Cell cell) {
    if (!SceneManager::IsBlock(cell.x, cell.y)) return cell;
    for (const Cell step : kNeighbours) {
        if (!SceneManager::IsBlock(cell.x + step.x, cell.y + step.y)) return {cell.x + step.x, cell.y + step.y};
    }
    return cell;
}

std::string groupPositions(const BaseObject& me, Cell ownCell) {
    Value oids, columns, rows, facings;
    const auto add = [&](const KMBaseObject& object, Cell cell) {
        oids.append(object.m_ullOid);
        columns.append(cell.x);
        rows.append(cell.y);
        facings.append(object.m_iFaceDir);
    };
    add(me, ownCell);
    for (const KMBaseObject* follower : me.followers()) {
        if (follower->m_ullOid != me.mViewPetOid) add(*follower, cellAt(follower->position()));
    }
    return toJson(Value::table({{"oid", oids}, {"x", columns}, {"y", rows}, {"f", facings}}));
}

void interruptTasks() {
    if (sxtbBuffId == g_ITEM_NO_SXTB_BUFF) removeSelfPlayerStatus();
    if (const auto cancel = std::exchange(TipsLayer::Instance().showAlertByCountDown_2_Cancel, nullptr)) cancel();
    StoryTaskData::npcid = StoryTaskData::waitnpcid = std::nullopt;
    StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
    DelDelayCallTask();
}

void endTaskWalkOnTheSpot() {
    using namespace StoryTaskData;
    if (npcid && !ObjectManager::getNpc(*npcid)) {
        waitnpcid = std::exchange(npcid, std::nullopt);
        return;
    }
    if (!hasTaskCallback()) return;
    if (!patrol) removeSelfPlayerStatus();
    npcid = waitnpcid = std::nullopt;
    triggerTaskCallback();
}

void onNoPath() {
    if (MapManager::mapInfo && MapManager::mapInfo->mg == 1) tell("寻路距离太远或无效路径");
    if (!StoryTaskData::hasTaskCallback()) return;
    DelayCallTask(endTaskWalkOnTheSpot, kNoPathSeconds);
}

void regroup(BaseObject& me) {
    if (Team::getInstance().isTmpTeamLeaderOid(m_selfOid) && takeTeamTurn()) Team::getInstance().regroup(me);
}

Value followerOffsets(const BaseObject& me) {
    Value offsets;
    int place = 0;
    for (const KMBaseObject* follower : me.followers())
        offsets.set(std::to_string(follower->m_ullOid), followOffset(me, follower->m_ullOid, place++));
    return offsets;
}

void tellWalk(BaseObject& me, Cell from, Cell to) {
    regroup(me);
    const Walk walk{from, to, me.GetFollowerTargetOid(), MapManager::loadMapValue};
    if (walk == lastWalkTo || isChangingMap()) return;
    lastWalkTo = walk;
    Value record = Value::table({{"oid", me.m_ullOid}, {"x", from.x}, {"y", from.y}, {"ex", to.x}, {"ey", to.y}});
    walk.leaderOid != 0 ? record.set("followerTarget", walk.leaderOid) : record.set("FR", followerOffsets(me));
    sendWalkTo(me, toWireTable(record));
}

BaseObject* ownPlayerOnMap(const KMBaseObject& object) {
    return isSelfOid(object.m_ullOid) && !SceneManager::IsInFight() ? cObjectToScriptObject(object) : nullptr;
}

void onStartMove(KMBaseObject& object, const ObjectEvent::StartMove& start) {
    BaseObject* const me = ownPlayerOnMap(object);
    if (!me) return;
    if (movedFurnitureOid() > 0) HouseMObject::events().playerWalks(true);
    if (start.touchMap == kWalkByTap) interruptTasks();
    autoTask().noteDeparture();
    const Cell from{start.firstX, start.firstY}, to{start.targetX, start.targetY};
    from == to ? onNoPath() : tellWalk(*me, from, to);
    for (KMBaseObject* follower : std::vector(me->followers())) {
        if (!follower->IsInMove())
            follower->GotoPos(me->GetGotoTargetCellX(), me->GetGotoTargetCellY(), follower->GetFollowOffset());
    }
}

// What a fight interrupts is told after it.
void reportPlace() {
    if (SceneManager::IsInFight()) return;
    const auto place = std::exchange(unreportedPlace, std::nullopt);
    BaseObject* const me = getSelfObject();
    if (place && me && place->map == MapManager::loadMapValue) sendMovePos(*me, place->cell);
}

void onMove(KMBaseObject& object, const ObjectEvent::Move& move) {
    if (!ownPlayerOnMap(object)) return;
    if (const Cell cell = cellAt({move.newX, move.newY}); cell != cellAt({move.oldX, move.oldY})) {
        unreportedPlace = Place{cell, MapManager::loadMapValue};
        KMTimer::startTimer(kPositionTimer, kPositionSeconds, reportPlace);
    }
    if (BaseObject* piece = getObject(movedFurnitureOid()); piece && piece->m_iObjType == EObjectType_House)
        HouseMObject::of(*piece).SetPosView();
}

void onMoveStop(KMBaseObject& stopped, const ObjectEvent::PathStop& stop) {
    BaseObject* const object = cObjectToScriptObject(stopped);
    if (!object) return;
    if (const auto arrived = std::exchange(object->callback, nullptr)) return arrived();
    if (stop.isAuto || !ownPlayerOnMap(stopped)) return;
    if (!StoryTaskData::patrol && !TipsLayer::Instance().showAlertByCountDown_2_Cancel &&
        sxtbBuffId == g_ITEM_NO_SXTB_BUFF) {
        removeSelfPlayerStatus();
    }
    StoryTaskData::triggerTaskCallback(TaskResult::Arrived, true);
    if (movedFurnitureOid() > 0) HouseMObject::events().playerWalks(false);
}

}  // namespace

bool meIsMember() { return SceneManager::getInstance().m_ulNotControlMove != 0; }

bool needsNoLeader() {
    if (meIsMember()) tell(kNotWhileFollowing);
    return !meIsMember();
}

void sendWalkTo(BaseObject& object, std::string text) {
    WalkThrottle& throttle = object.component<WalkThrottle>();
    throttle.sendMsg = std::move(text);
    throttle.map = MapManager::loadMapValue;
    if (throttle.waitTime) {
        // The window's end is an action on the object, which anyone may have stopped.
        if (Clock::monotonic() - *throttle.waitTime > kLostWindowSeconds) flush(object);
        return;
    }
    flush(object);
    throttle.waitTime = Clock::monotonic();
    object.after(kWalkWindowSeconds, [&object] { flush(object); });
}

void sendMovePos(BaseObject& object, Cell cell) {
    if (bGMCamera || sxtbBuffId == g_ITEM_XUAN_YUN) return;
    if (UIManager::isShow("BianShenKaUI")) return void(UIManager::closeUI("BianShenKaUI"));
    cell = freeCellAt(cell);
    if (!object.leader() && !isChangingMap()) NetSend(C2S_CURRPOS, groupPositions(object, cell));
    if (const BaseObject* pet = getObject(object.mPetOid)) sendPetPos(*pet);
    MapManager::setCurrMapPos(cell.x, cell.y);
    if (!StoryTaskData::hasTaskCallback() && !meIsMember()) MapManager::CheckDoor(cell.x, cell.y);
    checkTeamMapObject();
}

void sendPetPos(const KMBaseObject& pet) {
    if (isChangingMap()) return;
    NetSend(C2S_CURRPOS,
            Value::table({{"oid", pet.m_ullOid}, {"x", pet.GetPosX()}, {"y", pet.GetPosY()}, {"f", pet.m_iFaceDir}}));
}

void checkTeamMapObject() {
    const Team& team = Team::getInstance();
    if (!team.isInTeam()) return;
    homeSignals.flightChanged();
    std::vector<int64_t> missing;
    for (const TeamMember& member : team.teamMember()) {
        if (member.leave && (m_selfOid == 0 || isSelfOid(member.oid))) return;
        if (!member.leave && !getObject(member.oid)) missing.push_back(member.oid);
    }
    if (missing.empty() || !takeTeamTurn()) return;
    for (const int64_t oid : missing) {
        reqireObject.insert(oid);
        NetSend(C2S_GET_OBJECT_INFO, Value::table({{"oid", oid}}));
    }
}

void forgetLastWalk() {
    lastWalkTo.reset();
    if (BaseObject* me = getSelfObject()) me->component<WalkThrottle>().sendMsg.reset();
}

void listenToWalks() {
    KMBaseObject::registerObjectNotify<ObjectEvent::StartMove>("ObjectMng.onStartMove", onStartMove);
    KMBaseObject::registerObjectNotify<ObjectEvent::Move>("ObjectMng.onMove", onMove);
    KMBaseObject::registerObjectNotify<ObjectEvent::PathStop>("ObjectMng.onMoveStop", onMoveStop);
}

void resetOwnWalk() {
    forgetLastWalk();
    unreportedPlace.reset();
    requireObjTime.reset();
    KMTimer::killTimer(kPositionTimer);
}

}  // namespace vuro::ObjectMng
