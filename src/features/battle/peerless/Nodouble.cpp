#include "features/battle/peerless/Nodouble.h"

#include <algorithm>

#include "base/Json.h"
#include "config/combat/SkillsConf.h"
#include "core/func/RichEscape.h"
#include "core/state/SafeArea.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/CommandPanel.h"
#include "features/battle/panel/TCombatUI.h"
#include "features/battle/peerless/PeerlessColumn.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "features/battle/peerless/PeerlessGuides.h"
#include "features/battle/peerless/PeerlessIcons.h"
#include "features/battle/peerless/PeerlessTargets.h"
#include "features/battle/popups/PopUps.h"
#include "features/guide/TipBubble.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/kit/Pointers.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/text/TxtImage.h"

namespace vuro::Nodouble {

namespace {

constexpr int kTeamPlaces = 15, kSubmitCount = 8, kUrgentCount = 5;
constexpr Node::Tag kCountDownTag = 8000;
constexpr double kMoveSeconds = 0.2;
constexpr float kOverGauge = 6;

// The touch that is under way on the hexagon.
Weak<Node> pressedIcon;
bool tipOpened = false;

Widget& fightButton() { return *overlay().bg->child<Widget>("fight"); }

bool isCopy(const Node& icon) { return icon.tag() >= kCopyTags; }

int keyOfIcon(const Node& icon) { return int(icon.tag() - (isCopy(icon) ? kCopyTags : kIconTags)); }

// The button turns over like a card when the first fighter is chosen, and when the last choice is taken back.
void SetBtnTxt() {
    const bool chosen = !overlay().Selects.empty();
    if (std::exchange(overlay().showAction, chosen) == chosen) return;
    Widget& button = fightButton();
    const auto turn = [&button, chosen] {
        button.find<ImageView>("txtFight")->load(chosen ? "newui/fight/zi8.png" : "newui/fight/zi9.png");
    };
    button.stopAllActions();
    button.setTouchEnabled(false);
    button.runAction(act::sequence({act::scaleTo(0.1, 0, 1), act::call(turn), act::scaleTo(0.05, 1),
                                    act::call([&button] { button.setTouchEnabled(true); })}));
}

void SelectMoveTo(int key) {
    Node& bg = *overlay().bg;
    bg.removeChild(kCopyTags + key);
    const Ref<Widget> copy = addPetIcon(shapeOf(key), key, kCopyTags, true, getActorById(key));
    if (!copy) return;
    copy->setDepth(float(kCopyTags + shapeOf(key)));
    bg.add(copy)->runAction(act::moveTo(kMoveSeconds, TCombatUI::getIconMoveEndPos(GetSelectIndex(key))));
}

void SelectMoveBack(int key) {
    Node& bg = *overlay().bg;
    if (Node* copy = bg.child(kCopyTags + key)) {
        copy->stopAllActions();
        copy->setTag(Node::kNoTag);
        copy->runAction(act::sequence({act::moveTo(kMoveSeconds, *shapepos(shapeOf(key))), act::removeSelf()}));
    }
    for (const int other : overlay().Selects) {
        Node* copy = bg.child(kCopyTags + other);
        if (!copy) continue;
        copy->stopAllActions();
        copy->runAction(act::moveTo(kMoveSeconds, TCombatUI::getIconMoveEndPos(GetSelectIndex(other))));
    }
}

// The icon or copy of an able fighter at that point of the window.
Node* GetSprite(Vec2 point) {
    for (Node* icon : overlay().bg->children()) {
        const bool isIcon = icon->tag() > kIconTags && icon->tag() < kCopyTags + kIconTags;
        if (isIcon && isCanScale(keyOfIcon(*icon)) && icon->contains(point)) return icon;
    }
    return nullptr;
}

// One finger at a time, and only on an icon: the field below hears all others.
bool onPress(Touch& touch) {
    RemovePetGuide();
    Node* icon = pressedIcon ? nullptr : GetSprite(touch.location);
    if (!icon) return false;
    pressedIcon = icon;
    SetConfirm(false);
    tipOpened = false;
    pressedIcon->setScale(isCopy(*pressedIcon) ? 0.8f : 1.1f);
    if (!isCopy(*pressedIcon)) ShowNodoubleTipsInfo(*pressedIcon, keyOfIcon(*pressedIcon));
    return true;
}

void endPress() {
    SetConfirm(true);
    if (!pressedIcon) return;
    DelTouchProc(pressedIcon);
    pressedIcon->setScale(isCopy(*pressedIcon) ? kCopyScale : 1);
    pressedIcon = nullptr;
}

void onRelease(Touch& touch) {
    const Node* icon = overlay().bg ? GetSprite(touch.location) : nullptr;
    endPress();
    if (!icon || tipOpened) return;
    if (!fightTeacher->CheckTestFight(int(icon->tag()))) return;
    const int key = keyOfIcon(*icon);
    isSelect(key) || isEnergyEnough(key) ? SetSelect(key) : tell("无双不足，无法使用");
}

void NodoubleIconChick(Widget& icon, TouchPhase phase) {
    const PeerlessEntry* entry = entryOf(getActorById(keyOfIcon(icon)));
    if (phase != TouchPhase::Ended || !entry) return;
    tell(entry->state == "LACK" ? "无双不足" : entry->state == "CD" ? "技能冷却中" : "无法行动");
}

void NodoubleFight() {
    if (overlay().petindex) return ShowWsIcon();
    if (fightTeacher->CheckTestFightBtn()) MakeResut();
}

void RegisterListener() {
    fightButton().onClick(NodoubleFight);
    overlay().bg->addTouchListener({.began = onPress, .ended = onRelease, .cancelled = [](Touch&) { endPress(); }});
    // While an introduction hides the hexagon, no touch reaches the field either.
    overlay().layer->addTouchListener(
        {.began = [](Touch&) { return overlay().petindex.has_value(); }, .ended = [](Touch&) { ShowWsIcon(); }});
}

void addShape(int shape, int key) {
    const TFighter* fighter = getActorById(key);
    if (!fighter) key = 0;
    if (iconOf(key)) return;
    const Ref<Widget> icon =
        addPetIcon(shape, key, kIconTags, false, fighter, isCanScale(key) ? nullptr : NodoubleIconChick);
    icon->setDepth(float(kIconTags + shape));
    overlay().bg->add(icon);
    if (fighter) introduceIfNew(key);
}

void buildHexagon() {
    if (combat().begin.mTeam) {
        std::set<int> shapes;
        for (int place = 1; place <= kTeamPlaces; ++place) {
            const int shape = TeamIndexChange(place, combat().mTeamId);
            if (shape > 0 && shapes.insert(shape).second) addShape(shape, shape);
        }
        return;
    }
    std::vector<int>& places = overlay().PetIconPos;
    if (combat().isLive()) {
        places.clear();
        for (const TFighter* fighter : TFighter::all()) {
            if (fighter->nDir == MY_SIDE && entryOf(fighter)) places.push_back(fighter->loc);
        }
    }
    for (size_t order = 0; order < std::size(kSoloShapes); ++order)
        addShape(kSoloShapes[order], order < places.size() ? places[order] : 0);
}

Vec2 rootPosition(Size root) {
    const Size window = Director::windowSize();
    const Vec2 room(window.width - root.width, window.height - root.height);
    return (startup().g_Scale >= 1 ? room : room * 0.5f) + Vec2(160 - safeArea().g_RIGHT_EMPTY_WIDTH, 40);
}

// On a low window the line that says what to do would lie under the gauge, and partly outside.
void liftHint(Node& line) {
    const float gauge = combatUI().mews->worldBox().top();
    line.setY(line.position().y + std::max(gauge + kOverGauge - line.worldBox().y, 0.f));
}

void showTip(int key) {
    const TFighter* fighter = getActorById(key);
    if (!fighter) return;
    tipOpened = true;
    PeerlessTipInfo info{.name = escapeRichText(fighter->Name), .skilllv = std::max(fighter->wushuanglv, 1)};
    if (fighter->wushuang > 0) {
        const SkillRow& skill = SkillsConf::getSkillById(fighter->wushuang);
        info.icon = skill.icon, info.count = needws(*fighter), info.desc = skill.wsdesc;
    }
    if (!isEnergyEnough(key) && !isSelect(key)) info.desc += "(无双不足)";
    TCombatUI::showPopUp({170, Director::windowSize().height / 2}).CreateWsTips(info);
}

}  // namespace

void ShowUI(const PeerlessOffer& offer) {
    Close();
    const Ref<Widget> root = combatUI().nodoublelayer ? loadLayout("Wushuang") : nullptr;
    if (!root) return;
    Overlay& state = overlay();
    state.layer = combatUI().nodoublelayer->add(root);
    state.bg = root->child<Widget>("shapebg");
    state.offer = offer;
    state.Selects.clear();
    state.showAction = false;
    state.ts = kSubmitCount;
    root->setPosition(rootPosition(root->size()));
    liftHint(*root->find("PanelHint"));
    TCombatUI::CloseTips(true);
    TCombatUI::closePickers();
    TCombatUI::setPanelCovered(true);
    RemoveSelectIcon();
    buildHexagon();
    RegisterListener();
    showIconByWs();
    CheckPetGuide();
}

void Close() {
    Overlay& state = overlay();
    if (!state.layer) return;
    ClearAllTarget();
    RemovePetGuide();
    state.layer->remove();
    state.layer = state.bg = nullptr;
    state.offer.clear();
    state.petindex.reset();
    state.hinting = false;
    state.guidetag = 0;
    TCombatUI::gauge().committed = 0;
    TCombatUI::settleGauge();
    TCombatUI::setPanelCovered(false);
    ShowNodouble::CloseGuideTips(combatUI().Layer);
}

void SetSelect(int key) {
    const TFighter* fighter = getActorById(key);
    if (!fighter) return;
    if (std::erase(overlay().Selects, key) > 0) {
        ClearAllTarget();
        SelectMoveBack(key);
    } else {
        overlay().Selects.push_back(key);
        SelectMoveTo(key);
        showTargetsOf(*fighter);
    }
    showIconByWs();
    SetBtnTxt();
    GetNextGuide();
}

void followEnergy() {
    if (!overlay().layer) return;
    while (getChosenWsValue() > TCombatUI::gauge().remevalue && !overlay().Selects.empty()) {
        SetSelect(overlay().Selects.back());
        tell("无双不足，无法使用");
    }
    showIconByWs();
}

void MakeResut() {
    if (!overlay().layer) return;
    Value indexes = Value::list();
    for (const int key : overlay().Selects) {
        if (const TFighter* fighter = getActorById(key)) indexes.append(fighter->actorId);
        if (Node* copy = overlay().bg->child(kCopyTags + key)) putInColumn(copy->detach(), GetSelectIndex(key));
    }
    if (combat().isLive()) NetSend(C2S_SELWSSKILLS, toJson(Value::table({{"id", indexes}})));
    Close();
}

void SetConfirm(bool enabled) {
    if (!overlay().bg) return;
    fightButton().setEnabled(enabled);
    setChildColor(fightButton(), enabled ? kWhite : kGreyed);
}

void addTimer(int secondsLeft) {
    if (!overlay().layer || fightButton().child(kCountDownTag)) return;
    Widget& button = fightButton();
    TxtImage& digits = *button.add(TxtImage::createMS("", "fightts", -2, TxtImage::Centre), 0, kCountDownTag);
    digits.setPosition(button.width() / 2, -8);
    countDown(digits, std::min(secondsLeft, kSubmitCount) - 1, [&digits](int left) {
        overlay().ts = left;
        if (left == 0) return MakeResut();
        digits.setTxtImg(valueToString(left));
        if (left <= kUrgentCount) setChildColor(digits, {255, 0, 0});
    });
}

void ShowNodoubleTipsInfo(Node& icon, int key) {
    if (getActorById(key)) AddTouchProc(icon, {100, 100}, [key] { showTip(key); });
}

}  // namespace vuro::Nodouble
