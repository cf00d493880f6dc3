#include <utility>

#include "base/Clock.h"
#include "core/Features.h"
#include "features/activities/ActivityBadge.h"
#include "features/activities/ActivityDescUI.h"
#include "features/activities/ActivityOpenListUI.h"
#include "features/activities/ActivityTipsUI.h"
#include "features/activities/ActivityUI.h"
#include "features/home/Home.h"
#include "features/login/reconnectLogin.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/activities/Activities.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr double kQuietAfterReconnect = 4;
constexpr int kRoadButtonKind = 7, kGoalRewardsFestival = 2018060401;
constexpr int kPacketFestival = 10019, kFestivalGroup = 10, kPacketButton = 11;

void s2c_getDailyEventList(const Value& data) {
    Activities::setDailyList(readActivityStates(data));
    UIManager::callExistUIFunction("TaskTuiJianUI", "updateUI");
}

void s2c_getEventList(const Value& data) {
    Activities::setTimedList(readActivityStates(data));
    std::optional<ActivityNotice>& waiting = Activities::eventOnTimeTb();
    if (!waiting) return;
    double& reconnectedAt = reconnectLogin::reconnectEndTime;
    if (reconnectedAt != 0 && Clock::wall() - reconnectedAt <= kQuietAfterReconnect) {
        reconnectedAt = 0;
        return;
    }
    Activities::events().reminderDue(*std::exchange(waiting, std::nullopt));
}

void S48(const Value& data) {
    std::map<int, FestivalActivity> festivals;
    for (const auto& [key, record] : data.entries()) {
        const std::optional<int> id = key.maybeInt();
        if (!id || !record.isTable()) continue;
        if (record["3"].toInt() == kRoadButtonKind) {
            UIManager::callUIFunction("KavremorZhiLuUI", "setHomeBtnData", Value::table({{key, record}}));
        } else if (id == kGoalRewardsFestival) {
            UIManager::callUIFunction("KFHDBaseUI", "addMBFLData");
        } else {
            festivals[*id] = FestivalActivity::from(record);
        }
    }
    Activities::setFestivals(std::move(festivals));
}

void s2c_getLivenessRewardLog(const Value& data) {
    std::set<int> steps;
    for (const auto& [step, marker] : data.entries()) steps.insert(step.toInt());
    Activities::addClaims(steps);
}

void s2c_finishEvents(const Value& data) {
    std::set<int> ids;
    for (const auto& [id, marker] : data.entries()) {
        if (marker.toInt() == 1) ids.insert(id.toInt());
    }
    Activities::setFinishedEvents(std::move(ids));
}

void startOver(bool reloadTimedList) {
    Activities::Reset();
    if (reloadTimedList) Activities::c2s_getEventList();
    if (ActivityUI::getInstance().IsShow()) ActivityUI::getInstance().askForAll();
}

void showFestivalShortcut() {
    HomeShortcuts::clearGroup(kFestivalGroup);
    if (Activities::jrData().contains(kPacketFestival))
        HomeShortcuts::setHomeBtnData(kFestivalGroup, {.btnType = kPacketButton, .effect = true});
    HomeShortcuts::ShowHomeBtnData();
}

void followModels() {
    Activities::Events& events = Activities::events();
    events.reminderDue.connect([](const ActivityNotice& notice) { ActivityTipsUI::getInstance().showTips(notice); });
    events.livenessChanged.connect(ActivityBadge::checkHydjlMoveAction);
    events.festivalsChanged.connect(showFestivalShortcut);
    events.badgeStale.connect(ActivityBadge::markStale);
    Home::events().built.connect(ActivityBadge::markStale);
    openFunctions().opened.connect([](int) { ActivityBadge::markStale(); });
    OwnPlayer::getInstance().levelRose.connect([](int, int) { ActivityBadge::markStale(); });
}

void registerMessages(Features& features) {
    features.script("s2c_getDailyEventList", s2c_getDailyEventList);
    features.script("s2c_getEventList", s2c_getEventList);
    features.script("s2c_getWellOpenEventList",
                    [](const Value& data) { Activities::setComingList(readActivityStates(data)); });
    features.script("S41", [](const Value& data) { Activities::applyNotice(ActivityNotice::from(data)); });
    features.script("S3", [](const Value& data) {
        if (const auto total = data["ln"].maybeInt()) Activities::setLiveness(std::max(*total, 0));
    });
    features.script("S48", S48);
    features.script("s2c_getLivenessRewardLog", s2c_getLivenessRewardLog);
    features.script("s2c_finishEvents", s2c_finishEvents);
    features.script("s2c_stopEvent", [](const Value& data) { Activities::withdraw(data["id"].toInt()); });
    features.script("s2c_clearEventLog", [](const Value&) { startOver(false); });
    features.script("s2c_reloadEvent", [](const Value&) {
        startOver(true);
        Activities::events().dayTurned();
    });
}

}  // namespace

void registerActivities(Features& features) {
    features.window<ActivityUI>("ActivityUI");
    features.window<ActivityDescUI>("ActivityDescUI");
    features.window<ActivityOpenListUI>("ActivityOpenListUI");
    features.window<ActivityTipsUI>("ActivityTipsUI");
    registerMessages(features);
    followModels();
    features.reset(ResetStage::Models, Activities::Reset);
}

}  // namespace vuro
