#include "features/home/register.h"

#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/constants/Functions.h"
#include "core/constants/Screen.h"
#include "features/home/HomeButtons.h"
#include "features/home/HomeState.h"
#include "features/home/HomeUI.h"
#include "features/home/Vitality.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/text/RichMarkup.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kMatching = 4;

template <auto Field, class T>
void set(T value) {
    changeHome([&](HomeState& home) { home.*Field = value; });
}

template <auto Method>
void onScreen() {
    if (HomeUI* screen = HomeUI::get()) (screen->*Method)();
}

void showSingle(const std::string& name, bool shown) {
    changeHome([&](HomeState& home) {
        if (shown) {
            home.shownSingles.insert(name);
        } else {
            home.shownSingles.erase(name);
        }
    });
}

void setTaskInfo(bool selectTab = false) {
    if (selectTab) set<&HomeState::taskTabSel>(HomeState::Tab::Task);
    onScreen<&HomeUI::setTaskInfo>();
}

// A record without a text takes its line away.
void setTaskPanelLine(const std::string& topic, const Value& record) {
    const std::string text = (record.isTable() ? record["text"] : record).toText();
    changeHome([&](HomeState& home) {
        home.taskPanelLines.erase(topic);
        if (!text.empty()) home.taskPanelLines[topic] = ToNewRichStr(text);
    });
    setTaskInfo();
}

// They told of the map that was left.
void dropTaskPanelLines() {
    changeHome([](HomeState& home) { home.taskPanelLines.clear(); });
    setTaskInfo();
}

void ShowFactionFight(bool shown) {
    if (shown) {
        UIManager::showUI("FactionFightUI");
    } else {
        UIManager::closeUI("FactionFightUI");
        UIManager::callExistUIFunction("FactionFightUI", "ReSet");
    }
    setTaskInfo();
}

void setScreenVisible(bool visible) {
    if (HomeUI* screen = HomeUI::get()) screen->setVisible(visible);
}

void ShowHomeBtn(const Value& ids) {
    changeHome([&](HomeState& home) {
        for (const Value& id : ids.items()) home.openFunList.insert(id.toInt());
    });
}

void ShowOpenHomeBtnEffect(int id) {
    ShowHomeBtn(Value::list({id}));
    for (const HomeButton& button : homeButtons()) {
        if (button.openFun == 0 || button.openFun != id) continue;
        const bool inRow = button.set != HomeButton::Set::None;
        if (inRow) set<&HomeState::bIconShow>(button.set == HomeButton::Set::First);
        const std::string name(button.btnname);
        TipsLayer::Instance().showOpenBtn(name, (inRow ? "home/row/" : "home/") + name + ".png", inRow ? 1 : 2);
    }
}

void onFunctionOpened(const Value& data) {
    const std::optional<int> id = data["id"].maybeInt();
    if (!id) return;
    ShowOpenHomeBtnEffect(*id);
    if (id == g_OpenFunJD) callUIFunction("RolePropertyUI", "checkJdBtnRedCircle");
}

void onOpenFunctions(const Value& data) {
    if (!data.has("list")) return;
    Value ids = data["list"];
    const int level = OwnPlayer::getInstance().getSelfLevel();
    if (level >= 30) ids.append(g_OpenFunQH);
    if (level >= 52) ids.append(g_OpenFunQiangHua);
    ShowHomeBtn(ids);
    callUIFunction("RolePropertyUI", "checkJdBtnRedCircle");
}

Value buttonsOf(HomeButton::Set set) {
    Value list = Value::list();
    for (const HomeButton& button : homeButtons()) {
        if (button.set == set) list.append(Value::table({{"btnname", button.btnname}}));
    }
    return list;
}

// Many changes of one frame ask once.
void updateIsCanImprove() {
    KMTimer::delayCall("HomeUI_updateIsCanImprove", KMTimer::kEveryFrame,
                       [] { showSingle("btnImprove", callUIFunction("ImprovementConf", "hasOpenStep").isTruthy()); });
}

void SetWorldIcon() {
    showSingle("imgWorldLevel", callUIFunction("GameData", "worldLevel").toInt() > 0);
    showSingle("imgWorldCard", !OwnPlayer::getInstance().mMeInfo.mMonthCards.empty());
}

