/*
 * Offers the home screen to the rest of the program as named functions of the modules HomeUI and
 * ShowHomeUI, a few global functions and the handler of the message S20. What has to last is
 * written to the HomeState through changeHome, so those functions don't need a screen of their own
 * to act on. The few that need the screen itself look it up with HomeUI::get() and do nothing
 * without one. registerHome is the entry: it defines the window, registers the members, connects
 * to the own player's signals at start, and sets the state back to its defaults at the Home reset.
 */
#include "home/register.h"

#include <utility>

#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/constants/Functions.h"
#include "core/constants/Screen.h"
#include "home/HomeButtons.h"
#include "home/HomeState.h"
#include "home/HomeUI.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/text/RichMarkup.h"
#include "world/player/ObjectManager.h"
#include "world/player/OwnPlayer.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

// The `kind` for which showPlayerStatus switches txtMatching; it ignores other kinds.
constexpr int kMatching = 4;

// The field is a template argument, so set<&HomeState::mapType, int> is a plain function that can
// be registered as it stands. T must be spelled out there, as no argument is present to deduce it
// from; a direct call such as set<&HomeState::inFight>(!onMap) deduces it.
template <auto Field, class T>
void set(T value) {
    changeHome([&](HomeState& home) { home.*Field = value; });
}

// Showing a name twice, or hiding one that isn't shown, leaves the set as it was. The void casts
// give both branches one type, since insert and erase return different ones.
void showSingle(const std::string& name, bool shown) {
    changeHome([&](HomeState& home) { shown ? void(home.shownSingles.insert(name)) : void(home.shownSingles.erase(name)); });
}

// A record without a text takes its line away.
void setTaskPanelLine(const std::string& topic, const Value& record) {
    changeHome([&](HomeState& home) {
        // Takes a table with a "text" field or the bare text. Each topic has its own line, so
        // clearing "training" leaves "instance" standing.
        const std::string text = (record.isTable() ? record["text"] : record).toText();
        text.empty() ? void(home.taskPanelLines.erase(topic)) : void(home.taskPanelLines[topic] = ToNewRichStr(text));
    });
}

// Makes a plain function of a HomeUI method. The screen is looked up at each call rather than
// kept, so a call while there is none does nothing.
template <auto Method>
void onScreen() {
    if (HomeUI* screen = HomeUI::get()) (screen->*Method)();
}

void setScreenVisible(bool visible) {
    if (HomeUI* screen = HomeUI::get()) screen->setVisible(visible);
}

// Adds to the ids that are already open and removes none, so a partial list is enough.
void ShowHomeBtn(const Value& ids) {
    changeHome([&](HomeState& home) {
        for (const Value& id : ids.items()) home.openFunList.insert(id.toInt());
    });
}

// Opens one function and announces each button that belongs to it. The loop goes on after a match,
// so buttons that share an id are all announced.
void ShowOpenHomeBtnEffect(int id) {
    ShowHomeBtn(Value::list({id}));
    for (const HomeButton& button : homeButtons()) {
        if (button.openFun != id) continue;
        const bool inRow = button.set != HomeButton::Set::None;
        // Turns the row to the set that holds the button: true for First, false for another set. A
        // button outside the row leaves bIconShow alone.
        if (inRow) set<&HomeState::bIconShow>(button.set == HomeButton::Set::First);
        const std::string name(button.btnname);
        // A button "btnX" in the row gives "home/row/btnX.png" and 1; outside the row it gives
        // "home/btnX.png" and 2.
        TipsLayer::Instance().showOpenBtn(name, (inRow ? "home/row/" : "home/") + name + ".png", inRow ? 1 : 2);
    }
}

void onOpenFunctions(const Value& data) {
    if (!data.has("list")) return;
    Value ids = data["list"];
    const int level = OwnPlayer::getInstance().getSelfLevel();
    // These two ids are added here by level, on top of the list in the message: level 40 gets the
    // first, level 52 gets both.
    if (level >= 30) ids.append(g_OpenFunQH);
    if (level >= 52) ids.append(g_OpenFunQiangHua);
    ShowHomeBtn(ids);
    callUIFunction("RolePropertyUI", "checkJdBtnRedCircle");
}

// Gives one table per button, with "btnname" as its single field, in the order of homeButtons().
Value buttonsOf(HomeButton::Set set) {
    Value list = Value::list();
    for (const HomeButton& button : homeButtons()) {
        if (button.set == set) list.append(Value::table({{"btnname", button.btnname}}));
    }
    return list;
}

