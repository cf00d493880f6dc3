#include "features/home/HomeUI.h"

#include <stdexcept>

#include "base/Clock.h"
#include "base/Text.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/Settings.h"
#include "core/func/Numbers.h"
#include "core/func/Times.h"
#include "core/state/SafeArea.h"
#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/ProgressBar.h"
#include "features/home/HomeButtons.h"
#include "features/home/HomeState.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/FittedText.h"
#include "ui/kit/Placement.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/Tween.h"
#include "ui/page/OnTap.h"
#include "ui/page/OpenPages.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/fly/FlyManager.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

constexpr float kBattleHandleWidth = 85, kTextGap = 6;
constexpr float kRowStep = 88, kIconStep = 78, kSecondRowShift = -182;

// Hidden until a feature asks for them.
constexpr std::string_view kSingles[] = {"btnLaba",    "btnBangChat", "btnTempBack",   "btnFB",        "btnHongBao",
                                         "btnImprove", "txtMatching", "imgWorldLevel", "imgWorldCard", "btnStarFight"};

Ref<Widget> loadOrThrow(std::string_view name, Size area) {
    Ref<Widget> layout = loadLayout(name, area);
    if (!layout) throw std::runtime_error(valueToString("the home screen needs its layout ", name));
    return layout;
}

std::function<void()> toggling(bool HomeState::*flag) {
    return [flag] { changeHome([flag](HomeState& home) { home.*flag = !(home.*flag); }); };
}

// The next touch on a fighter names whom the star general helps.
void pickStarFightTarget(Node& hint) {
    Home::events().starFightPressed();
    hint.setVisible(true);
}

}  // namespace

HomeUI* HomeUI::get() { return dynamic_cast<HomeUI*>(uisys::home::getUiWithKey("HomeUI")); }

HomeUI::HomeUI() : Node(Director::windowSize()) {
    setName("HomeUI");
    const auto [left, right, top, bottom] = safeArea();
    const Size safe(width() - float(left + right), height() - float(top + bottom));
    const float scale = fitScale(safe);
    uilayout = add(loadOrThrow("HomeUI", safe * (1 / scale)));
    uilayout->setScale(scale);
    uilayout->setPosition(Vec2(left, bottom));
    Widget& exp = part("barExp");  // from edge to edge, margins included
    exp.setSize({width() / scale, exp.height()});
    exp.setX((width() / 2 - float(left)) / scale);
    add(loadOrThrow("home/Reconnect", size()));

    wireButtons();
    followModels();
    drawNumbers();
    drawHead();
    drawMapPlate();
    drawState();
    setTaskInfo();
    updateAllTeamList();
    updateClock();
    Tween::setInterval(
        *this, [this] { updateClock(); }, 1);
}

void HomeUI::onTap(std::string_view name, std::function<void()> action) {
    find<Widget>(name)->onClick([action = std::move(action)] {
        PlayDefSound();
        action();
    });
}

void HomeUI::wireButtons() {
    for (const HomeButton& button : homeButtons())
        onTap(button.btnname, [&button] { Home::pressButton(button.btnname); });
    onTap("btnFoldRow", toggling(&HomeState::rowUnfolded));
    onTap("btnFoldMap", toggling(&HomeState::mapButtonsUnfolded));
    onTap("btnFoldTask", toggling(&HomeState::tasksUnfolded));
    onTap("btnMore", toggling(&HomeState::bIconShow));
    onTap("tabTask", Home::btnTaskClick);
    onTap("tabTeam", Home::btnTeamClick);
    onTap("btnVitality", Home::askToBuyVitality);
    onTap("btnFB", [] { NetSendScript("c2s_instance_leave"); });
    onTap("btnMountFly", FlyManager::toggleFly);
    onTap("btnStarFight", [this] { pickStarFightTarget(part("imgFightTips")); });
    onTap("btnReturnLogin", [] { Home::events().returnLoginPressed(); });
}

