/*
 * Shows one highlight at a time and keeps it on its target. AddEffect clears the last one, records
 * the target and the look in showing(), puts up the message, and then takes one of two ways: a
 * free mark becomes a child of the target, while a constrained one is drawn on a layer of its own.
 * That layer follows the target by polling, and its rectangles reach the touch layer through
 * touchRules(). RemoveEffect undoes both ways and resets the shared state.
 */
#include "features/guide/Highlight.h"

#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "features/guide/FlyingFinger.h"
#include "features/guide/Guide.h"
#include "features/guide/GuideMarks.h"
#include "features/guide/StepTargets.h"
#include "features/guide/TouchLayer.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "world/click/GuidedWalk.h"
#include "world/registry/ObjectMng.h"

namespace vuro::Guide {

namespace {

constexpr int kFrontOrder = 10000;
constexpr float kOnTopDepth = 500000;
constexpr Color kVeil{0, 0, 0, 128};
constexpr double kWatchSeconds = 0.01;
constexpr int kMostMisses = 5;

struct Showing {
    Weak<Node> target, mark;
    Highlight look;  // without its message
    int orderOfTarget = 0;
    int misses = 0;
};

Showing& showing() {
    static Showing now;
    return now;
}

Node* effectLayer() { return tips::layer().child(GameScene::kTutorialMaskTag); }

Size adjustedSize(const Node& target, const Highlight& look) {
    const Size size = look.size.value_or(target.size());
    // The second and third entries add to the size: a target of 100 by 40 with 10 and -4 is marked
    // as 110 by 36.
    return {size.width + float(look.resetSize.entry(2)), size.height + float(look.resetSize.entry(3))};
}

Vec2 shiftOf(const Highlight& look) { return {look.resetSize.entry(4), look.resetSize.entry(5)}; }

Rect onScreen(const Node& target, const Highlight& look) {
    return target.toWindow().apply(Rect(shiftOf(look), adjustedSize(target, look)));
}

void veilAround(Node& layer, const Rect& hole) {
    const Size window = Director::windowSize();
    const Rect sides[] = {{0, 0, window.width, hole.y},
                          {0, hole.y, hole.x, hole.height},
                          {hole.right(), hole.y, window.width - hole.right(), hole.height},
                          {0, hole.top(), window.width, window.height - hole.top()}};
    for (const Rect& side : sides) {
        if (!side.empty()) layer.add(make<ColorLayer>(kVeil, side.size()))->setPosition(side.origin());
    }
}

Node& addMark(Node& parent, Size size, const Highlight& look) {
    const bool framed = look.frame || look.constraint == GuidestepRow::kForced;
    return framed ? GetEffect(parent, size, look.side) : GetParticleEffect(parent, size, look.side);
}

void drawAboveWindows(Node& layer, const Rect& box, const Highlight& look) {
    layer.removeChildren();
    // watchTarget compares the target's place with this rectangle, so it must be what was drawn
    // last; otherwise every tick would draw anew.
    touchRules().guideRect = box;
    if (look.constraint == GuidestepRow::kForced) {
        touchRules().cRect = box;
        veilAround(layer, box);
    }
    addMark(layer, box.size(), look).setPosition(box.center());
}

// A list that is filled anew has another widget for the same step.
void findTargetAgain() {
    const GuidestepRow* step = shownStep();
    if (!step || ShowGuideByIdStep(step->id, step->step) == Shown::Nothing) RemoveEffect();
}

// The mark follows a target that moves, and goes with one that has gone.
void watchTarget(Node& layer) {
    Showing& now = showing();
    if (!now.target || !now.target->isOnScreen()) {
        // The fifth miss starts the search, and so does each one after it, so a target that is
        // away for a moment keeps its mark. The count begins again only with a new highlight.
        if (++now.misses >= kMostMisses) findTargetAgain();
    } else if (const Rect box = onScreen(*now.target, now.look); box != touchRules().guideRect) {
        drawAboveWindows(layer, box, now.look);
    }
}

void holdPlayer() {
    state().mForce = true;
    StoryTaskData::removeWalkIcon();
    StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
}

void markAboveWindows(const Node& target, const Highlight& look) {
    Node& layer = *tips::layer().add(make(), 1, GameScene::kTutorialMaskTag);
    drawAboveWindows(layer, onScreen(target, look), look);
    layer.runAction(act::forever(act::sequence({act::delay(kWatchSeconds), act::callWithNode(watchTarget)})));
    touchRules().moveDisable = look.constraint == GuidestepRow::kNoDrag;
    if (look.constraint == GuidestepRow::kForced) holdPlayer();
    // Comes last, because it looks up the layer and the message by tag to hide them during a fight
    // or a question.
    Fighting(!fightState().inFight && !isAsked());
}

void markInPlace(Node& target, const Highlight& look) {
    // Puts the target in front of its siblings, which could cover the mark; RemoveEffect gives it
    // back its own order.
    target.setOrder(kFrontOrder);
    Node& mark = addMark(target, adjustedSize(target, look), look);
    const Vec2 shift = shiftOf(look);
    if (look.position) {
        mark.setPosition(*look.position);
    } else if (shift.x > 0 || shift.y > 0) {
        mark.setPosition(mark.position() + shift);
    }
    mark.setTag(kHighlightTag);
    mark.setDepth(look.onTop ? kOnTopDepth : 0);
    showing().mark = &mark;
    touchRules().guideRect = onScreen(target, look);
}

void dropMessageWithoutTarget() {
    // The message isn't a child of the target and wouldn't go with it, unlike a free mark.
    if (const Node* target = showing().target; !target || !target->isOnScreen()) findTargetAgain();
}

}  // namespace

void AddEffect(Node& target, const Highlight& highlight) {
    state().tempEffect = false;
    // Must come before target.order() is read. If the same target is marked twice, this first
    // restores its order, say 3; else 10000 would be recorded as its own.
    RemoveEffect();
    showing() = {.target = &target, .look = highlight, .orderOfTarget = target.order()};
    // The message is a view of text that may not outlive this call.
    showing().look.message = {};
    touchRules().twin = highlight.twin;
    Node* box = AddGuideMsg(highlight.message, highlight.messageOffset);
    if (box) keepMessageClearOf(onScreen(target, highlight), highlight.side);
    if (highlight.constraint > GuidestepRow::kFree) return markAboveWindows(target, highlight);
    markInPlace(target, highlight);
    if (box) box->runAction(act::forever(act::sequence({act::delay(0.1), act::call(dropMessageWithoutTarget)})));
}

Node* GetOldGuideByIdStep() { return showing().mark; }

bool isHighlighted(const Node* target) { return target && showing().target.get() == target; }

void RemoveEffect(bool keepHole) {
    state().mForce = false;
    const Showing was = std::exchange(showing(), {});
    // Only a free mark has changed the order; for one above the windows the recorded mark is null.
    if (was.mark && was.target) was.target->setOrder(was.orderOfTarget);
    for (Node* node : {was.mark.get(), effectLayer(), messageBox()}) {
        if (node) node->remove();
    }
    removeFlyingFinger();
    touchRules().guideRect.reset();
    // With the hole kept, the rectangle that touches are held to and the ban on dragging stay in
    // force.
    if (keepHole) return;
    touchRules().cRect.reset();
    touchRules().moveDisable = false;
}

void Fighting(bool screenFree) {
    enableTouchLayer(screenFree);
    for (Node* node : {effectLayer(), messageBox()}) {
        if (node) node->setVisible(screenFree);
    }
}

}  // namespace vuro::Guide
