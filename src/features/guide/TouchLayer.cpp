/*
 * Listens to touches from the tips layer without swallowing them, and works by the shared
 * TouchRules. A touch that begins outside the hole is stopped; one that ends as the step wants
 * blocks the screen and starts a short wait, after which the next guide step is shown. The wait
 * runs as an action on the touch layer, so it can be dropped together with it.
 */
#include "features/guide/TouchLayer.h"

#include "core/state/FightState.h"
#include "engine/widget/Widget.h"
#include "features/guide/Guide.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/Dialogs.h"

namespace vuro::Guide {

namespace {

constexpr Node::Tag notouchtag = 19979, kTouchLayerTag = 19980;
constexpr double kAdvanceSeconds = 0.35;

Node* touchLayer() { return TipsLayer::Instance().child(kTouchLayerTag); }

bool rulesApply() { return touchRules().TouchEnable && !fightState().inFight; }

// While a question stands, the wait starts over, so the guide moves on only after the answer.
void advanceLater() {
    touchLayer()->after(kAdvanceSeconds, [] {
        if (isAsked()) return advanceLater();
        touchRules().TouchGuide = false;
        ShowTaskGuide(true);
    });
}

void scheduleAdvance() {
    procNoTouchLayout(true);
    // The exchange gives the old value: a second touch during the wait starts no second advance.
    if (std::exchange(touchRules().TouchGuide, true)) return;
    state().tempEffect = false;
    advanceLater();
}

bool isOn(const std::optional<Rect>& mark, Vec2 point) {
    const Node* twin = touchRules().twin;
    return mark && (mark->contains(point) || (twin && twin->isOnScreen() && twin->worldBox().contains(point)));
}

bool onBegan(Touch& touch) {
    const auto& hole = touchRules().cRect;
    if (rulesApply() && hole && !isOn(hole, touch.location)) touch.stop();
    return !touch.stopped;
}

void onMoved(Touch& touch) {
    if (rulesApply() && (touchRules().cRect || touchRules().moveDisable)) touch.stop();
}

void onEnded(Touch& touch) {
    if (!rulesApply()) return;
    const TouchRules& rules = touchRules();
    if (isOn(rules.guideRect, touch.location)) RemoveEffect(true);
    // Without a hole any touch counts; otherwise it is enough that the touch began or ended in it.
    if (!rules.cRect || isOn(rules.cRect, touch.location) || isOn(rules.cRect, touch.start)) scheduleAdvance();
}

}  // namespace

TouchRules& touchRules() {
    static TouchRules rules;
    return rules;
}

bool isAsked() { return dynamic_cast<const ConfirmDialog*>(tips::getCurShowTips()); }

void LayoutListener(bool on) {
    if (!on) {
        // Must come first, since it stops the actions through the layer that is then removed.
        dropPendingAdvance();
        return TipsLayer::Instance().removeChild(kTouchLayerTag);
    }
    if (!touchLayer()) {
        procNoTouchLayout(false);
        TipsLayer::Instance()
            .add(make(), 0, kTouchLayerTag)
            ->addTouchListener({.began = onBegan, .moved = onMoved, .ended = onEnded, .swallow = false});
    }
    touchRules().TouchEnable = true;
}

void enableTouchLayer(bool on) {
    touchRules().TouchEnable = on;
    if (Node* layer = touchLayer()) layer->setVisible(on);
}

void procNoTouchLayout(bool on) {
    TipsLayer& tips = TipsLayer::Instance();
    if (!on) return tips.removeChild(notouchtag);
    if (!tips.child(notouchtag)) tips.add(make<Widget>(), 0, notouchtag)->setTouchEnabled(true);
}

void dropPendingAdvance() {
    touchRules().TouchGuide = false;
    if (Node* layer = touchLayer()) layer->stopAllActions();
    releaseUnmarkedHole();
}

void releaseUnmarkedHole() {
    if (!touchRules().guideRect) touchRules().cRect.reset();
}

}  // namespace vuro::Guide