// Many changes of one frame ask once.
void updateIsCanImprove() {
    // hasOpenStep is asked inside the callback, so the answer reflects the state when the timer
    // fires, not when the change was reported.
    KMTimer::delayCall("HomeUI_updateIsCanImprove", KMTimer::kEveryFrame,
                       [] { showSingle("btnImprove", callUIFunction("ImprovementConf", "hasOpenStep").isTruthy()); });
}

// The argument says whether the player is on the map, and inFight takes its opposite: after
// setEnterFight(true), isEnterFight() gives false. Going back to the map also closes FightBtnUI.
void setEnterFight(bool onMap) {
    set<&HomeState::inFight>(!onMap);
    TipsLayer::Instance().setEffectGlobalPosition(!onMap);
    if (onMap) UIManager::closeUI("FightBtnUI");
}

void SetWorldIcon() {
    // A world level of 0 hides its icon, as does an empty list of month cards for the card's icon.
    // ShowWorldLevelInfo runs the same function.
    showSingle("imgWorldLevel", callUIFunction("GameData", "worldLevel").toInt() > 0);
    showSingle("imgWorldCard", !OwnPlayer::getInstance().mMeInfo.mMonthCards.empty());
}

// What nobody else would start once the screen stands.
void afterBuilding() {
    callUIFunction("RewardUI", "ShowHomeBtnData");
    Func::checkSocialityUIRedCircle();
    callUIFunction("SkillsUI", "checkRedCircle");
    TipsLayer::Instance().initMoveingLeftEffectGlobalNoticeMsg();
    callUIFunction("DaLaBaShowChatUI", "showDaLaBaShowChatUI");
    callUIFunction("GameFunctionOpen", "checkIconBtnShowById", g_laBaIconBtnId);
}

void followOwnPlayer() {
    OwnPlayer& me = OwnPlayer::getInstance();
    me.improvementsChanged.connect(updateIsCanImprove);
    me.levelRose.connect([](int, int level) { callUIFunction("MiningInfoUI", "checkMineHomeBtn", level); });
    me.petLevelTold.connect([](int64_t oid, int level, const std::optional<std::string>& name) {
        // The signal carries the pet's id, and other pets than the player's own must not overwrite
        // the head panel. Without a name in the signal, the known name stays.
        if (oid != ObjectManager::getMyPetOid()) return;
        set<&HomeState::petLevel>(level);
        if (name) set<&HomeState::petName>(*name);
    });
    me.energyBuyCountTold.connect([] {
        std::function<void()> waiting;
        // The waiting call is taken out of the state first, so it runs once. It is called outside
        // changeHome, so it may change the home state itself or leave a new call to wait.
        changeHome([&](HomeState& home) { waiting = std::exchange(home.buyAddVitalityCallFun, nullptr); });
        if (waiting) waiting();
    });
}

// Two similar getters read different fields: getIconShow gives rowUnfolded, whether the row is
// unfolded, while bIconShow among the button members tells which set the row is turned to.
void registerLayoutMembers(Members<void> home) {
    home.function("setVisible", setScreenVisible)
        .function("mapType", [] { return homeState().mapType; })
        .function("setMapType", set<&HomeState::mapType, int>)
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
        .function("checkPetPoint", [](int64_t oid) {
            set<&HomeState::petHasPoints>(callUIFunction("SummonBeastPropertyUI", "checkPetPoint", oid).isTruthy());
        });
}

