#include <algorithm>

#include "base/Log.h"
#include "core/Features.h"
#include "core/state/Session.h"
#include "features/home/Home.h"
#include "model/tasks/AutoTask.h"
#include "network/KeyChange.h"
#include "network/NetInfoNotice.h"
#include "network/http/JournalHttp.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/click/DelayedTask.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapManager.h"
#include "world/object/ObjectSurroundings.h"

namespace vuro {

namespace {

constexpr int kMapAnnounced = 2;  // of g_CONNECT_STATUS
constexpr double kTaskResumeSeconds = 1;

const KeyMap kNewMapKeys = numberedKeys({"oid", "x", "y", "id", "index", "type", "name"},
                                        {{"10", "member", numberedKeys({"oid", "x", "y"}), KeyRule::Holds::List}});

void showHomeScreen() {
    const bool first = !JournalHttp::isEnterGameCompleteLog;
    JournalHttp::beginEnterGameLoad();
    if (first) cclog("==开始主界面加载==");
    Home::show();
    JournalHttp::finishEnterGameLoad(JournalHttp::LoadPoster::EnterMap);
    if (first) cclog("==结束主界面加载==");
}

void enterNewMap(const NetMessage& message) {
    const Value record = NetKeyChange(kNewMapKeys, message.msg);
    if (!record.has("type")) return;
    cclogex("enterNewMap====mapData.name:", record["type"]);
    session().g_CONNECT_STATUS = std::max(session().g_CONNECT_STATUS, kMapAnnounced);
    uisys::winUI::closeUI();
    UIManager::closeUI("TaskProgress");
    showHomeScreen();
    UIManager::closeUI("HouseManager");  // the house's window; the model of that name keeps its state
    MapManager::onNewMap(EnterMapRecord::read(record));
    UIManager::closeUI("MapMiniUI");
    UIManager::closeUI("MapWorldUI");
}

// A guided walk that has led through a transfer goes on. One that was to end on another map is over.
void resumeTask() {
    if (!StoryTaskData::canArriveHere()) StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
    const bool talkAhead = StoryTaskData::talkAhead.has_value();
    if (!talkAhead && !StoryTaskData::hasTaskCallback()) return;
    DelayCallTask(
        [talkAhead] {
            autoTask().noteStep();  // whatever he has touched meanwhile, the way is the same
            talkAhead ? StoryTaskData::changeMapGotoNpc() : StoryTaskData::triggerTaskCallback();
        },
        kTaskResumeSeconds);
}

void startOver() { MapManager::bInit = false; }

}  // namespace

void registerEnterMap(Features& features) {
    features.frame("enterNewMap", enterNewMap);
    features.start(MapManager::showScene);
    features.reset(ResetStage::Pages, MapManager::reset);
    objectSurroundings().isMapLoading = [] { return MapManager::mLoadingMap; };
    MapManager::events().loaded.connect(resumeTask);
    NetInfoNotice::getInstance().linkLost.connect(startOver);
    NetInfoNotice::getInstance().linkUp.connect(startOver);  // a load may have ended while the link was down
}

}  // namespace vuro
