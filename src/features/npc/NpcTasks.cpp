#include "features/npc/NpcTasks.h"

#include "base/Log.h"
#include "base/Text.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"

namespace vuro::NpcTasks {

namespace {

using UIManager::callUIFunction;

constexpr int kMainStoryClass = 1;

Value rowOf(int taskId) { return callUIFunction("StoryTaskConf", "getDataById", taskId); }

Value partsOf(const Value& action) {
    Value parts = Value::list();
    for (std::string& part : split(action.toText(), "_")) parts.append(std::move(part));
    return parts;
}

void handInPet(int taskId, const Value& petId) {
    callUIFunction("SummonBeastUI", "showSummonBeastSubmit", taskId, petId.toInt());
}

}  // namespace

std::string nameOf(int taskId) {
    const std::string name = rowOf(taskId)["taskName"].toText();
    return name.empty() ? "任务" : name;
}

bool isMainStory(int taskId) { return rowOf(taskId)["taskClass"].toInt() == kMainStoryClass; }

bool hasStoryTalk(int taskId) { return rowOf(taskId)["taskTalkid"].toInt() > 0; }

void showStoryTalk(int taskId) { callUIFunction("StoryTaskData", "showStoryTalkByTaskId", taskId); }

bool handIn(int taskId) {
    if (callUIFunction("StoryTaskData", "checkConfirmItem", taskId).isTruthy()) {
        cclog("showNpcUIData===============checkConfirmItem");
        return true;
    }
    const Value row = rowOf(taskId);
    if (!row.isTable()) return false;
    const Value part = partsOf(row["action"]);
    if (part[2].toText() == "StarGeneralShopUI") {
        handInPet(taskId, part[3]);
    } else if (part[3].toText() == "SummonBeastUI" && part.has(4)) {
        handInPet(taskId, part[4]);
    } else if (part[4].toText() == "CommitTaskItemUI") {
        callUIFunction("CommitTaskItemUI", "showCommitTaskItemUI", row["taskId"], part[5].toInt(), part[6].toInt());
    } else {
        commit(taskId);
    }
    return true;
}

void commit(int taskId) {
    cclogex("showNpcUIData===============NpcFuncTask c2s_commit_task,id=", taskId);
    NetSendScript("c2s_commit_task", Value::table({{"id", taskId}}));
}

}  // namespace vuro::NpcTasks
