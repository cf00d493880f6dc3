#include "features/quest/TaskChanges.h"

#include "base/Clock.h"
#include "config/tasks/TaskStageConf.h"
#include "core/KMTimer.h"
#include "core/state/FightState.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "features/guide/Guide.h"
#include "features/npc/NpcFuncData.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/kit/Pointers.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/click/DelayedTask.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapClass.h"
#include "world/registry/ObjectMng.h"
#include "world/tasks/TaskActions.h"
#include "world/walk/OwnWalk.h"

namespace vuro::StoryTaskData {

namespace {

constexpr int kShoppingClasses[] = {3, 4, 15}, kHuntingClass = 7;
constexpr int kDefaultSpeaker = 140052;
constexpr double kAutoActionDelay = 1, kAutoActionGap = 5;
constexpr int kLongestClosingAtOnce = 100;
constexpr char kClosingTimer[] = "S5_storyTaskCloseAllUi";

double mWaitMainTaskTime = AutoTask::kNever;

// What he came to buy is bought.
void leaveShop(int taskId) {
    if (ObjectMng::meIsMember()) return;
    for (const char* shop : {"SHBuyUI", "Market", "StarGeneralShopUI"}) {
        if (!UIManager::isShow(shop)) continue;
        UIManager::closeUI(shop);
        return doTaskAction(taskId);
    }
}

void tellOpenWindows(const TaskRecord& task, const StoryTaskRow& row) {
    if (std::ranges::count(kShoppingClasses, row.taskClass) > 0 && task.isReached() && checkIsNormalMap())
        leaveShop(task.taskID);
    if (row.taskClass == kHuntingClass) UIManager::callShownUIFunction("GuaJiUI", "CheckTask");
}

void actWhenTold(int taskId) {
    DelayCallTask(
        [taskId] {
            if (UIManager::isShow("StoryTaskNpcUI")) return actWhenTold(taskId);
            mWaitMainTaskTime = AutoTask::kNever;
            if (ObjectMng::meIsMember() || !holds(taskId)) return;
            autoTask().autoTalkNpcId.reset();
            doTaskAction(taskId);
        },
        kAutoActionDelay);
}

void scheduleAutoAction(int taskId) {
    if (Clock::monotonic() - mWaitMainTaskTime <= kAutoActionGap) return;
    mWaitMainTaskTime = Clock::monotonic();
    actWhenTold(taskId);
}

void reportMission(std::string_view event, const StoryTaskRow& row) {
    if (startup().g_TalkingDataGAOpen)
        gameInterfaceCall0(event, {valueToString(GetTaskTypeByClass(row.taskClass), ":", row.taskName)});
}

void speak(int npcId, std::string_view text, int soundId) {
    if (npcId <= 0 || text.empty()) return;
    autoTask().autoTalkNpcId.reset();  // the driver passes no story on
    NpcFuncData::setNpcTalk({.npcId = npcId, .text = std::string(text), .withoutButtons = true, .soundId = soundId});
}

void closeAllUI() {
    Guide::RemoveEffect();
    if (!fightState().inFight) BasePage::closeOwn();
    Guide::ShowTaskGuide();
}

void closeWindowsAfter(const StoryTaskRow& row) {
    if (row.closeAllUI != 1) return;
    if (row.closeAllUIDelayTime <= kLongestClosingAtOnce) return closeAllUI();
    KMTimer::delayCall(kClosingTimer, row.closeAllUIDelayTime / 100.0, closeAllUI);
}

// An idle player, and one who follows a leader, are told it later.
bool tellStory(int taskId) {
    const TaskStageRow* story = TaskStageConf::getStage(taskId);
    if (!story) return false;
    const bool waits = autoTask().playsToNobody() || ObjectMng::meIsMember();
    return waits ? stage::awaitViewer(story->stage) : stage::init(story->stage);
}

}  // namespace

void setTaskInfo(const TaskRecord& record) {
    if (record.taskID == 0) return;
    if (record.del) {
        remove(record.taskID);
        Guide::DelTaskGuide(record.taskID);
    } else {
        const TaskRecord* held = find(record.taskID);
        // What it pays follows the role's level, and by itself is no news of the task.
        const bool paysOther = held && held->rwd && record.rwd && held->rwd->exp != record.rwd->exp;
        const bool isNews = !paysOther || held->status != record.status || held->cur != record.cur;
        store(record);
        if (isNews && record.row()) tellOpenWindows(record, *record.row());
        if (isNews && !record.isReached()) Guide::CheckTaskGuide(record.taskID);
    }
    if (record.taskID > 0 && record.autoClk) scheduleAutoAction(record.taskID);
    checkRemoveGuide();
}

void taskAccepted(int taskId) {
    if (const StoryTaskRow* row = StoryTaskConf::getDataById(taskId)) {
        speak(row->acceptNpcId, row->acceptTalk, row->acceptSoundId);
        reportMission("TDGAMission.onBegin", *row);
    }
    if (!tellStory(taskId)) Guide::CheckNewGuide(taskId);
}

void taskHandedIn(int taskId) {
    NpcFuncData::clear();
    remove(taskId);
    Guide::DelTaskGuide(taskId);
    triggerTaskCallback(TaskResult::Interrupted, true);
    const StoryTaskRow* row = StoryTaskConf::getDataById(taskId);
    if (row) closeWindowsAfter(*row);
    TipsLayer::Instance().showTaskFinish();
    if (!row) return;
    if (row->finishEffect == "snow") ShowEffect("snow", &TipsLayer::Instance().getFrontLayer());
    speak(row->lastNpcId > 0 ? row->lastNpcId : kDefaultSpeaker, row->finishTalk, row->finishSoundId);
    reportMission("TDGAMission.onCompleted", *row);
}

void taskAbandoned(int taskId) {
    if (const StoryTaskRow* row = StoryTaskConf::getDataById(taskId))
        tell(valueToString("成功放弃[", row->taskName, "]任务"));
    remove(taskId);
    triggerTaskCallback(TaskResult::Interrupted, true);
}

void actOnTaskSoon(int taskId) {
    DelayCallTask(
        [taskId] {
            if (!ObjectMng::meIsMember()) doTaskAction(taskId);
        },
        kAutoActionDelay);
}

void checkRemoveGuide() {
    const GuidestepRow* step = Guide::shownStep();
    if (!step) return;
    const bool talking = UIManager::isShow("NpcTalkUI") || uisys::winUI::isShowUI("StoryTaskNpcUI");
    const bool outdated = !step->validTask.empty() && std::ranges::none_of(step->validTask, holds);
    if ((step->talkClose == 1 && talking) || outdated) Guide::RemoveEffect();
}

void forgetTasks() {
    init();
    mWaitMainTaskTime = AutoTask::kNever;
    KMTimer::killTimer(kClosingTimer);
}

}  // namespace vuro::StoryTaskData
