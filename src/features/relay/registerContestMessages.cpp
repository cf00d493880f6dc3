// Timed activities and contests: the world boss, the gladiators' arena, the world quiz, the towers and the road.

#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/func/RichEscape.h"
#include "core/func/Times.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/OpenBy.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectFrames.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kArenaMap = 20;
constexpr int kEndlessRanking = 22;
constexpr char kCountdownTimer[] = "delay_DA_DJS";

bool isOnMapOfType(int type) { return MapManager::mapInfo && MapManager::mapInfo->typeinfo == type; }

void onWorldBossRanking(const Value& ranking) {
    if (isOnMapOfType(kWorldBossPlay)) openBy("WorldBossRankUI", "showUI", ranking);
}

void SS_About(const Value& topic) { openBy("HelpUI", "ShowByType", topic["1"].toInt(), topic["2"].toInt()); }

void onAdventureAhead(const Value& data) {
    const int64_t start = data["time"].toInt64(), now = Func::getCurServerTime();
    if (start > now) tell(valueToString(start - now, "秒后开始进行心机大冒险！"));
}

void registerOccasions(Features& features) {
    features.script("CWB_S2C_1", onWorldBossRanking);
    features.script("SS_About", SS_About);
    features.script("XJDMX_S2C_3", onAdventureAhead);
    features.script("WXTZ_S2C_2", opening("RankUI", "showRank", kEndlessRanking));
    features.script("KFKH_S2C_3", [](const Value& data) { updateOtherPlayerInfo(data["2"]); });
}

void countDownInArena(int seconds) {
    KMTimer::killTimer(kCountdownTimer);
    if (!isOnMapOfType(kArenaMap)) return;
    TipsLayer::Instance().showNoticeMsg(valueToString("角斗场开始倒计时:", seconds),
                                        {.holdSeconds = 1, .batchSeconds = 1});
    if (seconds <= 1) return openBy("JDCUI", "ShowPanelByType");
    KMTimer::delayCall(kCountdownTimer, 1, [seconds] { countDownInArena(seconds - 1); });
}

void DA_DJS(const Value& data) {
    if (const auto seconds = data["40"].maybeInt()) countDownInArena(*seconds);
}

void DA_S2C_Socre(const Value& score) {
    ObjectManager::setMyJdcjf(score);
    UIManager::callShownUIFunction("ExchangeUI", "updateMyMoney");
}

void registerGladiators(Features& features) {
    features.script("DA_DJS", DA_DJS);
    features.script("DA_S2C_Socre", DA_S2C_Socre);
    features.reset(ResetStage::World, [] { KMTimer::killTimer(kCountdownTimer); });
}

void onQuizOpens(const Value&) {
    openBy("ShiJieDaTiJoinUI", "Show");
    callUIFunction("ShiJieDaTiUI", "updateUI");
}

Registry::ScriptHandler quizPhase(std::string_view member) {
    return [member](const Value& state) {
        callUIFunction("ShiJieDaTiTiMuUI", member, state);
        callUIFunction("ShiJieDaTiUI", "updateUI");
    };
}

void registerWorldQuiz(Features& features) {
    features.script("SJDT_S2C_1", onQuizOpens);
    features.script("SJDT_S2C_4", quizPhase("setZhunBeiZhongData"));
    features.script("SJDT_S2C_2", quizPhase("setZhengZaiDaTiData"));
    features.script("SJDT_S2C_3", quizPhase("setDaTiXiuXiData"));
    features.script("SJDT_S2C_5", quizPhase("setJieSuQingChangData"));
}

void onStarTowerTeam(const Value& team) {
    openBy("XingShenTaTeamUI", "Show");
    callUIFunction("XingShenTaTeamUI", "SetData", team);
}

void onResistances(const Value& members) {
    for (const Value& member : members.items()) {
        tell(valueToString("队员", escapeRichText(member[1].toText()), "的抵抗神威值为", member[2].toNumber(), "点"));
    }
}

void onFloorResult(const Value& result) {
    BasePage::closeOwn();
    callUIFunction("LingLongTaUI", "setCeng", result["261"]);
    if (result["262"].toInt() != 1) openBy("TowerChallengeLose", "OpenByLevel", result["261"]);
}

void registerTowers(Features& features) {
    features.script("XST_S2C_MES_2", onStarTowerTeam);
    features.script("XST_S2C_MES_3", onResistances);
    features.script("LLBT_S2C_5", onFloorResult);
}

void onOpponentLineUp(const Value& lineUp) {
    if (callUIFunction("KavremorZhiLuUI", "checkIsFightStatus").isTruthy()) {
        UIManager::closeUI("KMZLReadyUI");
    } else {
        callUIFunction("KMZLReadyUI", "setOtherZhenRongData", lineUp);
    }
}

void onRoadRanking(const Value& ranking) {
    if (ranking.has("0")) {
        callUIFunction("KavremorZhiLuUI", "setTopRankInfo", ranking["0"]);
    } else {
        callUIFunction("KMZLRankUI", "setRankInfo", ranking);
    }
}

void onRoadMine(const Value& mine) {
    callUIFunction("KavremorZhiLuUI", "setMineData", mine);
    callUIFunction("KMZLJoinTipsUI", "setMineData", mine);
}

void registerRoad(Features& features) {
    features.script("GS5", onOpponentLineUp);
    features.script("GS6", onRoadRanking);
    features.script("GS9", onRoadMine);
}

}  // namespace

void registerContestMessages(Features& features) {
    registerOccasions(features);
    registerGladiators(features);
    registerWorldQuiz(features);
    registerTowers(features);
    registerRoad(features);
}

}  // namespace vuro
