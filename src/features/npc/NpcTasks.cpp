#include "features/npc/NpcTasks.h"

#include "base/Log.h"
#include "config/tasks/StoryTaskConf.h"
#include "ui/page/UIManager.h"
#include "world/tasks/TaskActions.h"
#include "world/tasks/TaskTalks.h"

namespace vuro::NpcTasks {

namespace {

using UIManager::callUIFunction;

const StoryTaskRow* rowOf(int taskId) { return StoryTaskConf::getDataById(taskId); }

void handInPet(int taskId, const Value& petId) {
    callUIFunction("SummonBeastUI", "showSummonBeastSubmit", taskId, petId.toInt());
}

}  // namespace

std::string nameOf(int taskId) { return std::string(rowOf(taskId) ? rowOf(taskId)->taskName : "任务"); }

bool isMainStory(int taskId) { return rowOf(taskId) && rowOf(taskId)->taskClass == kMainStoryClass; }

bool hasStoryTalk(int taskId) { return rowOf(taskId) && rowOf(taskId)->taskTalkid > 0; }

void showStoryTalk(int taskId) { StoryTaskData::showStoryTalkByTaskId(taskId); }

bool handIn(int taskId) {
    if (StoryTaskData::checkConfirmItem(taskId)) {
        cclog("showNpcUIData===============checkConfirmItem");
        return true;
    }
    const StoryTaskRow* row = rowOf(taskId);
    if (!row) return false;
    const Value part = StoryTaskData::actionParts(row->action);
    if (part[2].toText() == "StarGeneralShopUI") {
        handInPet(taskId, part[3]);
    } else if (part[3].toText() == "SummonBeastUI" && part.has(4)) {
        handInPet(taskId, part[4]);
    } else if (part[4].toText() == "CommitTaskItemUI") {
        callUIFunction("CommitTaskItemUI", "showCommitTaskItemUI", taskId, part[5].toInt(), part[6].toInt());
    } else {
        commit(taskId);
    }
    return true;
}

void commit(int taskId) {
    cclogex("showNpcUIData===============NpcFuncTask c2s_commit_task,id=", taskId);
    StoryTaskData::commitTask(taskId);
}

}  // namespace vuro::NpcTasks
