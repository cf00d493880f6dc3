#include "features/instance/InstanceInfo.h"

#include "base/Log.h"
#include "core/state/FightState.h"
#include "features/home/Home.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

using UIManager::closeUI;
using UIManager::showUI;

void store(int type, const Value& info) {
    if (MapManager::mapInfo) {
        MapManager::mapInfo->fuBenType = info["fuben"].toInt();
        MapManager::mapInfo->typeinfo = type;
    }
    Home::setMapType(type);
    if (!MapManager::mapInfo || !info.has("name")) return;
    MapManager::mapInfo->name = info["name"].toText();
    MapManager::setCurrMapName(info["name"].toText());
}

void closeTrackers() {
    for (const char* tracker : {"DemonsInfoUI", "HellPassInfo", "XingShenTaInfoUI", "FYMXDInfoUI", "QuestionsUI",
                                "KavremorZhiLuUI", "ShiJieDaTiUI"})
        closeUI(tracker);
}

void switchTrackers(int type) {
    switch (type) {
        case kGuildTrialPlay: break;
        case 3:
        case 4:
        case 6:
        case 17: closeUI("TrainingUI"); break;
        case kGuildWarPlay: NetSendScript("CFM_C2S_Main"); break;
        case g_FEI_YUE_MAO_XIAN_DAO_MAP_TYPE:
            cclog("飞越冒险岛   s2c_instance_info");
            showUI("FYMXDInfoUI");
            break;
        case g_KAVREMOR_ZHI_LU_MAP_TYPE: showUI("KavremorZhiLuUI"); break;
        case g_SHI_JIE_DA_TI_MAP_TYPE:
            cclog("世界答题   s2c_instance_info");
            showUI("ShiJieDaTiUI");
            break;
        default: closeTrackers();
    }
}

}  // namespace

void s2c_instance_info(const Value& info) {
    const auto type = info["type"].maybeInt();
    if (!type) return;
    cclogex("s2c_instance_info ================== ", *type);
    store(*type, info);
    if (*type != kQuizPlay) closeUI("ActivityQuestionUI");  // also over a recording: it has no button for that
    if (fightState().inFight) return;                       // its end applies the layout

    MapManager::showLayoutOfType(type);
    switchTrackers(*type);
    MapManager::showPanelsOfType(type);
}

}  // namespace vuro
