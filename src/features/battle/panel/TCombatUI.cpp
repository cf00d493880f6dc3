#include "features/battle/panel/TCombatUI.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/CommandFlow.h"
#include "features/battle/commands/Targets.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fight/QuickFight.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/CommandPanel.h"
#include "features/battle/panel/RoundBanner.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessColumn.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "features/battle/popups/PopUps.h"
#include "features/battle/scene/PeerlessCamera.h"
#include "features/battle/scene/TCombat.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/kit/ColorTheme.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/scene/KMGameUILayer.h"
#include "ui/text/TxtImage.h"
#include "world/map/MapManager.h"

namespace vuro::TCombatUI {

namespace {

using UIManager::callUIFunction;

constexpr Node::Tag centertstag = 9005, resettstag = 9006;
constexpr int kFirstAutoSeconds = 3, kPeerlessDeadline = 15;
constexpr double kRateStep = 0.5;

Widget& part(std::string_view path) { return *combatUI().Layer->find<Widget>(path); }

bool isOnGuildWarMap() { return MapManager::mapInfo && MapManager::mapInfo->typeinfo == kGuildWarPlay; }

void startCountdown(Node& parent, Node::Tag tag, Vec2 place, int seconds, void (*tick)(int left)) {
    parent.removeChild(tag);
    TxtImage& digits = *parent.add(TxtImage::createMS("", "fight", -2, TxtImage::Centre), 0, tag);
    digits.setPosition(place);
    digits.setScale(fightScale());
    countDown(digits, seconds, [&digits, tick](int left) {
        if (left > 0) digits.setTxtImg(std::to_string(left));
        tick(left);
    });
}

// Who ponders over the peerless skills keeps his choice, and the time for his commands.
void onRoundTick(int left) {
    if (fightTeacher->waitsForever()) return;
    if (left > 0 && left <= kPeerlessDeadline) Nodouble::addTimer(left);
    if (left > 0) return;
    Nodouble::Close();
    ClearTimes();
}

void ShowResetTimes(int seconds) {
    const Vec2 place(Director::windowSize().width - 50, 90);
    if (combatUI().Layer)
        startCountdown(*combatUI().Layer, resettstag, place, seconds, [](int left) {
            if (left == 0) ClearTimes(true);
        });
}

bool hasFoes() {
    return std::ranges::any_of(TFighter::all(),
                               [](const TFighter* one) { return one->isOnOtherSide() && one->life.isAlive(); });
}

void FightRun() {
    if (combat().videoPlay) {
        TCombat::setRate(TCombat::DefaultRate);
        return EndFightNow();
    }
    TipsLayer::Instance().showWarning("战斗结果将会判断为失败处理，是否逃跑？", [] {
        if (hasFoes()) NetSend(C2S_QUIT_FIGHT);  // else he has seen the last blow land, and the verdict is on its way
    });
}

void SetFightRateBtn() {
    const bool isNormal = combat().Rate >= TCombat::DefaultRate;
    combatUI().Layer->find<Button>("rate")->setImage(isNormal ? "newui/fight/rate2.png" : "newui/fight/rate1.png");
    combatUI().mews->setTimeScale(static_cast<float>(1 / combat().Rate));
}

void FightRate() {
    const double rate = combat().Rate;
    TCombat::setRate(rate >= TCombat::DefaultRate ? rate - kRateStep : rate + kRateStep);
    SetFightRateBtn();
}

void setSpeedUpStatus() { part("txtSpeedUp").setText(combat().m_bSPEEDUP ? "正常表演" : "加速表演"); }

void btnSpeedUp() {
    combat().m_bSPEEDUP = !combat().m_bSPEEDUP;
    chooseSpeedUp(combat().m_bSPEEDUP);
    setSpeedUpStatus();
    TCombatUI::CloseTips(true);  // which may have told of it
}

void btnBPLS() {
    bBPLS = !bBPLS;
    bBPLS ? void(callUIFunction("FactionFightUI", "ShowByFight")) : void(UIManager::closeUI("FactionFightUI"));
    part("txtBPLS").setText(bBPLS ? "隐藏战况" : "查看战况");
}

void FightLock() { tell(commands().autoFight ? "无法切换到手动战斗模式" : "无法切换到自动战斗模式"); }

void AutoFight() {
    if (!fightTeacher->takesAutoButton() || !commands().autoFightFlag) return;
    combatUI().Layer->removeChild(resettstag);
    Nodouble::Close();
    NetSend(CS2_AUTO_FIGHT);
}

void RegisterListener() {
    constexpr std::pair<std::string_view, void (*)()> handler[] = {
        {"btnBPLS", btnBPLS},          {"btnSpeedUp", btnSpeedUp},   {"fightbtn__auto", AutoFight},
        {"fightbtn__lock", FightLock}, {"rightup__rate", FightRate}, {"rightup__run", FightRun}};
    for (const auto& [path, action] : handler) part(path).onClick(action);
    combatUI().mews->onTouch([](Widget&, TouchPhase phase) { CombatUIMews(phase); });
}

Widget* place(std::string_view name, Vec2 position) {
    Widget& widget = part(name);
    widget.setScale(fightScale());
    widget.setPosition(position);
    return &widget;
}

void placeParts() {
    CombatWidgets& ui = combatUI();
    const auto [width, height] = Director::windowSize();
    const float scale = fightScale();
    const auto atTop = [&](float x) { return Vec2(fromBottomRight({x, 0}).x, height); };
    ui.otherws = place("otherws", {0, height - 41});
    ui.fightbtn = place("fightbtn", fromBottomRight({-75, 15}));
    ui.mews = place("mews", fromBottomRight({-473, 7}));
    ui.boutui = place("boutui", {width / 2 - 200 * scale, height - 105 * scale});
    ui.PanelIcon = place("PanelIcon", fromBottomRight({-20, 10}));
    place("rightup", atTop(0));
    place("btnSpeedUp", atTop(-360));
    place("btnBPLS", atTop(-230));
    combat().mews = ui.mews->worldBox().center();
    combat().otherws = ui.otherws->worldBox().center();
}

void build(const Ref<Widget>& layout, Node* parent) {
    const Ref<Node> overlayLayer = make();
    for (const Ref<Node>& layer : {overlayLayer, Ref<Node>(layout)})
        parent ? void(parent->add(layer)) : KMGameUILayer::addChildToLayer(layer);
    combatUI().Layer = layout;
    combatUI().nodoublelayer = overlayLayer;
    placeParts();
    RegisterListener();
    part("btnBPLS").setVisible(isOnGuildWarMap());
    bBPLS = false;
    part("rate").setVisible(combat().videoPlay);
    SetFightRateBtn();
    settleGauge();
    ChangeNewColorTmp(layout.get());
}

}  // namespace

void ShowUI(Node* parent) {
    Close();
    if (const Ref<Widget> layout = loadLayout("CombatUI")) build(layout, parent);
    commands().calledPet.clear();
    combat().videoPlay ? SetVideoPlayCacelBtn() : InitPanelIcon();
}

void Close() {
    combat().MeReadyOK = false;
    commands().mBabyFight = false;
    CombatWidgets& ui = combatUI();
    if (!ui.Layer) return;
    UIManager::closeUI("FactionFightUI");
    CloseOptUI(true);
    for (const char* window : {"FightStatusTips", "FightControl", "AutoSkillConfigUI"}) UIManager::closeUI(window);
    TCombat::endWushuang();
    Nodouble::Close();
    ui.Layer->remove();
    ui.nodoublelayer->remove();
    ui = {};
    gauge() = {};
    showHelperIdle();
    commands().autoFight = false;
}

void SetBoutValue(int round, bool restart) {
    if (!combatUI().boutui) return;
    showRound(round);
    settleGauge();
    Nodouble::RemoveSelectIcon();
    if (restart) commands().OpenSlot.clear();
    showWaitFightTips(restart);
    SetLeftBout({});
    if (combat().bout != 1 || combat().videoPlay) return;
    if (commands().autoFight) {
        SetAutoBtn();
        SetAutoSec(kFirstAutoSeconds);
    } else if (!commands().OpenSlot.empty()) {  // else the buttons come with the slots
        SetPlayerBtn();
    }
}

void ShowCenterTimes(int seconds) {
    if (!combatUI().boutui) return;
    cclogex("战斗回合倒计时 ", seconds);
    const Widget& formation = part("btnZhen7");
    const Vec2 place(335 + (formation.isVisible() ? formation.width() : 0), 70);
    startCountdown(*combatUI().boutui, centertstag, place, seconds, onRoundTick);
}

void ShowTimes(int seconds) {
    if (seconds > 0) ShowResetTimes(seconds);
}

void ClearTimes(bool keepRound) {
    if (!combatUI().Layer) return;
    combatUI().Layer->removeChild(resettstag);
    CloseOptUI();
    ClearAutoSec();
    if (!keepRound) combatUI().boutui->removeChild(centertstag);
}

void closePickers() {
    for (const char* picker : {"FightSkillUI", "FightItemUI", "FightPetUI"}) UIManager::closeUI(picker);
}

void CloseOptUI(bool noRoundCheck) {
    closePickers();
    ResetTargetFlag();
    SetSelTips("");
    DelTipsInfo();
    if (!noRoundCheck) CheckRound();
}

void SetQuit(bool offered) {
    if (combatUI().Layer) part("run").setVisible(offered);
}

void ShowFightRateBtn(bool shown) {
    if (!combatUI().Layer) return;
    if (!shown) TCombat::setRate(TCombat::DefaultRate);
    part("rate").setVisible(shown);
    SetFightRateBtn();
}

void setSpeedUp() {
    if (!combatUI().Layer) return;
    const int flag = combat().begin.mFightSpeedUpFlag;
    part("btnSpeedUp").setVisible(TCombat::CheckFightQuick() && flag != 0 && flag != 2);
    setSpeedUpStatus();
}

}  // namespace vuro::TCombatUI