// Signing in is a page of the reward hub, which keeps the badge of its button.
void upBtnSignRedCircle() { callUIFunction("RewardUI", "checkAwardBtnRedCircle"); }

// What nobody else would start once the screen stands.
void afterBuilding() {
    callUIFunction("RewardUI", "ShowHomeBtnData");
    upBtnSignRedCircle();
    callUIFunction("TaskData", "updateTaskFlag");
    updateIsCanImprove();
    Func::checkSocialityUIRedCircle();
    callUIFunction("SkillsUI", "checkRedCircle");
    TipsLayer::Instance().initMoveingLeftEffectGlobalNoticeMsg();
    callUIFunction("DaLaBaShowChatUI", "showDaLaBaShowChatUI", Value::opaque(static_cast<Node*>(HomeUI::get())));
    callUIFunction("GameFunctionOpen", "checkIconBtnShowById", g_laBaIconBtnId);
}

void announceNextFeature() {
    const Value next = callUIFunction("GameFunctionOpen", "getOpenFun");
    if (!next.isTable() || !UIManager::showUI("FunctionInfo")) return;
    callUIFunction("FunctionInfo", "setData", next);
    callUIFunction("GameFunctionOpen", "addOpenFun", next["id"]);
}

void checkPetPoint(int64_t oid) {
    set<&HomeState::petHasPoints>(callUIFunction("SummonBeastPropertyUI", "checkPetPoint", oid).isTruthy());
}

void showPetGrowth(int64_t oid, int level, const std::optional<std::string>& name) {
    if (oid != callUIFunction("PetInfoData", "g_PET_FIGHT_OID").toInt64()) return;
    set<&HomeState::petLevel>(level);
    checkPetPoint(oid);
    if (name) set<&HomeState::petName>(*name);
}

void followModels() {
    OwnPlayer& me = OwnPlayer::getInstance();
    me.improvementsChanged.connect(updateIsCanImprove);
    me.levelRose.connect([](int, int level) {
        callUIFunction("MiningInfoUI", "checkMineHomeBtn", level);
        announceNextFeature();
    });
    me.petLevelTold.connect(showPetGrowth);
    me.energyBuyCountTold.connect(runVitalityCallback);
    MapManager::events().loaded.connect(dropTaskPanelLines);
}

void registerLayoutMembers(Members<void> home) {
    home.function("setVisible", setScreenVisible)
        .function("mapType", [] { return homeState().mapType; })
        .function("TeamInstType", [] { return homeState().mapType; })
        .function("ShowPanelHead", set<&HomeState::headShown, bool>)
        .function("setEnterFight", setEnterFight)
        .function("isEnterFight", [] { return homeState().inFight; })
        .function("getIconShow", [] { return homeState().rowUnfolded; })
        .function("MoveBtn", [] { set<&HomeState::rowUnfolded>(true); })
        .function("showMapPanel", set<&HomeState::mapButtonsUnfolded, bool>)
        .function("updateIsCanImprove", updateIsCanImprove)
        .function("SetWorldIcon", SetWorldIcon)
        .function("setPetHead", set<&HomeState::petBody, int>)
        .function("setPetLevel", set<&HomeState::petLevel, int>)
        .function("setPetName", set<&HomeState::petName, std::string>)
        .function("checkPetPoint", checkPetPoint)
        .function("myQiHunInfo", [] { return homeState().myQiHunInfo; });
}

