#include "features/quest/MaskLayer.h"

#include "base/Clock.h"
#include "core/state/FightState.h"
#include "core/state/GlobalValues.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/merchant/TradingHouse.h"
#include "features/npc/NpcTalk.h"
#include "features/pets/PetHandIn.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/kit/Tween.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"
#include "world/map/MapClass.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"
#include "world/tasks/TaskActions.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using UIManager::isShow;

// In seconds.
constexpr double kMoveTick = 0.1, kMainTick = 0.5;
constexpr double kRetryStart = 3, kStepGap = 2, kFirstLook = 1, kSettling = 3;
constexpr double kReadingTime = 4, kShopLook = 2;

constexpr int kModalOpacity = 100;
constexpr int64_t kNotForSale = 100'000'000;
constexpr int kBeforeAllListeners = -1000;

double since(double time) { return Clock::monotonic() - time; }

bool standsStill() {
    const BaseObject* me = ObjectMng::getSelfObject();
    return me && me->GetActionId() == EAction_IDLE;
}

void noteMovement() {
    if (standsStill()) return;
    autoTask().setMoveTimeout();
    if (autoTask().doingTaskId) autoTask().mTaskIdAction = autoTask().doingTaskId;
}

bool isModalPageOpen(int thinnest = kModalOpacity) {
    return std::ranges::any_of(BasePage::openPages(), [thinnest](const BasePage* page) {
        return page->mask() && page->mask()->isVisible() && page->mask()->opacity() > thinnest;
    });
}

bool isBusy() {
    return g_ShowStage || stage::awaitsViewer() || Guide::state().currTaskId != 0 || checkTaskMapType() != 0 ||
           (TipsLayer::Instance().showOpenBtnFlag && !isModalPageOpen(0)) ||  // which it waits for
           Team::getInstance().isInTeam() || uisys::winUI::isShowUI("StoryTaskNpcUI");
}

bool isWindowOrTipUp() { return uisys::winUI::getShowUI() || tips::getCurShowTips(); }

std::optional<int> taskToStart() {
    for (const bool mainStoryOnly : {true, false}) {
        for (const TaskRecord* task : StoryTaskData::tbTaskSortData()) {
            const StoryTaskRow* row = task->row();
            if (!row || (mainStoryOnly && row->taskClass != kMainStoryClass)) continue;
            if (row->tasklevel >= 0 && row->tasklevel <= OwnPlayer::getInstance().getSelfLevel()) return task->taskID;
        }
    }
    return std::nullopt;
}

void acceptTaskTimerCheck() {
    noteMovement();
    const BaseObject* me = ObjectMng::getSelfObject();
    if (!me || g_globalValues.closeAutoTask) return;
    AutoTask& driver = autoTask();
    if (isBusy()) driver.setActionTimeout();
    if (!driver.hasIdledLongEnough() || me->GetFollowerTargetOid() != 0 || ObjectMng::meIsMember()) return;
    if (isShow("NpcTalkUI") || isShow("SHBuyUI") || isModalPageOpen()) return driver.setActionTimeout();
    if (pendingPetHandIn) return;
    if (isWindowOrTipUp()) return driver.setActionTimeout();
    const std::optional<int> taskId = taskToStart();
    if (!taskId) return;
    driver.setActionTimeout(kRetryStart);
    driver.setAutoTask(taskId);
    StoryTaskData::doTaskAction(*taskId);
}

// True while an NPC's menu is open. One that the driver didn't open is the player's.
bool taskTimerTalkCheck(const StoryTaskRow& row) {
    if (!isShow("NpcTalkUI")) return false;
    if (autoTask().autoTalkNpcId && NpcTalk::hasBeenHeard(kReadingTime) && NpcTalk::answer(row.talkAutoSelect))
        autoTask().mAutoTaskTime = Clock::monotonic();
    return true;
}

std::optional<int> taskToGoOnWith(const StoryTaskRow& row) {
    const std::optional<int> waiting = autoTask().mWaitTaskId;
    if (waiting != row.taskId && StoryTaskData::holds(row.taskId)) return row.taskId;
    for (const TaskRecord* task : StoryTaskData::tbTaskSortData()) {
        if (row.nextTaskId.contains(task->taskID) && task->taskID != waiting) return task->taskID;
    }
    return std::nullopt;
}

void taskTimerTaskCheck(const StoryTaskRow& row) {
    AutoTask& driver = autoTask();
    if (!Home::screen() || since(driver.validTaskTime) < kStepGap || since(driver.mAutoTaskTime) < kStepGap) return;
    if (since(driver.lastTouchTime) < kStepGap) return;  // the server may be about to take him where he wants to go
    const std::optional<int> taskId = taskToGoOnWith(row);
    if (!taskId || (taskId == row.taskId && driver.mTaskIdAction != taskId)) return;
    const StoryTaskRow* next = StoryTaskConf::getDataById(*taskId);
    if (!next) return;
    driver.mAutoTaskTime = Clock::monotonic();
    if (next->skipAutoTask == StoryTaskRow::kNeverDriven) driver.setAutoTask();
    StoryTaskData::doTaskAction(*taskId);
}

// True while the shop is open.
bool taskTimerBuyCheck(const StoryTaskRow& row) {
    if (!isShow("SHBuyUI")) return false;
    const TaskRecord* task = StoryTaskData::find(row.taskId);
    const auto selected = TradingHouse::selecItemInfoData();
    const bool wanted = row.taskType == StoryTaskRow::kBuysItem && task && task->block && selected &&
                        task->block->p1 == selected->itemid && selected->price < kNotForSale;
    if (wanted && since(TradingHouse::mBeginShowTime()) >= kShopLook) TradingHouse::gmItemBtn();
    return true;
}

void taskTimerCheck() {
    AutoTask& driver = autoTask();
    if (isBusy() || isShow("TaskProgress") || isShow("MountUnLock")) driver.setAutoTaskWaitBegin();
    const StoryTaskRow* row = driver.doingTaskId ? StoryTaskConf::getDataById(*driver.doingTaskId) : nullptr;
    if (!row) return;
    if (std::ranges::any_of(row->waitWnd, isShow)) driver.mWaitTaskId = row->taskId;
    if (since(driver.mTaskWaitTime) < kStepGap || since(driver.validTaskTime) < kFirstLook ||
        since(driver.lastFightEndTime) < kStepGap)
        return;
    if (taskTimerTalkCheck(*row) || taskTimerBuyCheck(*row)) return;
    if (!MapManager::mMapValid || since(driver.validTaskTime) < kSettling) return;
    if (isModalPageOpen() || isShow("SummonBeastUI") || isWindowOrTipUp()) {
        driver.validTaskTime = Clock::monotonic() - (kSettling - kMainTick);
        return;
    }
    if (standsStill()) taskTimerTaskCheck(*row);
}

void tick() {
    if (fightState().inFight || !checkIsNormalMap()) return;
    acceptTaskTimerCheck();
    taskTimerCheck();
}

}  // namespace

MaskLayer::MaskLayer() {
    addTouchListener({.began =
                          [](Touch&) {
                              autoTask().setTouchTimeout();
                              return false;
                          },
                      .swallow = false,
                      .priority = kBeforeAllListeners});
    Tween::setInterval(*this, noteMovement, kMoveTick);
    Tween::setInterval(*this, tick, kMainTick);
    hold(stage::events().ended.subscribe([](int64_t, stage::End) {
        autoTask().noteStep();
        autoTask().setMoveTimeout();
        autoTask().setActionTimeout();
    }));
}

}  // namespace vuro
