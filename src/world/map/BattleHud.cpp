#include "world/map/BattleHud.h"

#include "core/state/CrossServer.h"
#include "ui/kit/ColorTheme.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapManager.h"

namespace vuro::MapManager {

namespace {

constexpr int kFirstHouseMap = 2049, kLastHouseMap = 2058;

void ProcHomeUIWin(bool whole, std::optional<int> mode = {}) { homeSignals.layoutWanted(whole, mode); }

bool isCrossServerFight(std::optional<int> type) { return type == 24 || type == 25; }

bool hasInstanceButton(std::optional<int> type) {
    if (type == kFieldPlay) return CheckMapIsJYFB();
    if (type == kTournamentPlay) return crossServer().g_KuaFuJbsBtn;
    return !isCrossServerFight(type);
}

void showBattleLayout() {
    StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
    ProcHomeUIWin(false, 1);
}

}  // namespace

bool CheckMapIsJYFB() { return mMapId >= kFirstHouseMap && mMapId <= kLastHouseMap; }

void showLayoutOfType(std::optional<int> type) {
    switch (type.value_or(kFieldPlay)) {
        case 2:
        case 7:
        case 12:
        case 14: return ProcHomeUIWin(false);
        case 3:
        case 4:
        case 6:
        case 17: return ProcHomeUIWin(false, 2);
        case 5: return ProcHomeUIWin(true, 2);
        case kGuildWarPlay:
        case g_KAVREMOR_ZHI_LU_MAP_TYPE: return ProcHomeUIWin(true, type);
        default: return ProcHomeUIWin(true, 1);
    }
}

void showPanelsOfType(std::optional<int> type) {
    homeSignals.guildWarShown(type == kGuildWarPlay);
    // He may have been taken away from their map during a fight or a recording.
    for (const auto& [home, window] : {std::pair(kWorldBossPlay, "WorldBossRankUI"),
                                       {kGuildTrialPlay, "PointStaticsUI"},
                                       {kGuildWarPlay, "FactionFightDead"}}) {
        if (type != home) UIManager::closeUI(window);
    }
    if (type == g_SHEN_XING_MAP_TYPE) {
        UIManager::showUI("SXTBUI");
    } else {
        UIManager::closeUI("SXTBUI");
    }
    homeSignals.leaveButtonShown(hasInstanceButton(type));
}

void EnterFighting(bool onMap) {
    homeSignals.mapShown(onMap);
    if (onMap) {
        const std::optional<int> type = mapInfo ? mapInfo->typeinfo : std::nullopt;
        showLayoutOfType(type);
        showPanelsOfType(type);
    } else {
        showBattleLayout();
    }
    guideSignals.screenFree(onMap);
    if (CheckNewColorTmp()) homeSignals.visibilityWanted(onMap);
}

}  // namespace vuro::MapManager
