#include "base/Log.h"
#include "core/Features.h"
#include "features/missions/MissionInfoUI.h"
#include "features/missions/MissionScreens.h"
#include "features/missions/MissionUI.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"

namespace vuro {
namespace {

StagePanel* shownStage() {
    if (uisys::winUI::isShowUI("MissionUI")) return MissionUI::getInstance().ui;
    return uisys::winUI::isShowUI("MissionInfoUI") ? MissionInfoUI::getInstance().ui.get() : nullptr;
}

void s2c_fb_max(const Value& limits) {
    const auto chapter = [&](std::string_view side) {
        const auto told = limits[side].maybeInt();
        return told == 0 ? 1 : told;
    };
    MissionData::setFbMax(chapter("mission"), chapter("elite"));
}

void s2c_MSStarRwd(const Value& reward) { tell(valueToString("你领取了", reward["coin"].toInt64(), "元宝")); }

void s2c_sweep_result(const Value& result) {
    MissionData::state().sweepn = 0;
    if (StagePanel* stage = shownStage()) stage->showSweepResult(result);
}

void s2c_first_kill_list(const Value& firstKills) {
    if (StagePanel* stage = shownStage()) stage->setShouShaInfo(firstKills);
}

void s2c_first_kill_info(const Value& firstKill) {
    if (StagePanel* stage = shownStage()) stage->showShouShaPlayerInfo(firstKill);
}

}  // namespace

void registerMissions(Features& features) {
    features.window<MissionUI>("MissionUI");
    features.window<MissionInfoUI>("MissionInfoUI");
    features.script("ss2c_mission_info", MissionData::ss2c_mission_info);
    features.script("ss2c_mission_result", [](const Value& result) { cclogex("Mission result ", result["status"]); });
    features.script("s2c_MSStarInfo", MissionData::s2c_MSStarInfo);
    features.script("s2c_MSStarRwd", s2c_MSStarRwd);
    features.script("s2c_first_kill_list", s2c_first_kill_list);
    features.script("s2c_first_kill_info", s2c_first_kill_info);
    features.script("s2c_fb_max", s2c_fb_max);
    features.script("s2c_sweep_result", s2c_sweep_result);
    features.script("s2cUpdataDungeonList", FbEnterData::s2cUpdataDungeonList);
    features.start([] {
        OwnPlayer::getInstance().enteredWorld.connect(MissionData::forgetRequests);
        MissionData::events().timesBought.connect([] { tell("挑战次数购买成功"); });
    });
    features.reset(ResetStage::Models, [] {
        MissionData::init();
        MissionData::screen() = {};
        FbEnterData::state() = {};
    });
}

}  // namespace vuro
