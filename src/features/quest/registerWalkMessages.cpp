// The server sends the player somewhere, or has him stand under a progress bar.

#include "base/Log.h"
#include "core/Features.h"
#include "core/constants/Objects.h"
#include "core/constants/Tasks.h"
#include "model/links/Links.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "ui/notice/TaskProgress.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/click/ObjectClicks.h"
#include "world/house/HouseManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/MapClass.h"
#include "world/map/MapManager.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"

namespace vuro {

namespace {

using namespace StoryTaskData;

constexpr int kWalkIcon = 1;
constexpr int kHouseSeller = 140601;

bool isNear(Cell cell) { return ObjectManager::isAroundMe(cell.x, cell.y, g_iDropStep); }

void RunToNpc(const Value& npcId) {
    if (npcId.toInt() > 0) FuncKey::goTo(valueToString("npc_", npcId.toInt()));
}

void RunToNpc2(const Value& data) {
    if (!data.has("npcx") || !data.has("npcy")) return cclog("RunToNpc2 NPC 坐标不对");
    GoToPos(data["npcx"].toInt(), data["npcy"].toInt(), [npcId = data["npcid"].maybeInt()](TaskResult result) {
        setTaskCallback();
        removeWalkIcon();
        if (!npcId || result == TaskResult::Interrupted) return;
        cclog("RunToNpc2  回调");
        BaseObject* npc = ObjectManager::getNpc(*npcId);
        if (!npc) return;
        cclog("RunToNpc2  NPC对话");
        ObjectManager::clickObject(npc, true);
    });
}

void wayToNpc(const Value& data) {
    const int npcId = data["npc_id"].toInt(), x = data["npc_x"].toInt(), y = data["npc_y"].toInt();
    if (npcId <= 0 || x <= 0 || y <= 0) return;
    GoToPos(x, y, [npcId](TaskResult result) {
        if (result == TaskResult::Interrupted) return callbackChickMe(npcId, result);
        const BaseObject* npc = ObjectManager::getNpc(npcId);
        if (!npc) return cclogex("wayToNpc npcObj[", npcId, "] : nil");
        if (isNear(npc->getPos())) chickNpcByNpcid(npcId);
    });
}

void walkToTaskNpc(const Value& data) {
    const TaskRecord* held = find(data["0"].toInt());
    if (ObjectMng::meIsMember() || !held || !held->hasOwnNpc) return;
    const Value& npc = held->npcs.front();
    const auto walk = [x = npc["4"].toInt(), y = npc["5"].toInt()](TaskResult result) {
        if (result == TaskResult::Interrupted) return;
        GoToPos(x, y, [](TaskResult) {
            if (!TipsLayer::Instance().showAlertByCountDown_2_Cancel) ObjectMng::removeSelfPlayerStatus();
        });
    };
    npc["2"].toInt() == MapManager::mMapId ? walk(TaskResult::Arrived) : setTaskCallback(walk, npc["2"].toInt());
}

void walkThenSend(Cell goal, const std::string& request, const Value& requestData) {
    setTaskCallback([request, requestData](TaskResult result) {
        setTaskCallback();
        removeWalkIcon();
        if (result == TaskResult::Arrived && !request.empty()) NetSendScript(request, requestData);
    });
    BaseObject* me = ObjectMng::getSelfObject();
    if (!me) return;
    me->decorations().showPlayerStatus(kWalkIcon);
    ObjectMng::ObjectMoveTo(me, goal.x, goal.y, 0, false, kWalkByFeature);
}

void RunToPosDo(const Value& data) {
    UIManager::closeUI("SHBuyUI");
    UIManager::closeUI("NpcTalkUI");
    const auto walk =
        std::bind_front(walkThenSend, Cell{data["x"].toInt(), data["y"].toInt()}, data["f"].toText(), data["d"]);
    if (data["id"].toInt() == MapManager::mMapId) return walk();
    transferThen(data["id"].toInt(), [walk](TaskResult result) {
        if (result == TaskResult::Arrived) walk();
    });
}

struct Labour {
    std::string title;
    double seconds = TaskProgress::kDefaultSeconds;
    std::string request;  // sent when the bar is full
    Value data;
    int effect = 0;  // on the player meanwhile
};

void labour(const Labour& work) {
    UIManager::closeUI("NpcTalkUI");
    TaskProgress& bar = TaskProgress::getInstance();
    bar.showTitleByTime(
        work.title, [work] { NetSendScript(work.request, work.data); }, work.seconds);
    if (work.effect <= 0 || !bar.IsShow()) return;
    ObjectManager::addObjectEffect(ownOid, work.effect);
    bar.onceClosed([effect = work.effect] { ObjectManager::delObjectEffect(ownOid, effect); });
}

void s2c_rsrc_gt(const Value& data) {
    labour({.title = "拾取中……",
            .request = "c2s_rsrc_gt",
            .data = Value::table({{"oid", data["oid"]}}),
            .effect = g_Effect_CAIJI});
}

void s2c_wdd_gt_sg(const Value& data) {
    labour({.title = "采集中……", .request = "c2s_wdd_gt_sg", .data = Value::table({{"oid", data["oid"]}})});
}

void lightFire(const Value& data) {
    if (data["2"].maybeInt() == 0) return;
    labour({.title = "点燃中……", .request = "CGQ_Client_Op_3", .data = Value::table({{"p1", data["1"]}})});
}

void goBuyHouse() {
    if (!needsOrdinaryMap()) return;
    GoToNpc(kHouseSeller, [](TaskResult result) {
        ObjectMng::removeSelfPlayerStatus();
        if (result == TaskResult::Arrived) chickNpcByNpcid(kHouseSeller);
    });
}

void s2c_pb_ui(const Value& data) {
    UIManager::closeUI("NpcTalkUI");
    if (!data.has("1") || !data.has("2") || !data.has("3")) return;
    if (HouseManager::getInstance().GetMyHouseLevel() <= 0)
        return TipsLayer::Instance().showWarning("你还没有房屋，暂不能采集，是否前往购买房屋？", goBuyHouse);
    labour({data["1"].toText(), data["2"].toNumber(), data["3"].toText(), data["4"], data["5"].toInt()});
}

}  // namespace

void registerWalkMessages(Features& features) {
    features.script("RunToNpc", RunToNpc);
    features.script("RunToNpc2", RunToNpc2);
    features.script("wayToNpc", wayToNpc);
    features.script("S202", walkToTaskNpc);
    features.script("RunToPosDo", RunToPosDo);
    features.script("s2c_rsrc_gt", s2c_rsrc_gt);
    features.script("s2c_wdd_gt_sg", s2c_wdd_gt_sg);
    features.script("s2c_pb_ui", s2c_pb_ui);
    features.script("S56", lightFire);
}

}  // namespace vuro
