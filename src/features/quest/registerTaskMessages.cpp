#include "base/Log.h"
#include "core/Features.h"
#include "core/func/Excerpt.h"
#include "core/func/Values.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/quest/PetSelect.h"
#include "features/quest/RewardNotices.h"
#include "features/quest/TaskChanges.h"
#include "model/tasks/StoryTaskData.h"
#include "network/KeyChange.h"
#include "network/NetInfoNotice.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"
#include "world/tasks/Patrol.h"
#include "world/tasks/TaskNpcs.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

namespace {

using namespace StoryTaskData;

constexpr int kGoOnSeconds = 25;

void s2cStoryTaskInfo(const Value& named) { setTaskInfo(TaskRecord::read(named)); }

void s2cTaskInfo(const Value& data) {
    s2cStoryTaskInfo(NetKeyChange(
        numberedKeys({"taskID", "taskType", "status", "cur", "total", "cnt", "t_cnt", "over20", "autoClk", "rwd"}),
        data));
}

void s2cAcceptTask(const Value& data) {
    cclogex("s2cAcceptTask", Func::tbToString(excerpt(data)));
    if (const auto id = data["id"].maybeInt()) taskAccepted(*id);
}

void s2cCommitTask(const Value& data) {
    cclogex("s2cCommitTask", Func::tbToString(excerpt(data)));
    if (const auto id = data["id"].maybeInt()) taskHandedIn(*id);
}

void s2cAbandonTask(const Value& data) {
    if (const auto id = data["id"].maybeInt()) taskAbandoned(*id);
}

void s2cCanAccept(const Value& data) {
    std::vector<int> ids;
    for (const Value& id : data["list"].items()) ids.push_back(id.toInt());
    AddAcceptData(std::move(ids));
}

void s2cLSTask20(const Value&) {
    tips::ask({.text = "今日已经做满20次西岐山任务，继续完成只能获得少量奖励，是否继续！",
               .onSure = [] { NetSendScript("c2s_accept_lstask"); },
               .sureText = "确定",
               .timeout = kGoOnSeconds});
}

void s2cShowDialog(const Value& data) {
    if (const auto id = data["id"].maybeInt()) showNpcStoryTalkUI(*id);
}

void s2c_task_slc_rwd(const Value& data) {
    const Value& pets = data["pet"];
    if (pets.length() != 2 || !data.has("id") || PetSelect::getInstance().IsShow()) return;
    PetSelect::getInstance().InitData(pets[1].toInt(), pets[2].toInt(), data["id"].toInt());
}

void s2c_house_task(const Value& data) {
    const int taskId = data["task_id"].toInt();
    if (taskId <= 0) return void(UIManager::callShownUIFunction("HouseTaskList", "AcceptData"));
    UIManager::closeUI("HouseTaskList");
    actOnTaskSoon(taskId);
}

void onEnterPatrol(const Value& data) {
    cclogex("s2c_pt_enter_patrol========", Func::tbToString(excerpt(data)));
    s2c_pt_enter_patrol(PatrolBlock::read(data));
}

void onShowPatrol(const Value& data) {
    cclogex("s2c_show_patrol========", Func::tbToString(excerpt(data)));
    s2c_show_patrol(data["status"].toInt() == 1);
}

// The server sends all tasks again on every link. After a lost one they are forgotten with the rest of the role, a
// little later: till then the home screen would say that there are none.
void dropHeldTasks() {
    if (NetInfoNotice::getInstance().isReconnecting()) return;
    while (!task().empty()) remove(task().begin()->first);
}

void followTasks() {
    events().stored.connect(AddTaskNpcByTask);
    events().leaving.connect(DelTaskNpc);
    events().changed.connect([] { Home::setTaskInfo(); });
    events().acting.connect([](int) { checkRemoveGuide(); });
    isStepForced = [] { return Guide::state().mForce; };
    NetInfoNotice::getInstance().linkUp.connect(dropHeldTasks);
}

}  // namespace

void registerTaskMessages(Features& features) {
    features.script("S7", s2cTaskInfo);
    features.script("s2cStoryTaskInfo", s2cStoryTaskInfo);
    features.script("S1", s2cAcceptTask);
    features.script("S5", s2cCommitTask);
    features.script("S21", s2cTaskRewards);
    features.script("s2cAbandonTask", s2cAbandonTask);
    features.script("s2cCanAccept", s2cCanAccept);
    features.script("s2cLSTask20", s2cLSTask20);
    features.script("s2cShowDialog", s2cShowDialog);
    features.script("s2c_task_slc_rwd", s2c_task_slc_rwd);
    features.script("s2c_house_task", s2c_house_task);
    features.script("s2c_pt_enter_patrol", onEnterPatrol);
    features.script("S4", onShowPatrol);
    features.start(followTasks);
    features.reset(ResetStage::Models, forgetTasks);
}

}  // namespace vuro