void HomeUI::followModels() {
    OwnPlayer& me = OwnPlayer::getInstance();
    hold(me.numbersChanged.subscribe([this] {
        drawNumbers();
        arrangeButtons();
        if (part<ListView>("ScrollTask").entries().empty()) setTaskInfo();
    }));
    hold(me.nameChanged.subscribe([this] { drawNumbers(); }));
    hold(me.headChanged.subscribe([this] { drawHead(); }));
    hold(MapManager::events().mapNameChanged.subscribe([this] { drawMapPlate(); }));
    hold(MapManager::events().placeChanged.subscribe([this] { drawMapPlate(); }));
    hold(Team::getInstance().changed.subscribe([this] { updateAllTeamList(); }));
    hold(openFunctions().changed.subscribe([this] { arrangeButtons(); }));
    hold(openPages().covered.subscribe([this](bool) { showPanels(); }));
    hold(homeChanged().subscribe([this] { drawState(); }));
}

void HomeUI::drawNumbers() {
    OwnPlayer& me = OwnPlayer::getInstance();
    const MeInfo& numbers = me.mMeInfo;
    part("txtLevel").setText(numbers.mLevel > 0 ? valueToString(numbers.mLevel) : "");
    Widget &name = part("txtRoleName"), &vip = part("txtVip");
    vip.setText(numbers.mVip > 0 ? valueToString("VIP", numbers.mVip) : "");
    setTextWithin(name, me.name(), vip.boundingBox().x - name.position().x - kTextGap);
    const bool hasPower = me.getSelfDegree() > 0, hasPurse = numbers.mGold.has_value();
    const bool hasEnergy = numbers.mEnergy > 0 || numbers.mEnergyLastUpdate > 0;  // an empty bar fills up again
    part("txtFPower").setText(hasPower ? Func::toMoneyStr(me.getSelfDegree()) : "");
    part("txtVitality").setText(hasEnergy ? valueToString(numbers.mEnergy, "/", ObjectManager::myMaxVitality()) : "");
    part("txtGold").setText(hasPurse ? Func::toMoneyStr(me.getSelfGold()) : "");
    part("txtMoney").setText(hasPurse ? Func::toMoneyStr(me.getSelfMoney()) : "");
    const int64_t most = ObjectManager::myMaxExp();
    part<ProgressBar>("barExp").setPercent(most > 0 ? 100 * float(numbers.mExp) / float(most) : 0);
}

// The open functions and the tasks come a little after the map, and then the purse.
bool HomeUI::isIntroduced() {
    return OwnPlayer::getInstance().mMeInfo.mGold || settings().g_tester_local_run;  // which has no server
}

void HomeUI::drawHead() {
    const OwnPlayer& me = OwnPlayer::getInstance();
    if (me.body() > 0) RoleHead::create(&part<ImageView>("imgRoleHead"), me.body(), std::max(me.head(), 1));
}

void HomeUI::drawPet() {
    const HomeState& home = homeState();
    auto& head = part<ImageView>("imgPetHead");
    head.setVisible(home.petBody > 0);
    part("imgPetRing").setVisible(home.petBody > 0);
    if (home.petBody > 0) RoleHead::create(&head, home.petBody);
    part("txtPetLevel").setText(home.petBody > 0 ? valueToString(home.petLevel) : "");
    part("txtPetName").setText(home.petName);
    Func::SetRedCircle(&part("PanelPet"), home.petBody > 0 && home.petHasPoints);
}

void HomeUI::drawMapPlate() {
    const MapManager::Plate& plate = MapManager::plate();
    part("txtMapName").setText(plate.name);
    part("txtMapPos").setText(strformat("(%d, %d)", plate.place.x, plate.place.y));
}

void HomeUI::updateClock() {
    part("txtClock").setText(Clock::formatLocalTime("%H:%M", double(Func::getCurServerTime())));
}

void HomeUI::drawState() {
    showPanels();
    arrangeButtons();
    drawPet();
    drawNextFeature();
    drawTaskPanel();
}