void registerButtonMembers(Members<void> home) {
    home.function("HomeBtnList", [] { return buttonsOf(HomeButton::Set::First); })
        .function("MoreBtnList", [] { return buttonsOf(HomeButton::Set::More); })
        .function("bIconShow", [] { return homeState().bIconShow; })
        .function("mFightPanelBtnList",
                  [] {
                      return Value::list({"btnAward", "btnQianXiu"});
                  })
        .function("mFightHideBtn",
                  [] {
                      return Value::table({{"btnPvp", true}, {"btnPk", true}});
                  })
        .function("CheckOpenInfo", CheckOpenInfo)
        .function(
            "setBtnInfoByKey",
            [](std::string name, int level) { changeHome([&](HomeState& state) { state.openLevels[name] = level; }); })
        .function("ShowHomeBtn", ShowHomeBtn)
        .function("ShowOpenHomeBtnEffect", ShowOpenHomeBtnEffect)
        .function("setOpenIconPosIndex", set<&HomeState::openIconPosIndex, int>)
        .function("setOpenBtnIcon", set<&HomeState::openBtnIcon, std::optional<int>>)
        .function("setMountFlyBtnStatus", onScreen<&HomeUI::setMountFlyBtnStatus>)
        .function("showPlayerStatus",
                  [](bool shown, int kind) {
                      if (kind == kMatching) showSingle("txtMatching", shown);
                  })
        .function("showLabaBtn", [](bool shown) { showSingle("btnLaba", shown); })
        .function("showBangChatBtn", [](bool shown) { showSingle("btnBangChat", shown); })
        .function("setTempBackBtnStatus", [](bool shown) { showSingle("btnTempBack", shown); })
        .function("showHeroBtn", [](bool shown) { showSingle("btnHero", shown); })
        .function("showFBBtn", [](bool shown) { showSingle("btnFB", shown); })
        .function("SetHongBaoBtn", [](bool shown) { showSingle("btnHongBao", shown); })
        .function("checkBtnRankVisible", [] { homeChanged()(); })
        .function("upBtnSignRedCircle", upBtnSignRedCircle)
        .function("buyAddVitalityTips", buyAddVitalityTips)
        .function("recharge", [] { pressHomeButton("btnRecharge"); })
        .function("buyAddVitalityCallFun", set<&HomeState::buyAddVitalityCallFun, std::function<void()>>);
}

void registerTaskMembers(Members<void> home) {
    home.function("setTaskInfo", setTaskInfo)
        .function("setStoryTaskInfo", onScreen<&HomeUI::setTaskInfo>)
        .function("tbTaskSortData", tbTaskSortData)
        .function("btnTaskClick", btnTaskClick)
        .function("btnTeamClick", btnTeamClick)
        .function("taskTabSel", [] { return homeState().taskTabSel; })
        .function("btnTaskStatus", [] { return homeState().tasksUnfolded; })
        .function("setTaskLayout", set<&HomeState::tasksShown, bool>)
        .function("setTeamMemberListVisible", set<&HomeState::teamShown, bool>)
        .function("updateAllTeamList", onScreen<&HomeUI::updateAllTeamList>)
        .function("SetTeamInstInfo", [](const Value& record) { setTaskPanelLine("instance", record); })
        .function("SetTrainingInfo", [](const Value& record) { setTaskPanelLine("training", record); })
        .function("showKuaFuDLDStatus", [](const Value& record) { setTaskPanelLine("brawl", record); })
        .function("SetLianSaiTask", onScreen<&HomeUI::setTaskInfo>)
        .function("ShowFactionFight", ShowFactionFight)
        .function("ShowKuafuFight", [] {})  // cross-server fights have no panel of their own
        .function("DelayCallTask", DelayCallTask)
        .function("DelDelayCallTask", DelDelayCallTask)
        .function("clearHomeUIChatMsgData", onScreen<&HomeUI::clearHomeUIChatMsgData>);
}

}  // namespace

void registerHome(Features& features) {
    uisys::home::define("HomeUI", [] {
        auto screen = make<HomeUI>();
        screen->after(0, afterBuilding);
        return screen;
    });
    registerLayoutMembers(features.module("HomeUI"));
    registerButtonMembers(features.module("HomeUI"));
    registerTaskMembers(features.module("HomeUI"));
    features.module("ShowHomeUI")
        .function("hideHome", [] { set<&HomeState::pinched>(true); })
        .function("hideStageHome", [] { setScreenVisible(false); })
        .function("resetHomeUI", [] { set<&HomeState::pinched>(false); })
        .function("showHome", [] {
            setScreenVisible(true);
            set<&HomeState::pinched>(false);
        });
    features.function("ProcHomeUIWin", ProcHomeUIWin);
    features.function("ShowWorldLevelInfo", SetWorldIcon);
    features.function("updateHomeUITime", onScreen<&HomeUI::updateClock>);
    features.script("S6", onFunctionOpened);
    features.script("S20", onOpenFunctions);
    features.start(followModels);
    features.reset(ResetStage::Home, [] {
        DelDelayCallTask();
        changeHome([](HomeState& home) { home = {}; });
    });
}

}  // namespace vuro
