#include "world/click/NpcClicks.h"

#include "config/world/BodyIds.h"
#include "core/constants/Tasks.h"
#include "core/func/RichEscape.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/kit/Timeouts.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/click/ObjectClicks.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/MapDecorations.h"
#include "world/registry/ClientObjects.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"

namespace vuro {

namespace {

constexpr int kClickGapMs = 500;
constexpr int kStatueNpcId = 140621;

void showStatueMenu(const BaseObject& statue, std::string text, std::vector<StatueMenu::Option> options) {
    statueSpoke({kStatueNpcId, portraitBodyOf(statue), statue.mShowName, std::move(text), std::move(options)});
}

std::string championsGroup() {
    const Value& group = MapManager::kfData["7"];
    if (group.isNothing()) return {};
    const Value names = UIManager::callUIFunction("KuaFuTTSUI", "getGroupInfo");
    return "#orange" + escapeRichText(names.get(group).toText()) + "</color>-";
}

void talkToChampion(const BaseObject& statue, std::string_view serverName) {
    showStatueMenu(statue,
                   "我们来自" + championsGroup() + "#green" + escapeRichText(serverName) +
                       "</color>服务器，我们是这一届梁山争霸赛的冠军，为荣耀而战！！",
                   {{"路过", "close"}});
}

void talkToWorshipped(const BaseObject& statue) {
    showStatueMenu(statue, "我是#green" + escapeRichText(statue.mShowName) + "</color>，是星神的荣耀！你要膜拜我吗",
                   {{"路过", "close"}, {"膜拜", "mobai"}, {"更新", "updateShape"}});
}

void askServer(const BaseObject& npc, bool forServices) {
    const int64_t oid = npc.GetOid();
    npcMenuAsked();
    Value request = Value::table();
    ObjectMng::IsTaskNpc(oid) ? request.set("id", npc.mId)
                              : request.set("oid", oid).set("action", g_NPCTALKTOACTION_DEF);
    if (forServices) request.set("services", 1);
    NetSend(C2S_TALKTO, request);
    ObjectMng::turnObjectFaceMe(oid);
    autoTask().setAutoTaskWaitBegin();
}

void talk(int64_t oid, bool forServices = false) {
    BaseObject* npc = ObjectManager::getObject(oid);
    if (!npc) return;
    ObjectManager::checkMeFace(npc);
    ObjectManager::cashTalkToNpcOid = oid;
    if (MapManager::isChampionStatue(oid)) {
        talkToChampion(*npc, MapManager::sevName(oid));
    } else if (MapManager::isWorshipStatue(oid)) {
        talkToWorshipped(*npc);
    } else {
        askServer(*npc, forServices);
    }
    StoryTaskData::setTaskCallback();
    StoryTaskData::removeWalkIcon();
    npc->decorations().removePlayerStatus();
}

}  // namespace

void talkTo(const BaseObject& npc, int action) {
    // The server doesn't know the object of a task's own NPC.
    Value request =
        ObjectMng::IsTaskNpc(npc.GetOid()) ? Value::table({{"id", npc.mId}}) : Value::table({{"oid", npc.GetOid()}});
    NetSend(C2S_TALKTO, request.set("action", action));
}

int portraitBodyOf(const BaseObject& npc) {
    const int role = roleNumber(npc.mRealBodyId);
    return role > 0 ? roleBodyModel(role) : npc.mRealBodyId;
}

void askForServices(const BaseObject& npc) { talk(npc.GetOid(), true); }

void clickNpc(BaseObject& npc, bool direct) {
    if (ObjectMng::meIsMember()) return tell("队员不能对话NPC");
    if (!direct && !Func::checkClickTime(kClickGapMs)) return;
    npcMenuAsked();

    const int64_t oid = npc.GetOid();
    const Cell place = npc.getPos();
    if (direct) return talk(oid);
    BaseObject* me = ObjectMng::getSelfObject();
    if (ObjectManager::isAroundMe(place.x, place.y, g_iDropStep)) {
        talk(oid);
        return ObjectMng::objectStopMove(me);
    }
    StoryTaskData::setTaskCallback([oid](TaskResult result) {
        if (result == TaskResult::Arrived) talk(oid);
    });
    ObjectMng::ObjectMoveTo(me, place.x, place.y, g_iDropStep, false, kWalkByFeature);
}

}  // namespace vuro