void HomeUI::showPanels() {
    using enum HomeLayout;
    const HomeState& home = homeState();
    const bool beyondHeadAndChat = !home.pinched && !openPages().g_TopShowUI && home.layout != Battle;
    const bool inInstance = home.layout == Instance || home.layout == TrackedInstance;
    part("PanelHead").setVisible(home.headShown);
    part("PanelHead").setX(home.inFight ? kBattleHandleWidth : 0);
    part("PanelChat").setVisible(!home.pinched);
    for (const char* name : {"PanelMap", "PanelIcon", "PanelStatus", "barExp"})
        part(name).setVisible(beyondHeadAndChat);
    part("PanelTask")
        .setVisible(beyondHeadAndChat && home.tasksShown && home.layout != WithoutTasks &&
                    home.layout != TrackedInstance);
    part("PanelMapButtons").setVisible(home.mapButtonsUnfolded && !inInstance);
    part("btnFoldMap").setVisible(!inInstance);
    part("btnFoldMap").setFlippedX(home.mapButtonsUnfolded);

    for (const std::string_view name : kSingles) part(name).setVisible(home.shownSingles.contains(name));
    if (!part("btnStarFight").isVisible()) part("imgFightTips").setVisible(false);
    if (!home.inFight) part("btnHongBao").setVisible(false);  // on the map a shortcut stands for it
    const float pitch = part("btnFriend").position().x - part("btnChat").position().x;
    // In this order, since the guild is heard of last: nothing may slip under a finger after a lost link.
    part("btnBangChat").setX(part("btnLaba").position().x + (part("btnLaba").isVisible() ? pitch : 0));
    part("btnHero").setVisible(home.layout == WholeWithHero || home.shownSingles.contains("btnHero"));
    for (const HomeButton& button : homeButtons()) {
        if (button.window.empty()) part(button.btnname).setVisible(false);
    }
    setMountFlyBtnStatus();
}

void HomeUI::setMountFlyBtnStatus() {
    BaseObject* const me = ObjectManager::getSelfObject();
    auto& button = part<Button>("btnMountFly");
    button.setVisible(me && me->riding().isOnFlyMount() && !homeState().inFight &&
                      MapInfoConf::hasOpenSky(MapManager::mMapId));
    if (button.isVisible()) button.setImage(me->m_bFlyObject ? "home/btnMountLand.png" : "home/btnMountFly.png");
}

// It closes the second row of shortcuts.
void HomeUI::drawNextFeature() {
    const HomeState& home = homeState();
    auto& next = part<ImageView>("PanelOpen");
    next.setVisible(home.openBtnIcon.has_value());
    const Vec2 secondRow = part("PanelBtn").position() + Vec2(kSecondRowShift, -kIconStep);
    next.setPosition(secondRow + Vec2(float(home.openIconPosIndex) - 0.5f, 0.5f) * kIconStep);
    if (!home.openBtnIcon) return;
    const std::string icon = valueToString("godui/home/open/", *home.openBtnIcon, ".png");
    next.load(Files::exists(icon) ? icon : "godui/home/open/0.png");
}

// The open buttons of the set that is shown stand closed up at the row's right end.
void HomeUI::arrangeButtons() {
    const HomeState& home = homeState();
    Node& row = part("functionRow");
    row.setVisible(home.rowUnfolded && isIntroduced());
    part("btnFoldRow").setFlippedX(home.rowUnfolded);

    Vec2 place(row.width() - kRowStep / 2, row.height() / 2);
    const bool hasMore = std::ranges::any_of(Home::MoreBtnList(), Home::CheckOpenInfo);
    part("btnMore").setPosition(place);
    part("btnMore").setVisible(hasMore);
    if (!hasMore) place.x += kRowStep;
    const auto shownSet = home.bIconShow || !hasMore ? HomeButton::Set::First : HomeButton::Set::More;
    for (auto button = homeButtons().rbegin(); button != homeButtons().rend(); ++button) {
        const bool gated = button->openFun != 0 || home.openLevels.contains(button->btnname);
        if (button->set == HomeButton::Set::None && !gated) continue;
        Node& node = part(button->btnname);
        node.setVisible(Home::CheckOpenInfo(button->btnname) &&
                        (button->set == HomeButton::Set::None || button->set == shownSet));
        if (node.isVisible() && button->set == shownSet) node.setPosition(place -= Vec2(kRowStep, 0));
    }
}

}  // namespace vuro
