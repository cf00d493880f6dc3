// The steps that lay pictures, bands and captions over the scene, and move them.

#include "core/constants/Screen.h"
#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/ProgressTimer.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/RichText2.h"
#include "features/story/Operations.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro::stage {

namespace {

// Marks a colour layer that addcolorbg lays without a height. Such a layer gets no name, so
// removecolorbg looks for this tag among what hangs on the step's actor.
constexpr Node::Tag kVeilTag = 111111;
constexpr int kCaptionOrder = 10000;
constexpr float kCaptionMargin = 40, kSkeletonBackgroundScale = 0.5f;
constexpr double kAfterFade = 0.1;

void move(Node& node, const StoryStep& step) {
    if (step.moveing) node.runAction(act::moveTo(step.moveing->mt, fromMiddle(step.moveing->epos)));
}

// The node jumps to the first scale at once and then grows or shrinks to the second. Both are
// final scales, so callers multiply by pictureScale() beforehand.
void zoom(Node& node, float from, float to, double seconds) {
    node.setScale(from);
    node.runAction(act::scaleTo(seconds, to));
}

// All four of t1, r1, t2 and r2 make an endless swing: out to r1 and back in t1 each, then out to
// r2 and back in t2 each. With t1 = 0.5 and t2 = 1 a round takes 3 seconds. The first pair alone
// turns the node once.
void turn(Node& node, const StoryStep::Turn& turn, Wait delay) {
    const bool swings = turn.t1 && turn.r1 && turn.t2 && turn.r2;
    if (swings) {
        node.runAction(act::forever(act::sequence({act::rotateTo(*turn.t1, *turn.r1), act::rotateTo(*turn.t1, 0),
                                                   act::rotateTo(*turn.t2, *turn.r2), act::rotateTo(*turn.t2, 0)})));
    } else if (turn.t1 && turn.r1) {
        node.runAction(act::rotateTo(*turn.t1, *turn.r1));
    }
    if (!turn.t || !turn.r) return;
    // A swing is halted only when the step has no delay or one shorter than t: with t = 3, a delay
    // of 2 halts it and a delay of 3 doesn't. Halting also ends a move or zoom still running on
    // the node.
    node.after(*turn.t, [&node, stops = swings && (!delay || *delay < *turn.t), angle = *turn.r] {
        if (stops) node.stopAllActions();
        node.setRotation(angle);
    });
}

void fadeAway(Node& node, double seconds, double linger = 0) {
    node.setPassesColorDown(true);
    node.runAction(act::sequence({act::fadeOut(seconds), act::delay(linger), act::removeSelf()}));
}

Wait addBG(StageSet& set, Node& node, const StoryStep& step) {
    set.addPicture(node, step.name, step.data);
    return step.delay;
}

// Motions start first, then removal wins over fading. The stage layer itself is neither removed
// nor faded, since the whole stage hangs on it. Without a delay this returns 0 and not nothing, so
// the next step waits for the next frame.
Wait goAction(StageSet& set, Node& node, const StoryStep& step) {
    const float fit = pictureScale();
    move(node, step);
    if (step.scaleing) zoom(node, step.scaleing->s1 * fit, step.scaleing->s2 * fit, step.scaleing->st);
    if (step.rotate) turn(node, *step.rotate, step.delay);
    if (step.removeFromParent && &node != &set.bgLayer()) {
        // The node may be gone after this call, so the name comes from the step and nothing below
        // touches the node.
        node.remove();
        set.forget(step.actor);
    } else if (step.fadeout && step.t && &node == set.mainBG()) {
        // Only what lies on the main background fades, and the container stays for later pictures.
        // Each child removes itself when its own fade ends, not during this loop.
        for (Node* child : node.children()) fadeAway(*child, *step.t);
    } else if (step.fadeout && step.t && &node != &set.bgLayer()) {
        fadeAway(node, *step.t, step.delay.value_or(0) + kAfterFade);
    }
    return step.delay.value_or(0);
}

// With t the image is uncovered from 0 to 100 percent in that many seconds, by default changing
// along x only.
Ref<Node> imageOf(const StoryStep& step) {
    if (!step.t) return make<Sprite>(step.img);
    const auto bar = make<ProgressTimer>(step.img);
    bar->setBar(step.midpoint.value_or(Vec2()), step.changerate.value_or(Vec2(1, 0)));
    bar->runAction(act::progressFromTo(*step.t, 0, 100));
    return bar;
}

// Old children go before the new image is added, or it would be removed with them. The stage layer
// keeps its children, because the main background is one of them. A step without img does no more
// than this clearing.
Wait changeImg(StageSet& set, Node& node, const StoryStep& step) {
    if (step.removeChild && &node != &set.bgLayer()) node.removeChildren();
    if (step.img.empty()) return step.delay;
    Node& image = *node.add(imageOf(step));
    image.setFlippedX(step.flipx);
    image.setFlippedY(step.flipy);
    if (step.ap) image.setAnchor(*step.ap);
    image.setPosition(fromMiddle(step.xy.value_or(Vec2())));
    move(image, step);

    // For a window of 1600 and a base width of 1280, widening is 1.25, and a full image gets that
    // scale. At 960 a full image keeps scale 1, while any other shrinks to 0.75.
    const float widening = Director::windowSize().width / g_BASE_WIDTH, fit = step.full ? 1 : pictureScale();
    const bool widens = step.full && widening > 1;
    image.setScale(widens ? widening : fit);
    // This replaces the scale just set. Where a full image is widened, the zoom ends at the
    // widening and not at s2, so that it still spans the window.
    if (const auto& sizes = step.scaleing) zoom(image, sizes->s1 * fit, widens ? widening : sizes->s2 * fit, sizes->st);
    set.enter(step.name, image);
    return step.delay;
}

Wait addcolorbg(StageSet& set, Node& node, const StoryStep& step) {
    const Size window = Director::windowSize();
    if (!step.height) {
        node.add(make<ColorLayer>(step.color, window), 0, kVeilTag);
        return step.delay;
    }
    // In a window 720 high, a band of 100 at the top rests at 620 and slides in from 820; at the
    // bottom it rests at 0 and comes from -100. Without a positive t it stands in place at once.
    const float height = *step.height, end = step.top ? window.height - height : 0;
    Node& band = *node.add(make<ColorLayer>(step.color, Size(window.width, height)));
    const bool slides = (step.top || step.bottom) && step.t.value_or(0) > 0;
    band.setY(!slides ? end : step.top ? window.height + height : -height);
    if (slides) band.runAction(act::moveTo(*step.t, {0, end}));
    set.enter(step.name, band);
    return step.delay;
}

// With top or bottom the actor is the band itself, which slides out and removes itself. Otherwise
// the actor is the parent of a tagged layer, and the returned wait includes the fade; for a band
// it is the delay alone.
Wait removecolorbg(StageSet& set, Node& node, const StoryStep& step) {
    const double seconds = step.t.value_or(0), delay = step.delay.value_or(0);
    if (step.top || step.bottom) {
        if (&node == &set.bgLayer()) return delay;
        const float end = step.top ? Director::windowSize().height + node.height() : -node.height();
        node.runAction(act::sequence({act::moveTo(seconds, {0, end}), act::delay(delay), act::removeSelf()}));
        return delay;
    }
    Node* const veil = node.find(kVeilTag);
    if (!veil) return delay;
    veil->setTag(Node::kNoTag);  // the next such step takes another
    fadeAway(*veil, seconds);
    return seconds + delay;
}

Wait tips(StageSet&, Node& node, const StoryStep& step) {
    // The width is divided by the scale that is applied to the caption afterwards. At a window of
    // 960 the scale is 0.75, so the text gets 1240 and covers 930 on the screen.
    const float fit = pictureScale(), width = Director::windowSize().width / fit - kCaptionMargin;
    RichText2& caption = *node.add(CreateRichItem(width, 0, ToNewRichStr(step.words, allFaces())), kCaptionOrder);
    caption.setAnchor({0, 0.5f});
    caption.setScale(fit);
    caption.setPosition(caption.getLeftSpaceWidth() / 2 * fit, fromMiddle({}).y);
    // The caption lives as long as the wait returned below; without a delay it stays.
    if (step.delay) caption.runAction(act::sequence({act::delay(*step.delay), act::removeSelf()}));
    return step.delay;
}

Wait BG(StageSet& set, Node&, const StoryStep& step) {
    const Ref<Node> picture = buildPicture(step.ani.empty() ? StoryPicture{.image = step.path, .ap = step.ap}
                                                            : StoryPicture{.spine = step.path, .ani = step.ani});
    if (picture) {
        // Scale and position from buildPicture are overwritten: here xy counts in window units
        // from the lower left corner, not from the middle. If no picture could be built, the old
        // background still goes and an empty one takes its place.
        picture->setScale(step.ani.empty() ? 1 : kSkeletonBackgroundScale);
        picture->setPosition(step.xy.value_or(Vec2()));
    }
    set.replaceMainBG(picture);
    return {};
}

// Returns nothing even while the action runs, so the next step starts beside it. A moveTo without
// xy or a scaleTo without scale does nothing, and a missing t means 0 seconds.
Wait transition(StageSet&, Node& node, const StoryStep& step) {
    const double seconds = step.t.value_or(0);
    if (step.fn == "fadeIn") node.runAction(act::fadeIn(seconds));
    if (step.fn == "fadeOut") node.runAction(act::fadeOut(seconds));
    if (step.fn == "moveTo" && step.xy) node.runAction(act::moveTo(seconds, *step.xy));
    if (step.fn == "scaleTo" && step.scale) node.runAction(act::scaleTo(seconds, *step.scale));
    return {};
}

constexpr Operation<Node> kOperations[] = {
    {"addBG", addBG},
    {"goAction", goAction},
    {"changeImg", changeImg},
    {"addcolorbg", addcolorbg},
    {"tips", tips},
    {"BG", BG},
    {"removecolorbg", removecolorbg},
    {"transition", transition},
};

}  // namespace

std::span<const Operation<Node>> pictureOperations() { return kOperations; }

}  // namespace vuro::stage
