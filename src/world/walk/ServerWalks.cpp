#include "world/walk/ServerWalks.h"

#include <algorithm>

#include "core/KMTimer.h"
#include "core/state/Observer.h"
#include "core/state/ServerClock.h"
#include "engine/world/SceneManager.h"
#include "world/player/ObjectManager.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"

namespace vuro::ObjectMng {

namespace {

constexpr double kFollowCheckSeconds = 0.1;
constexpr int kLongestOffset = 100;

void orderTo(KMBaseObject* object, Cell cell, int offset = 0) {
    ObjectMoveTo(object, cell.x, cell.y, offset, false, kWalkByServer);
}

Cell targetOf(const KMBaseObject& object) { return {object.GetGotoTargetCellX(), object.GetGotoTargetCellY()}; }

// In timed walks the cell (0, 0) stands for none.
std::optional<Cell> given(std::optional<Cell> cell) { return cell == Cell{} ? std::nullopt : cell; }

void hurry(KMBaseObject& object) {  // to be there within a second
    if (const float length = object.GetPathTotleLen(); object.m_fSpeed < length) object.SetTempSpeed(length);
}

void catchUpWith(const KMBaseObject& leader, KMBaseObject& object) {
    if (!object.IsInMove())
        orderTo(&object, targetOf(leader), followOffset(leader, object.m_ullOid, leader.GetFollowerCount()));
}

void walkWithFollowers(KMBaseObject& leader, Cell target, const Value& offsets) {
    orderTo(&leader, target);
    for (const auto& [oid, offset] : offsets.entries()) {
        BaseObject* const follower = getObject(oid.toInt64());
        if (!follower || follower == &leader) continue;
        const bool onItsTrail = follower->leader() == &leader && follower->IsInMove();
        if (!onItsTrail) orderTo(follower, target, std::clamp(offset.toInt(), 0, kLongestOffset));
    }
}

}  // namespace

void ObjectMoveTo(KMBaseObject* object, int cellX, int cellY, int offset, bool append, int source) {
    if (!object) return;
    if (SceneManager::IsInFight()) return object->SetPos(cellX, cellY);
    object->GotoPos(cellX, cellY, offset, append, source);
}

void sceneObjectWalkTo(const Value& message) {
    if (message.isNothing()) return cclog("ObjectMng:sceneObjectWalkTo data is nill !");
    const int64_t oid = message["oid"].toInt64();
    if (oid <= 0) return cclog("ObjectMng:sceneObjectWalkTo data.oid is nill !");
    if (isSelfOid(oid) && !bGMCamera) return;
    if (Team::getInstance().isFollowerTeamMemberOid(oid))
        return cclog("ObjectMng:sceneObjectWalkTo is my Menber return");
    BaseObject* const object = getRealIdObject(oid);
    if (!object) return cclog("pObject:sceneObjectWalkTo pObject == nil !");

    ObjectManager::DeleteFightState(oid);
    const WalkOrder order{.from = readCell(message["x"], message["y"]),
                          .to = readCell(message["ex"], message["ey"]),
                          .timed = message["wt"].toInt() == 1,
                          .endTime = message["et"].toInt64(),
                          .placed = message["p"].toInt() == 1};
    if (checkObjectTimeWalkto(object, order)) return;
    if (const BaseObject* leader = getRealIdObject(message["followerTarget"].toInt64()))
        return catchUpWith(*leader, *object);
    if (order.from && order.to) walkWithFollowers(*object, *order.to, message["FR"]);
}

bool checkObjectTimeWalkto(KMBaseObject* object, const WalkOrder& order) {
    if (!object || !order.timed) return false;
    const std::optional<Cell> start = given(order.from), end = given(order.to) ? order.to : start;
    if (order.placed) {
        objectStopMove(object);
        if (end) object->SetPos(end->x, end->y);
        return false;
    }
    if (order.endTime == 0) {
        if (!start) return false;
        if (*start != cellAt(object->position()) && object->GotoPos(start->x, start->y)) hurry(*object);
        return true;
    }
    if (!end) return false;
    if (!object->GotoPos(end->x, end->y)) return true;
    const double secondsLeft = static_cast<double>(order.endTime) - serverClock().now();
    secondsLeft > 0 ? object->SetTempSpeed(static_cast<float>(object->GetPathTotleLen() / secondsLeft))
                    : hurry(*object);
    return true;
}

void resetObjectPos(const Value& message) {
    if (message.isNothing()) return cclog("ObjectMng:resetObjectPos data is nill !");
    const auto oid = message["oid"].maybeInt64();
    if (!oid) return cclog("ObjectMng:resetObjectPos data.oid is nill !");
    const auto cell = readCell(message["x"], message["y"]);
    if (!cell) return;
    BaseObject* const object = getObject(*oid);
    if (!object) return cclog("ObjectMng:resetObjectPos obj is nill !");

    object->StopMove();
    object->SetPos(cell->x, cell->y);
    for (KMBaseObject* follower : std::vector(object->followers())) {
        const bool isPet = follower->m_iObjType == EObjectType_Summoner;  // it would hide its master
        const Cell place = isPet ? getValidPos(object) : *cell;
        follower->SetPos(place.x, place.y);
    }
    if (isSelfOid(*oid) || object->GetFollowOffset(m_selfOid) > 0) forgetLastWalk();
    // One check waits at a time: a stranger's must not take the place of the team's.
    if (Team::getInstance().checkIsTeamMember(*oid)) {
        KMTimer::delayCall("delaycheckFollow", kFollowCheckSeconds,
                           [oid] { Team::getInstance().checkFollowObject(*oid); });
    }
}

void resetTeamMemberPos(const KMBaseObject* leader, int64_t memberOid, int offset) {
    BaseObject* const member = getObject(memberOid);
    if (leader && member && targetOf(*leader) != targetOf(*member)) orderTo(member, targetOf(*leader), offset);
}

}  // namespace vuro::ObjectMng
