#include "world/tasks/Patrol.h"

#include <memory>
#include <utility>

#include "core/func/Numbers.h"
#include "network/NetSend.h"
#include "world/click/GuidedWalk.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/Doors.h"
#include "world/map/MapManager.h"
#include "world/walk/ServerWalks.h"

namespace vuro::StoryTaskData {

namespace {

constexpr int kPatrolIcon = 2;
constexpr int kLegs = 21;

struct Round {
    bool ofServer = false;  // it is told by messages of its own, and takes the icon away itself
    int legs = 0;
    bool over = false;
};

std::weak_ptr<Round> current;  // lives as long as its callback

void showIcon() {
    if (BaseObject* me = ObjectMng::getSelfObject()) me->decorations().showPlayerStatus(kPatrolIcon);
}

void finish(Round& round) {
    if (std::exchange(round.over, true)) return;
    if (!round.ofServer) return endRound();
    setTaskCallback();
    NetSendScript("pt_quit_patrol");
}

void walkLeg(Round& round) {
    BaseObject* me = ObjectMng::getSelfObject();
    const std::optional<Cell> goal = me ? MapManager::GetRandomPos(me->getPos()) : std::nullopt;
    if (!goal || ++round.legs > kLegs) return finish(round);
    ObjectMng::ObjectMoveTo(me, goal->x, goal->y, 0, false, kWalkByFeature);
}

void startRound(bool ofServer) {
    const auto round = std::make_shared<Round>(Round{.ofServer = ofServer});
    current = round;
    setTaskCallback();
    walkLeg(*round);
    if (round->over) return;
    setTaskCallback([round](TaskResult result) {
        if (result == TaskResult::Interrupted || round->over) return finish(*round);
        showIcon();
        walkLeg(*round);
    });
}

void beginServerRound() {
    NetSendScript("pt_enter_patrol");
    startRound(true);
}

void arriveAtStart(TaskResult result) {
    ObjectMng::removeSelfPlayerStatus();
    if (result == TaskResult::Arrived) beginServerRound();
}

}  // namespace

void beginRound(std::optional<int> taskId) {
    showIcon();
    NetSendScript("c2s_enter_patrol", Value::table({{"id", taskId}}));
    startRound(false);
}

void endRound() {
    setTaskCallback();
    ObjectMng::removeSelfPlayerStatus();
    NetSendScript("c2s_quit_patrol");
}

void s2c_pt_enter_patrol(const PatrolBlock& block) {
    if (block.pt.size() < 2) return;
    const PatrolBlock::Point start = block.pt[Func::mathRandom(1, static_cast<int>(block.pt.size())) - 1];
    const bool isHere = block.id == MapManager::mMapId;
    if (!mayGo(!isHere)) return;
    if (const auto round = current.lock(); round && round->ofServer && !round->over && isHere) return;  // he is at it
    if (isHere) return block.flag ? beginServerRound() : GoToPos(start.x, start.y, arriveAtStart);
    transferThen(block.id, [start](TaskResult result) {
        if (result == TaskResult::Arrived) GoToPos(start.x, start.y, arriveAtStart);
    });
}

void s2c_show_patrol(bool patrolling) {
    BaseObject* me = ObjectMng::getSelfObject();
    if (!me) return;
    const bool wasOn = std::exchange(patrol, patrolling);
    if (patrolling) return showIcon();
    if (hasTaskCallback() && current.expired()) return;  // he has left it for another goal
    ObjectMng::removeSelfPlayerStatus();
    if (!wasOn) return;  // he has broken it off, and is on his way elsewhere
    setTaskCallback();
    ObjectMng::objectStopMove(me);
}

}  // namespace vuro::StoryTaskData
