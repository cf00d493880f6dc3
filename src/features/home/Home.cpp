#include "features/home/Home.h"

#include "core/KMTimer.h"
#include "features/home/HomeState.h"
#include "features/home/HomeUI.h"
#include "model/guild/GuildWar.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/GameData.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/MYCardData.h"
#include "model/rewards/RewardHub.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/page/uisys.h"
#include "ui/text/RichMarkup.h"

namespace vuro::Home {

namespace {

using UIManager::callUIFunction;

constexpr int kHeroMode = 2, kBattleMode = 1, kTrackerMode = 2, kNoTasksMode = 1001;
constexpr int kGuildTrialMap = 2;
constexpr int kMatching = 4;

template <class T>
void set(T HomeState::*field, std::type_identity_t<T> value) {
    changeHome([&](HomeState& home) { home.*field = std::move(value); });
}

void onScreen(void (HomeUI::*method)()) {
    if (HomeUI* screen = HomeUI::get()) (screen->*method)();
}

HomeLayout layoutFor(bool whole, std::optional<int> mode) {
    using enum HomeLayout;
    if (whole) return mode == kHeroMode ? WholeWithHero : mode == kNoTasksMode ? WithoutTasks : Whole;
    return mode == kBattleMode ? Battle : mode == kTrackerMode ? TrackedInstance : Instance;
}

void showSingle(const std::string& name, bool shown) {
    changeHome(
        [&](HomeState& home) { shown ? void(home.shownSingles.insert(name)) : void(home.shownSingles.erase(name)); });
}

void setTaskPanelLine(const std::string& topic, const Value& record) {
    const std::string text = (record.isTable() ? record["text"] : record).toText();
    changeHome([&](HomeState& home) {
        home.taskPanelLines.erase(topic);
        if (!text.empty()) home.taskPanelLines[topic] = ToNewRichStr(text);
    });
    setTaskInfo();
}

}  // namespace

Events& events() {
    static Events all;
    return all;
}

void show() { uisys::home::showUI("HomeUI"); }
Node* screen() { return HomeUI::get(); }
Node* getChild(std::string_view path) { return screen() ? screen()->find(path) : nullptr; }

void setVisible(bool visible) {
    if (screen()) screen()->setVisible(visible);
}

void hideHome() { set(&HomeState::pinched, true); }
void resetHomeUI() { set(&HomeState::pinched, false); }

void showHome() {
    setVisible(true);
    resetHomeUI();
}

void showReconnectInfo(std::optional<bool> visible, bool withButton) {
    if (!screen()) return;
    if (visible) SetChildNodeVisible(screen(), "reconnectUI", *visible);
    SetChildNodeVisible(screen(), "reconnectUI__btnReturnLogin", withButton);
}

void ProcHomeUIWin(bool whole, std::optional<int> mode) { set(&HomeState::layout, layoutFor(whole, mode)); }

void setMapType(int type) {
    const int before = mapType();
    if (type == before) return;
    set(&HomeState::mapType, type);
    events().mapTypeChanged(before, type);
}

int mapType() { return homeState().mapType; }

void setEnterFight(bool onMap) {
    const bool returns = onMap && isEnterFight();
    set(&HomeState::inFight, !onMap);
    TipsLayer::Instance().setEffectGlobalPosition(!onMap);
    if (onMap) UIManager::closeUI("FightBtnUI");
    if (returns && mapType() == kGuildTrialMap) callUIFunction("PointStaticsUI", "requestShow");
}

bool isEnterFight() { return homeState().inFight; }
void ShowPanelHead(bool shown) { set(&HomeState::headShown, shown); }

void ShowFactionFight(bool shown) {
    if (shown) {
        UIManager::showUI("FactionFightUI");
    } else {
        UIManager::closeUI("FactionFightUI");
        GuildWar::ReSet();
    }
    setTaskInfo();
}

void setPetHead(int body) { set(&HomeState::petBody, body); }
void setPetLevel(int level) { set(&HomeState::petLevel, level); }
void setPetName(std::string name) { set(&HomeState::petName, std::move(name)); }

void checkPetPoint(int64_t oid) {
    const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(oid);
    set(&HomeState::petHasPoints, pet && pet->potential > 0);
}

void SetWorldIcon() {
    showSingle("imgWorldLevel", GameData::GetWorldLevel() > 0);
    showSingle("imgWorldCard", !OwnPlayer::getInstance().mMeInfo.mMonthCards.empty() || myCardData().runningCard());
}

void updateHomeUITime() { onScreen(&HomeUI::updateClock); }
void setMyQiHunInfo(const Value& info) { set(&HomeState::myQiHunInfo, info); }
const Value& myQiHunInfo() { return homeState().myQiHunInfo; }

void setBtnInfoByKey(std::string buttonName, int openLevel) {
    changeHome([&](HomeState& home) { home.openLevels[buttonName] = openLevel; });
}

bool bIconShow() { return homeState().bIconShow; }
bool getIconShow() { return homeState().rowUnfolded; }
void MoveBtn() { set(&HomeState::rowUnfolded, true); }
void showMapPanel(bool unfolded) { set(&HomeState::mapButtonsUnfolded, unfolded); }
void setOpenIconPosIndex(int column) { set(&HomeState::openIconPosIndex, column); }
void setOpenBtnIcon(std::optional<int> icon) { set(&HomeState::openBtnIcon, icon); }
void setMountFlyBtnStatus() { onScreen(&HomeUI::setMountFlyBtnStatus); }

void showPlayerStatus(bool shown, int kind) {
    if (kind == kMatching) showSingle("txtMatching", shown);
}

void showLabaBtn(bool shown) { showSingle("btnLaba", shown); }
void showBangChatBtn(bool shown) { showSingle("btnBangChat", shown); }
void setTempBackBtnStatus(bool shown) { showSingle("btnTempBack", shown); }
void showHeroBtn(bool shown) { showSingle("btnHero", shown); }
void showFBBtn(bool shown) { showSingle("btnFB", shown); }
void SetHongBaoBtn(bool shown) { showSingle("btnHongBao", shown); }
void showStarFightBtn(bool shown) { showSingle("btnStarFight", shown); }

// Many changes of one frame ask once.
void updateIsCanImprove() {
    KMTimer::delayCall("HomeUI_updateIsCanImprove", KMTimer::kEveryFrame,
                       [] { showSingle("btnImprove", callUIFunction("ImprovementTips", "hasOpenStep").isTruthy()); });
}

// Signing in is a page of the reward hub, which keeps the badge of its button.
void upBtnSignRedCircle() { RewardHub::checkAwardBtnRedCircle(); }

Tab taskTabSel() { return homeState().taskTabSel; }
void selectTab(Tab tab) { set(&HomeState::taskTabSel, tab); }
bool btnTaskStatus() { return homeState().tasksUnfolded; }

void setTaskInfo(bool showTab) {
    if (showTab) selectTab(Tab::Task);
    onScreen(&HomeUI::setTaskInfo);
}

void setTaskLayout(bool shown) { set(&HomeState::tasksShown, shown); }
void setTeamMemberListVisible(bool shown) { set(&HomeState::teamShown, shown); }
void SetTeamInstInfo(const Value& record) { setTaskPanelLine("instance", record); }
void SetTrainingInfo(const Value& record) { setTaskPanelLine("training", record); }
void showKuaFuDLDStatus(const Value& record) { setTaskPanelLine("brawl", record); }

void addChatMsgData(std::string_view markup, std::function<void()> onLink) {
    if (HomeUI* screen = HomeUI::get()) screen->addChatMsgData(markup, std::move(onLink));
}

void clearHomeUIChatMsgData() { onScreen(&HomeUI::clearHomeUIChatMsgData); }

}  // namespace vuro::Home