// Most entries here that show a button go through showSingle. checkBtnRankVisible changes nothing
// itself: it fires homeChanged so that the listeners look again.
void registerButtonMembers(Members<void> home) {
    home.function("HomeBtnList", [] { return buttonsOf(HomeButton::Set::First); })
        .function("MoreBtnList", [] { return buttonsOf(HomeButton::Set::More); })
        .function("bIconShow", [] { return homeState().bIconShow; })
        .function("CheckOpenInfo", CheckOpenInfo)
        .function("setBtnInfoByKey", [](std::string name, int level) { changeHome([&](HomeState& state) { state.openLevels[name] = level; }); })
        .function("ShowHomeBtn", ShowHomeBtn)
        .function("ShowOpenHomeBtnEffect", ShowOpenHomeBtnEffect)
        .function("setOpenIconPosIndex", set<&HomeState::openIconPosIndex, int>)
        .function("setOpenBtnIcon", set<&HomeState::openBtnIcon, std::optional<int>>)
        .function("setMountFlyBtnStatus", [] {
            const Value flying = callUIFunction("FlyManager", "isOwnPlayerFlying");
            // Three outcomes: no answer from FlyManager leaves the field unset, otherwise it holds
            // true or false.
            set<&HomeState::flying>(flying.isNothing() ? std::nullopt : std::optional(flying.isTruthy()));
        })
        .function("showPlayerStatus", [](bool shown, int kind) { if (kind == kMatching) showSingle("txtMatching", shown); })
        .function("showLabaBtn", [](bool shown) { showSingle("btnLaba", shown); })
        .function("showBangChatBtn", [](bool shown) { showSingle("btnBangChat", shown); })
        .function("setTempBackBtnStatus", [](bool shown) { showSingle("btnTempBack", shown); })
        .function("showHeroBtn", [](bool shown) { showSingle("btnHero", shown); })
        .function("showFBBtn", [](bool shown) { showSingle("btnFB", shown); })
        .function("SetHongBaoBtn", [](bool shown) { showSingle("btnHongBao", shown); })
        .function("checkBtnRankVisible", [] { homeChanged()(); })
        .function("recharge", [] { pressHomeButton("btnRecharge"); })
        .function("buyAddVitalityCallFun", set<&HomeState::buyAddVitalityCallFun, std::function<void()>>);
}

// The names cross here: setStoryTaskInfo calls HomeUI::setTaskInfo on the screen, whereas
// setTaskInfo just selects the task tab, and with false leaves the tab as it is.
void registerTaskMembers(Members<void> home) {
    home.function("setTaskInfo", [](bool selectTab) { changeHome([&](HomeState& state) { if (selectTab) state.taskTabSel = HomeState::Tab::Task; }); })
        .function("setStoryTaskInfo", onScreen<&HomeUI::setTaskInfo>)
        .function("taskTabSel", [] { return homeState().taskTabSel; })
        .function("btnTaskStatus", [] { return homeState().tasksUnfolded; })
        .function("setTaskLayout", set<&HomeState::tasksShown, bool>)
        .function("setTeamMemberListVisible", set<&HomeState::teamShown, bool>)
        .function("updateAllTeamList", onScreen<&HomeUI::updateAllTeamList>)
        .function("SetTeamInstInfo", [](const Value& record) { setTaskPanelLine("instance", record); })
        .function("SetTrainingInfo", [](const Value& record) { setTaskPanelLine("training", record); })
        .function("showKuaFuDLDStatus", [](const Value& record) { setTaskPanelLine("brawl", record); })
        .function("SetLianSaiTask", [] { setTaskPanelLine("war", callUIFunction("FactionFightUI", "GetTaskData")); })
        .function("ShowFactionFight", [](bool shown) {
            if (shown) return void(UIManager::showUI("FactionFightUI"));
            // ReSet is called only if closeUI reports success, so hiding a window that isn't open
            // doesn't touch it.
            if (UIManager::closeUI("FactionFightUI")) callUIFunction("FactionFightUI", "ReSet");
        })
        .function("DelayCallTask", DelayCallTask)
        .function("DelDelayCallTask", DelDelayCallTask)
        .function("clearHomeUIChatMsgData", onScreen<&HomeUI::clearHomeUIChatMsgData>);
}

}  // namespace

void registerHome(Features& features) {
    uisys::home::define("HomeUI", [] {
        auto screen = make<HomeUI>();
        // Handed to the screen to run later, since the factory hasn't returned the screen yet at
        // this point.
        screen->after(0, afterBuilding);
        return screen;
    });
    registerLayoutMembers(features.module("HomeUI"));
    registerButtonMembers(features.module("HomeUI"));
    registerTaskMembers(features.module("HomeUI"));
    // There are two separate ways to hide: hideHome sets `pinched` in the state, hideStageHome
    // makes the screen itself invisible. showHome undoes both, resetHomeUI only the first.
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
    features.script("S20", onOpenFunctions);
    features.start(followOwnPlayer);
    features.reset(ResetStage::Home, [] {
        DelDelayCallTask();
        // This also drops a waiting buyAddVitalityCallFun without calling it, and empties the open
        // buttons, the shown singles and the task lines.
        changeHome([](HomeState& home) { home = {}; });
    });
}

}  // namespace vuro
