/*
 * Draws the energy of both sides and animates the changes of the own side cell by cell. SetWSValue
 * stores the reported value at once but queues the change in wsEffectList, whose front entry stays
 * there while it plays. Each cell that finishes moves mevalue by one, and the one that reaches the
 * goal starts the next change. When the queue is empty, settleGauge draws the reported value, so
 * the picture ends up right even if the changes don't add up to it.
 */
#include "features/battle/peerless/PeerlessGauge.h"

#include <algorithm>

#include "base/Text.h"
#include "core/constants/Battle.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/ImageView.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/popups/PopUps.h"
#include "ui/effects/ResData.h"
#include "ui/text/TxtImage.h"

namespace vuro::TCombatUI {

namespace {

constexpr int kFillEffect = 10027, kEmptyEffect = 10028;
constexpr Node::Tag kBlinkTag = 1001;
constexpr char kPopName[] = "energyPop";
constexpr float kPopHeight = 36;
constexpr double kFullTipSeconds = 4;
constexpr char kFull[] = "newui/fight/icon1.png", kEmpty[] = "newui/fight/icon2.png";

// Without seconds the tip stays until CloseTips, which suits a finger held on the gauge.
void showGaugeTip(std::optional<double> seconds = {}) {
    const Rect box = combatUI().mews->boundingBox();
    ShowTips("己方无双值（用无双技时消耗）", {box.center().x, box.top() + 30}, seconds);
}

// Only some pets have peerless skills; without one the gauge would stay empty for no visible reason.
bool isGaugeUsed() {
    const auto usesIt = [](const TFighter* one) { return one->nDir == MY_SIDE && one->wushuang > 0; };
    return gauge().remevalue > 0 || std::ranges::any_of(TFighter::all(), usesIt);
}

int limited(int value) { return std::clamp(value, 0, maxws); }

// Cells are named i1 to i10, so the number must be within 1 and maxws, and the own gauge must
// exist.
ImageView& cell(int number) { return *combatUI().mews->find<ImageView>(valueToString("i", number)); }

void showCount(Widget& bar, int value) {
    bar.find<Widget>("count")->setText(valueToString(limited(value), "/", maxws));
}

Sprite& addOver(ImageView& place, const Ref<Sprite>& sprite) {
    sprite->setPosition(place.size().center());
    return *place.add(sprite);
}

void startChange();

// The finished change leaves the queue only here, which is how SetWSValue can tell that one is
// still playing.
void nextWSEffect() {
    gauge().wsEffectList.pop_front();
    startChange();
}

// The cell takes its turn after that many lengths of the effect; `goal` is the value at which the change is complete.
void playOnCell(int number, int step, int turn, int goal) {
    const AnimationResult effect = ResCreate({.id = step > 0 ? kFillEffect : kEmptyEffect});
    // Runs once for each cell of the change. Cells that empty together still count one by one, so
    // only the last of them meets the goal.
    const auto ended = [=] {
        cell(number).load(step > 0 ? kFull : kEmpty);
        gauge().mevalue += step;
        SetMeValueTxt();
        if (step > 0 && gauge().mevalue == maxws) showGaugeTip(kFullTipSeconds);
        // Must come last, since the next change starts from mevalue and an empty queue leads to
        // settleGauge, which overwrites it.
        if (gauge().mevalue == goal) nextWSEffect();
    };
    cell(number).load(kEmpty);
    addOver(cell(number), make<Sprite>())
        .runAction(
            act::sequence({act::delay(turn * effect.totalTime), effect.action, act::call(ended), act::removeSelf()}));
}

// False when the change can't move the gauge.
bool WSValueEffect(int num) {
    // From 8 with a gain of 5 the goal is 10, and cells 9 and 10 fill with turns 0 and 1. From 3
    // with a loss of 5 the goal is 0, and cells 1 to 3 empty at the same time. Clamping num first
    // keeps the sum from overflowing.
    const int from = gauge().mevalue, goal = limited(from + std::clamp(num, -maxws, maxws));
    for (int number = goal + 1; number <= from; ++number) playOnCell(number, -1, 0, goal);
    for (int number = from + 1; number <= goal; ++number) playOnCell(number, 1, number - from - 1, goal);
    return goal != from;
}

// Changes that can't move the gauge, such as a gain at ten cells, are dropped here. No effect
// would play for them, so nothing would ever call nextWSEffect and the queue would stand still.
void startChange() {
    std::deque<int>& changes = gauge().wsEffectList;
    while (!changes.empty() && !WSValueEffect(changes.front())) changes.pop_front();
    if (changes.empty()) settleGauge();
}

}  // namespace

Gauge& gauge() {
    static Gauge state;
    return state;
}

// The other side has no animation, just its count. For the own side a delta of 0 means there is
// nothing to play, so the gauge settles at once and waiting changes are dropped.
void SetWSValue(const GaugeChange& change) {
    if (!combatUI().Layer) return;
    Gauge& state = gauge();
    if (change.side != MY_SIDE) return showCount(*combatUI().otherws, state.othervalue = limited(change.value));
    // Kept without an upper limit: only the drawn value is held to maxws.
    state.remevalue = std::max(change.value, 0);
    if (change.delta == 0) return settleGauge();
    CreateShowWS(change.delta);
    state.wsEffectList.push_back(change.delta);
    // A longer queue means that a change is playing, and nextWSEffect will get to this one.
    if (state.wsEffectList.size() == 1) startChange();
}

// With 7 reported and 3 committed, left is 4: cells 1 to 4 are full, 5 to 7 blink and 8 to 10 are
// empty.
void settleGauge() {
    if (!combatUI().mews) return;
    Gauge& state = gauge();
    combatUI().mews->setVisible(isGaugeUsed());
    state.wsEffectList.clear();
    state.mevalue = limited(state.remevalue);
    // Taken from the unlimited value, so energy beyond ten cells is used up first: 12 reported and
    // 3 committed leave 9, and only cell 10 blinks.
    const int left = state.remevalue - state.committed;
    for (int number = 1; number <= maxws; ++number) {
        // Removes old blinking sprites and effects, which would otherwise pile up with each call.
        cell(number).removeChildren();
        cell(number).load(number <= left ? kFull : kEmpty);
        if (number <= left || number > state.mevalue) continue;
        Sprite& blink = addOver(cell(number), make<Sprite>(kFull));
        blink.setTag(kBlinkTag);
        blink.runAction(act::forever(act::sequence({act::fadeOut(0.7), act::fadeIn(0.5)})));
    }
    SetMeValueTxt();
}

void SetMeValueTxt() {
    if (combatUI().mews) showCount(*combatUI().mews, gauge().mevalue);
}

void CreateShowWS(int amount) {
    Widget* bar = combatUI().mews;
    if (!bar) return;
    // A gain and a loss may come together.
    const auto others = std::ranges::count_if(bar->children(), [](auto* child) { return child->name() == kPopName; });
    Node& pop = *bar->add(make(), 0, kPopName);
    // Each pop that is still there lifts the new one by 36, so two at once don't cover each other.
    pop.setPosition(bar->width() / 2, bar->height() + kPopHeight * static_cast<float>(others));
    pop.setPassesColorDown(true);
    pop.add(make<Sprite>("fight/art/showws.png"))->setAnchor({1, 0.5f});
    // A loss brings its own minus sign from the number.
    pop.add(TxtImage::createMS(valueToString(amount > 0 ? "+" : "", amount), "fightblue", -2, TxtImage::Left))
        ->setPassesColorDown(true);
    pop.runAction(act::sequence({act::moveBy(1, {0, 80}), act::fadeOut(0.5), act::removeSelf()}));
}

// Touching shows the tip, and the end of the touch closes it and moves the fight's tutorial on.
// Movement is ignored, so the tip stays under a sliding finger.
void CombatUIMews(TouchPhase phase) {
    if (phase == TouchPhase::Moved || !combatUI().mews) return;
    if (phase == TouchPhase::Began) return showGaugeTip();
    CloseTips(false);
    fightTeacher->ClickNextStep();
}

}  // namespace vuro::TCombatUI
