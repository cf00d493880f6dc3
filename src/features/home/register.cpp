#include <algorithm>

#include "base/Text.h"
#include "core/Features.h"
#include "features/home/HomeButtons.h"
#include "features/home/HomeState.h"
#include "features/home/HomeUI.h"
#include "features/home/Vitality.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/GameData.h"
#include "model/player/OwnPlayer.h"
#include "model/social/FriendData.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/click/DelayedTask.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

// They told of the map that was left.
void dropTaskPanelLines() {
    changeHome([](HomeState& home) { home.taskPanelLines.clear(); });
    Home::setTaskInfo();
}

void onFunctionOpened(const Value& data) {
    if (const std::optional<int> id = data["id"].maybeInt()) openFunctions().open(*id);
}

void onOpenFunctions(const Value& data) {
    if (!data.has("list")) return;
    std::vector<int> ids;
    for (const Value& id : data["list"].items()) ids.push_back(id.toInt());
    openFunctions().setOpen(ids);
}

// What nobody else would start once the screen stands.
void afterBuilding() {
    Home::upBtnSignRedCircle();
    Home::updateIsCanImprove();
    Func::checkSocialityUIRedCircle();
    TipsLayer::Instance().initMoveingLeftEffectGlobalNoticeMsg();
    if (GameFunctionOpen::checkIconBtnShowById(g_laBaIconBtnId, GameFunctionOpen::HeldIcon())) Home::showLabaBtn(true);
    Home::events().built();
}

// Tells what those are good for that have a button, by the last line of their tips.
void announceNewFeatures() {
    for (const FunOpenTipsConf::Row* tip : FunOpenTipsConf::getOpenInfo()) {
        if (tip != GameFunctionOpen::getOpenFun()) continue;
        GameFunctionOpen::addOpenFun(tip->id);
        const auto leadsThere = [tip](const HomeButton& button) {
            return button.openFun == tip->id && !button.window.empty();
        };
        if (std::ranges::any_of(homeButtons(), leadsThere))
            TipsLayer::Instance().showNoticeMsg(valueToString(tip->title, "：", split(tip->lvdesc, "\n").back()),
                                                {.isNews = true});
    }
}

// On a new device the history lacks what the role has long had.
void noteOldFeatures() {
    while (const FunOpenTipsConf::Row* tip = GameFunctionOpen::getOpenFun()) GameFunctionOpen::addOpenFun(tip->id);
}

void followModels() {
    OwnPlayer& me = OwnPlayer::getInstance();
    me.entryFinished.connect(noteOldFeatures);
    me.improvementsChanged.connect(Home::updateIsCanImprove);
    me.levelUpShown.connect(announceNewFeatures);
    me.energyBuyCountTold.connect(runVitalityCallback);
    me.vipChanged.connect(Home::SetWorldIcon);
    GameData::worldChanged().connect(Home::SetWorldIcon);
    GameFunctionOpen::events().iconReleased.connect([](int iconId, const auto&) {
        if (iconId == g_laBaIconBtnId) Home::showLabaBtn(true);
    });
    openFunctions().opened.connect(Home::ShowOpenHomeBtnEffect);
    FriendData::getInstance().accountSwitched.connect([] { changeHome([](HomeState& home) { home = {}; }); });
    MapManager::events().loaded.connect(dropTaskPanelLines);
    MapManager::events().loaded.connect(Home::setMountFlyBtnStatus);
}

// The same role may come back, after a lost link or a sign-out.
void forgetAllButTheFolds(HomeState& home) {
    home = {.rowUnfolded = home.rowUnfolded,
            .mapButtonsUnfolded = home.mapButtonsUnfolded,
            .tasksUnfolded = home.tasksUnfolded,
            .bIconShow = home.bIconShow,
            .taskTabSel = home.taskTabSel};
}

void followLowerLayers() {
    homeSignals.visibilityWanted.connect(Home::setVisible);
    homeSignals.layoutWanted.connect(Home::ProcHomeUIWin);
    homeSignals.mapShown.connect(Home::setEnterFight);
    homeSignals.guildWarShown.connect(Home::ShowFactionFight);
    homeSignals.leaveButtonShown.connect(Home::showFBBtn);
    homeSignals.pinched.connect([](bool folded) { folded ? Home::hideHome() : Home::showHome(); });
    homeSignals.rowWanted.connect(Home::MoveBtn);
    homeSignals.mapButtonsWanted.connect([] { Home::showMapPanel(true); });
    homeSignals.flightChanged.connect(Home::setMountFlyBtnStatus);
    homeSignals.buttonPressed.connect(Home::pressButton);
}

}  // namespace

void registerHome(Features& features) {
    uisys::home::define("HomeUI", [] {
        auto screen = make<HomeUI>();
        screen->after(0, afterBuilding);
        return screen;
    });
    followModels();
    followLowerLayers();
    features.script("S6", onFunctionOpened);
    features.script("S20", onOpenFunctions);
    features.reset(ResetStage::Home, [] {
        DelDelayCallTask();
        openFunctions().reset();
        changeHome(forgetAllButTheFolds);
    });
}

}  // namespace vuro
