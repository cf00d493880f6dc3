#include "world/tasks/TaskActions.h"

#include "base/Log.h"
#include "base/Text.h"
#include "config/tasks/TaskTempConf.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "ui/page/OpenBy.h"
#include "world/click/GuidedWalk.h"
#include "world/registry/ObjectMng.h"
#include "world/tasks/TemplateSteps.h"

namespace vuro::StoryTaskData {

namespace {

void goAndTalkTo(int npcId) { GoToNpc(npcId, std::bind_front(callbackChickMe, npcId)); }

void followAction(const StoryTaskRow& row) {
    if (!row.action.empty()) FuncKey::goTo(row.action, row.afterAction, row.taskId);
}

void CheckChickTask(const StoryTaskRow& row) {
    const std::optional<int> errandId = getTaskByType(row.taskChick);
    if (!errandId || errandId == row.taskId)
        return row.firstNpcId > 0 ? goAndTalkTo(row.firstNpcId) : followAction(row);
    const TaskRecord& errand = *find(*errandId);
    if (!errand.isReached()) return doTaskAction(*errandId);
    if (const int npcId = errand.row()->lastNpcId; npcId > 0) return goAndTalkTo(npcId);
    cclog("222 ==> 交任务时没有配对应的npc ~!");
    commitTask(row.taskId);
}

void recommendActivities(const StoryTaskRow& row) {
    cclog("推荐活动界面");
    Value list = Value::list();
    for (const int entry : row.taskTuiJian) list.append(entry);
    openBy("TaskTuiJianUI", "showUIByData", list);
}

void pursueGoal(const TaskRecord& task, const StoryTaskRow& row) {
    if (row.taskChick > 0) return CheckChickTask(row);
    const int beginNpc = task.block && !hasMapStep(*task.block) ? task.block->beginNpcId : row.firstNpcId;
    if (beginNpc > 0) return goAndTalkTo(beginNpc);
    if (task.block) return pursueTemplateGoal(task.taskID, *task.block);
    if (const auto errand = getTaskByType(kMountainTaskClass); errand && task.taskID == kMountainTrial)
        return doTaskAction(*errand);
    if (row.taskTuiJian.size() > 1 && row.taskTuiJian[0] > OwnPlayer::getInstance().getSelfLevel())
        return recommendActivities(row);
    followAction(row);
}

bool asksForPet(const Value& action) { return action[2].toText() == "StarGeneralShopUI"; }
bool asksForItems(const Value& action) { return action[4].toText() == "CommitTaskItemUI"; }

// False when the task is handed in without a window.
bool openHandIn(const TaskRecord& task, bool atNpc) {
    if (task.block && openTemplateHandIn(task.taskID, *task.block)) return true;
    const Value part = actionParts(task.row()->action);
    if (asksForPet(part)) {
        if (!atNpc || !UIManager::isShow("SummonBeastUI"))
            openBy("SummonBeastUI", "showSummonBeastSubmit", task.taskID, part[3].toInt());
        return true;
    }
    if (!asksForItems(part)) return false;
    if (atNpc && part.has(7)) {
        openBy("CommitTaskItemUI", "showCommitTaskByType", task.taskID, part[5].toInt());
    } else {
        openBy("CommitTaskItemUI", "showCommitTaskItemUI", task.taskID, part[5].toInt(), part[6].toInt());
    }
    return true;
}

void arriveToHandIn(const TaskRecord& task, int npcId, TaskResult result) {
    if (result == TaskResult::Interrupted) return;
    const TaskTempRow* form = task.block ? templateOf(*task.block) : nullptr;
    if (form && !form->openui2.empty()) cclog("提交任务   77");
    if (!openHandIn(task, true)) return callbackChickMe(npcId, result);
    // Left pending, this would open the window again at the end of the next walk.
    setTaskCallback();
    removeWalkIcon();
}

void handIn(const TaskRecord& task, const StoryTaskRow& row) {
    const int endNpc = task.block ? task.block->endNpcId : row.lastNpcId;
    if (endNpc > 0) return GoToNpc(endNpc, std::bind_front(arriveToHandIn, task, endNpc));
    if (!openHandIn(task, false)) commitTask(task.taskID);
}

}  // namespace

Value actionParts(std::string_view action) {
    Value parts = Value::list();
    for (std::string& part : split(action, "_")) parts.append(std::move(part));
    return parts;
}

void doTaskAction(int taskId) {
    events().acting(taskId);
    autoTask().checkAutoTask(taskId);
    autoTask().noteStep();
    cclogex("doTaskAction=========taskid:", taskId);
    if (!ObjectMng::getSelfObject()) return cclog("ObjectMng:getSelfObject() == nil,will return");
    if (isStepForced && isStepForced()) return cclogex("Guide.mForce =============,not dotask:", taskId);
    const TaskRecord* held = find(taskId);
    if (!held || !held->row()) return;
    const TaskRecord task = *held;
    task.isReached() ? handIn(task, *task.row()) : pursueGoal(task, *task.row());
}

void doTalkAction() {
    const StoryTaskRow* row = StoryTaskConf::getDataById(current().taskId);
    if (!row) return;
    const bool underWay = current().status == 0;
    if (const int npcId = underWay ? row->firstNpcId : row->lastNpcId; npcId > 0) return GoToNpc(npcId);
    if (underWay) followAction(*row);
}

bool checkConfirmItem(int taskId) {
    const TaskRecord* task = find(taskId);
    if (task && task->block && openTemplateHandIn(taskId, *task->block)) return true;
    const StoryTaskRow* row = StoryTaskConf::getDataById(taskId);
    const Value part = actionParts(row ? row->action : "");
    if (part[1].toText() != "ui" || part[3].toText() != "item" || !part.has(4)) return false;
    commitTask(taskId);
    return true;
}

void commitTask(int taskId) { NetSendScript("c2s_commit_task", Value::table({{"id", taskId}})); }

bool isPaidOnTheSpot(const TaskRecord& task) {
    const StoryTaskRow* row = task.row();
    if (!row || task.block || row->lastNpcId > 0) return false;
    const Value action = actionParts(row->action);
    return !asksForPet(action) && !asksForItems(action);
}

}  // namespace vuro::StoryTaskData
