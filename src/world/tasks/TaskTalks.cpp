#include "world/tasks/TaskTalks.h"

#include "base/Log.h"
#include "config/tasks/NpcTalkConf.h"
#include "config/tasks/StoryTalkConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/Tasks.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/UIManager.h"
#include "world/click/NpcClicks.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro::StoryTaskData {

namespace {

using UIManager::callUIFunction;

const BaseObject* npcTalkedTo() {
    return ObjectManager::cashTalkToNpcOid > 0 ? ObjectManager::getObject(ObjectManager::cashTalkToNpcOid) : nullptr;
}

void showHandInTalk(const StoryTaskRow& row) {
    const NpcRow* npc = NpcInfoConf::getDataById(row.lastNpcId);
    if (!row.lastNpcTalk.empty())
        return showNpcTalkUI(row.lastNpcTalk, npc ? npc->npcName : "", npc ? npc->npcShape : 0);
    row.lastMeTalk.empty() ? sendTalkToNpc() : showMeTalkUI(row.lastMeTalk);
}

}  // namespace

void showStoryTalkByTaskId(int taskId) {
    const StoryTaskRow* row = StoryTaskConf::getDataById(taskId);
    if (!row) return cclogex("taskCnf == nil,will return,taskid=", taskId);
    row->taskTalkid > 0 ? showNpcStoryTalkUI(row->taskTalkid, taskId) : sendConfirmTalk(taskId);
}

void sendConfirmTalk(int taskId) {
    autoTask().noteStep();
    if (const BaseObject* npc = npcTalkedTo()) {
        NetSendScript("c2s_confirm_talk", Value::table({{"nid", npc->mId}, {"tid", taskId}}));
        ObjectManager::cashTalkToNpcOid = 0;
        return;
    }
    cclogex("sendConfirmTalk==============", ObjectManager::cashTalkToNpcOid > 0 ? 1 : 2);
    guideSignals.stepWanted();
}

bool checkNpcId(int npcId) {
    const BaseObject* npc = ObjectManager::getNpc(npcId);
    const TaskRecord* task = npc ? getTaskInfoByNpcId(npcId) : nullptr;
    if (!task) return false;
    const StoryTaskRow& row = *task->row();
    if (npcId != (task->isReached() ? row.lastNpcId : row.firstNpcId)) return false;
    current().currTalkNpcOid = npc->GetOid();
    if (task->isReached()) {
        showHandInTalk(row);
        return true;
    }
    if (row.taskTalkid > 0) showNpcStoryTalkUI(row.taskTalkid, row.taskId);
    return row.taskTalkid > 0;
}

void showNpcStoryTalkUI(int talkId, std::optional<int> taskId) {
    if (!StoryTalkConf::getStoryTalkMsg(talkId).empty()) callUIFunction("StoryTaskNpcUI", "setInfo", talkId, taskId);
}

void showNpcTalkUI(std::string_view text, std::string_view name, int shape) {
    callUIFunction("StoryTaskNpcUI", "setHandInLine", text, name, shape);
}

void showMeTalkUI(std::string_view text) { callUIFunction("StoryTaskMeUI", "setInfo", text); }

void showNpcFightConfirmUI() {
    const BaseObject* npc = npcTalkedTo();
    if (!npc) return;
    const NpcRow* row = NpcInfoConf::getDataById(npc->mId);
    const NpcTalkRow* own = NpcTalkConf::getNpcTalkMsg(npc->mId);
    callUIFunction("NpcFightConfirm", "setInfo", row ? row->npcName : "", row ? row->npcShape : 0, own ? own->msg : "");
}

void sendTalkToNpc() {
    const int64_t oid = current().currTalkNpcOid;
    if (const BaseObject* npc = oid > 0 ? ObjectManager::getObject(oid) : nullptr)
        talkTo(*npc, current().status == 1 ? g_NPCTALKTOACTION_FINISHTASK : g_NPCTALKTOACTION_END);
}

void sendTalkToNpcActionType(int action) {
    if (const BaseObject* npc = npcTalkedTo()) talkTo(*npc, action);
}

void sendTeachFight() {
    const BaseObject* npc = npcTalkedTo();
    if (!npc) return;
    NetSendScript("c2s_teach_fight", Value::table({{"id", npc->mId}}));
    JournalHttp::movieFakeFightLog(
        Value::table({{"movie_type", "fake-fight"}, {"movie_id", JournalHttp::fakeFightId}, {"caozuo", 1}}));
}

}  // namespace vuro::StoryTaskData
