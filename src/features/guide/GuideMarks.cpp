/*
 * Builds the pictures that point at a widget: a frame or sparks with a bobbing finger, the message
 * box, and a tip bubble. A mark is a container whose origin is the middle of the marked box, so
 * its parts are placed by half widths and heights around zero. The message box hangs in the tips
 * layer, apart from the mark, and is found again by its tag. AddGuideMsg places it first, and
 * keepMessageClearOf may then move it.
 */
#include "features/guide/GuideMarks.h"

#include <algorithm>
#include <functional>
#include <limits>

#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/sprite/NineSlice.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/RichText2.h"
#include "features/guide/Guide.h"
#include "features/guide/TipBubble.h"
#include "ui/effects/particleEffect.h"
#include "ui/notice/TipsLayer.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/DegreeTips.h"

namespace vuro::Guide {

namespace {

using enum GuidestepRow::Side;

constexpr Node::Tag kMessageTag = 19982, tipstag = 9908;
constexpr int kMarkOrder = 100000, kAboveTouchLayer = 1;
constexpr float kLeastFrame = 60, kFrameMargin = 20, kFingerLength = 80, kBob = 10, kSparkSpeed = 150;
constexpr float kMessageFontSize = 24, kMessageLineGap = 10, kSkipOverhang = 20;
constexpr Vec2 kClearOfFighters{-450, -260};  // from the window's centre to the box's lower left corner
constexpr int kRings = 4;

Weak<Node> tipBox;

Node& addContainer(Node& parent, Size size) {
    Node& container = *parent.add(make(), kMarkOrder, "guideMark");
    container.setPosition(size.center());
    return container;
}

void addFinger(Node& container, int side, Size size) {
    Sprite& finger = *container.add(make<Sprite>("godui/guide/finger.png"), 1000, "finger");
    // The anchor is at the right edge, where the finger points, so kLeft needs no turning.
    // Flipping leaves the anchor where it is, hence the added width on the right: for a box of 100
    // and a finger of 60, x is 110 and the picture fills 50 to 110.
    finger.setAnchor({1, 0.56f});
    const auto bob = [&finger](Vec2 start, Vec2 jerk) {
        finger.setPosition(start);
        finger.runAction(
            act::forever(act::sequence({act::moveTo(0.15, start + jerk), act::moveTo(0.6, start - jerk)})));
    };
    switch (side) {
        case kLeft: return bob({-size.width / 2, 0}, {-kBob, 0});
        case kRight: finger.setFlippedX(true); return bob({size.width / 2 + finger.width(), 0}, {kBob, 0});
        case kAbove: finger.setRotation(90); return bob({0, size.height / 2 + kBob}, {0, -kBob});
        case kBelow: finger.setRotation(270); return bob({0, -size.height / 2}, {0, kBob});
        default: return;
    }
}

Action pulse(Size base) {
    std::vector<Action> beats;
    for (const float growth : {-2.f, -4.f, 2.f, 4.f}) {
        // Each size is reckoned from the base and not from the last one, so the frame can't drift:
        // a base width of 80 gives 78, 76, 82 and 84, then 78 again.
        const Size size(base.width + growth, base.height + growth);
        beats.push_back(act::delay(0.2));
        beats.push_back(act::callWithNode([size](Node& frame) { frame.setSize(size); }));
    }
    return act::forever(act::sequence(std::move(beats)));
}

void addNextRing(Node& rings) {
    if (rings.childCount() == kRings) return rings.removeChildren();
    rings.add(make<Sprite>(valueToString("newui/base/guide/00", rings.childCount() + 1, ".png")));
}

// Leaves no empty paper after short words.
void shorten(Node& box, float spare) {
    for (Node* part : {&box, box.find("paper")}) part->setSize({part->width() - spare, part->height()});
    Node& button = *box.find("btnSkip");
    button.setX(button.position().x - spare);
}

void skip() {
    skipCurGuide();
    RemoveEffect();  // also one that has outlived its guide
}

}  // namespace

Node& GetEffect(Node& parent, Size size, int side, std::string_view message, Vec2 messageOffset) {
    Node& container = addContainer(parent, size);
    // A target of 30 by 100 gets a frame of 80 by 120, so that a tiny one still shows.
    const Size base(std::max(size.width, kLeastFrame) + kFrameMargin,
                    std::max(size.height, kLeastFrame) + kFrameMargin);
    NineSlice& frame = *container.add(make<NineSlice>("newui/home/select.png", Rect(36, 32, 1, 1)), 0, "frame");
    frame.setSize(base);
    frame.runAction(pulse(base));
    addFinger(container, side, base);
    AddGuideMsg(message, messageOffset);
    return container;
}

Node& GetParticleEffect(Node& parent, Size size, int side, std::string_view message, Vec2 messageOffset) {
    Node& container = addContainer(parent, size);
    particleEffect::runParticleRect(&container, 1, Rect(-size.center(), size), kSparkSpeed, true, 0, 2);
    addFinger(container, side, size);
    AddGuideMsg(message, messageOffset);
    return container;
}

Node* AddGuideMsg(std::string_view message, Vec2 offset) {
    const Ref<Widget> box = message.empty() ? nullptr : loadLayout("GuideMsg");
    // Leaving here keeps an earlier box in place; it is replaced only once the new layout has
    // loaded.
    if (!box) return nullptr;
    TipsLayer::Instance().removeChild(kMessageTag);
    TipsLayer::Instance().add(box, kAboveTouchLayer, kMessageTag);
    if (Node* panel = box->find("PanelInfo")) {
        const std::string markup = "<color=0X5D2908FF>" + ToNewRichStr(message, allFaces());
        RichText2& text = *panel->add(make<RichText2>("", kMessageFontSize, Size(panel->width(), 0)));
        text.setVerticalSpace(kMessageLineGap);
        text.setText(markup);
        text.setPosition(panel->size().center());
        // Needs the text to be set, as the spare width comes from its layout, and must come before
        // the centring below, which uses the box's new width.
        shorten(*box, text.getLeftSpaceWidth());
    }
    const Vec2 centre = Director::windowSize().center(), middle = centre - box->size().center();
    const Vec2 wished = offset + (fightState().inFight ? centre + kClearOfFighters : middle);
    // Twice the middle is the furthest that the corner can go: with a window 1280 wide and a box
    // of 400 the middle is 440, and x stays within 0 to 880.
    box->setPosition(std::clamp(wished.x, 0.f, middle.x * 2), std::clamp(wished.y, kSkipOverhang, middle.y * 2));
    if (Widget* button = box->find<Widget>("btnSkip")) {
        button->setVisible(!fightState().inFight);
        button->onClick(skip);
    }
    return box.get();
}

void keepMessageClearOf(Rect target, int fingerSide) {
    Node* const box = messageBox();
    if (!box) return;
    const Rect wished(box->position(), box->size());
    (fingerSide == kLeft || fingerSide == kRight ? target.width : target.height) += kFingerLength;
    // A finger on the left turns a target at x 300, 100 wide, into one at x 220, 180 wide. Above
    // and right need no shift, as the rectangle grows that way.
    if (fingerSide == kLeft) target.x -= kFingerLength;
    if (fingerSide == kBelow) target.y -= kFingerLength;
    std::vector<Rect> taken{target.grown(kFrameMargin)};
    if (!fightState().inFight) taken.push_back(DegreeTips::place());
    // The nearest free place has each coordinate either unchanged or flush with an edge of a taken
    // rectangle, so trying these pairs is enough: 9 for one rectangle, 25 for two.
    std::vector<float> columns{wished.x}, rows{wished.y};
    for (const Rect& each : taken) {
        const Rect one = each.grown(1);
        columns.insert(columns.end(), {one.x - wished.width, one.right()});
        rows.insert(rows.end(), {one.y - wished.height, one.top()});
    }
    const Size window = Director::windowSize();
    const Rect room(0, kSkipOverhang, window.width, window.height - kSkipOverhang);
    // The wished place is tried first with a way of 0, so it wins if it is free. When no pair
    // fits, the box stays where it was.
    float shortest = std::numeric_limits<float>::max();
    for (const float x : columns) {
        for (const float y : rows) {
            const Rect here({x, y}, wished.size());
            const float way = (here.origin() - wished.origin()).length();
            const bool isFree = std::ranges::none_of(taken, std::bind_front(&Rect::intersects, here));
            if (!isFree || way >= shortest || !room.contains(here.origin()) ||
                !room.contains({here.right(), here.top()}))
                continue;
            shortest = way;
            box->setPosition(here.origin());
        }
    }
}

Node* messageBox() { return TipsLayer::Instance().child(kMessageTag); }

Ref<Node> GetFingerEffect() {
    constexpr Vec2 kLifted{10, -10};
    const Ref<Node> container = make();
    // Four ticks add rings 001 to 004 and the fifth clears them. Five times 0.15 seconds is 0.75,
    // the same as the finger's 0.15 and 0.6, so rings and taps keep time.
    container->add(make())->runAction(act::forever(act::sequence({act::delay(0.15), act::callWithNode(addNextRing)})));
    Sprite& finger = *container->add(make<Sprite>("newui/base/guide/finger.png"));
    finger.setAnchor({0.25f, 0.85f});
    finger.setPosition(kLifted);
    finger.runAction(act::forever(act::sequence({act::moveTo(0.15, {}), act::moveTo(0.6, kLifted)})));
    return container;
}

void AddTips(Node& node, std::string_view text, Vec2 position) {
    const Ref<Node> bubble = ShowNodouble::CreateGuideTips(text);
    if (!bubble) return;
    CloseTips();
    bubble->setPosition(position);
    tipBox = node.add(bubble, 0, tipstag);
}

void CloseTips() {
    if (tipBox) tipBox->remove();
}

}  // namespace vuro::Guide
