/*
 * Draws the arrow that fills under a finger, the frame that closes in on a target, and two
 * particle effects. Arrow and frame are children found again by tag, so adding one first removes
 * its forerunner. Both advance by repeated short delays, and call back once when complete. The
 * star track is a looping action of relative moves, and the snow removes itself when its time is
 * up.
 */
#include "ui/kit/Pointers.h"

#include "engine/Director.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/DrawNode.h"
#include "engine/sprite/ProgressTimer.h"
#include "engine/sprite/Sprite.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr Node::Tag kArrowTag = 19999;
constexpr int kArrowSteps = 20;
constexpr float kShortestSide = 10;
constexpr Color kFrameFill{0, 255, 255, 48};  // the target stays visible through it
constexpr Color kFrameBorder{0, 255, 0};
constexpr double kSnowSeconds = 15;

void DrawRect(DrawNode& frame, const Rect& box) {
    frame.clear();
    // The least side keeps a tiny or empty target visible; it grows to the right and up from the
    // lower left corner.
    frame.drawRect({box.x, box.y, std::max(box.width, kShortestSide), std::max(box.height, kShortestSide)}, kFrameFill,
                   2, kFrameBorder);
}

// Each step brings every edge a tenth of the window closer.
void ChangeRectCB(DrawNode& frame, const Rect& target, int step, const std::function<void()>& reached) {
    const Size window = Director::windowSize();
    const Size way = window * (0.1f * float(step));
    // The clamp stops each edge at the target by itself: in a window 1000 wide with the target at
    // x 250, the left edge goes 100, 200, 250.
    const Vec2 low(std::min(way.width, target.x), std::min(way.height, target.y));
    const Vec2 high(std::max(window.width - way.width, target.right()),
                    std::max(window.height - way.height, target.top()));
    DrawRect(frame, {low.x, low.y, high.x - low.x, high.y - low.y});
    // An exact comparison works here, because min and max hand back the target's own value once an
    // edge has arrived.
    if (low != target.origin() || high != Vec2(target.right(), target.top())) {
        frame.after(0.05, [=, &frame] { ChangeRectCB(frame, target, step + 1, reached); });
    } else if (reached) {
        reached();
    }
}

}  // namespace

void AddTouchProc(Node& node, Vec2 position, std::function<void()> done) {
    // Keeps it to one arrow per node, so the tag stays unambiguous.
    DelTouchProc(&node);
    Node& outline = *node.add(make<Sprite>("newui/pk/arrow1.png"), 0, kArrowTag);
    outline.setPosition(position);
    ProgressTimer& fill = *outline.add(make<ProgressTimer>("newui/pk/arrow2.png"));
    fill.setPosition(outline.size().center());
    fill.setBar({0, 0}, {0, 1});
    const auto grow = [&node, &fill, done = std::move(done), shown = 1]() mutable {
        // The count starts at 1 and is raised first, so the first call shows 10%, the nineteenth
        // 100%, and the twentieth finishes. The full arrow is thus seen for one step.
        fill.setPercentage(100.f * float(++shown) / kArrowSteps);
        if (shown <= kArrowSteps) return;
        // The arrow goes before `done` runs, so that an arrow which `done` adds to the same node
        // isn't removed.
        DelTouchProc(&node);
        if (done) done();
    };
    fill.runAction(act::forever(act::sequence({act::delay(0.01), act::call(grow)})));
}

void DelTouchProc(Node* node) {
    if (node) node->removeChild(kArrowTag);
}

void ClickMe(Node& node, Vec2 focus, Size target, Node::Tag tag, std::function<void()> reached) {
    // Frames without a tag aren't replaced; several can stand side by side.
    RemoveClickMe(node, tag);
    DrawNode& frame = *node.add(make<DrawNode>(), 0, tag);
    DrawRect(frame, {{}, Director::windowSize()});
    // With a target inside the window the last edge arrives by the tenth step, so `reached` comes
    // about 0.55 s after the call: 0.1 s here and nine waits of 0.05 s.
    frame.after(0.1, [=, &frame] { ChangeRectCB(frame, {focus, target}, 1, reached); });
}

void RemoveClickMe(Node& node, Node::Tag tag) {
    // Without this check, kNoTag would be used to look for a child that has nothing to do with the
    // frame.
    if (tag != Node::kNoTag) node.removeChild(tag);
}

ParticleSystem& CreateEmitter(Node& parent) {
    const ParticleSettings stars{.totalParticles = 50,
                                 .life = {0.5},
                                 .startSize = {20, 1},
                                 .endSize = Varying<float>{0},
                                 .startColor = {{0, 0.8f, 0.9f, 1}, {0, 0, 0, 1}},
                                 .endColor = {{1, 1, 1, 0.1f}, {0, 0, 0, 0.1f}},
                                 .mode = ParticleSettings::Mode::Radius,
                                 .startRadius = {4, 1},
                                 .rotatePerSecond = {100}};
    return *parent.add(make<ParticleSystem>(stars, TextureCache::load("res/star.png")), 10);
}

Action CreatePath(float halfWidth, float height, float length, double durationFactor) {
    // A factor of 0 means the normal pace. A whole lap takes 2 * (0.5 + 0.8) = 2.6 s at factor 1,
    // and 5.2 s at 2.
    const double factor = durationFactor == 0 ? 1 : durationFactor;
    const auto halfLap = [=](float sign) {
        // The sign mirrors the half lap, so the two add up to no movement and the loop doesn't
        // drift. halfWidth sets the curve's control points; the curve itself swings out three
        // quarters of that, 15 for 20.
        return act::sequence({act::bezierBy(0.5 * factor, Vec2(-halfWidth, 0) * sign, Vec2(-halfWidth, height) * sign,
                                            Vec2(0, height) * sign),
                              act::moveBy(0.8 * factor, {length * sign, 0})});
    };
    return act::forever(act::sequence({halfLap(1), halfLap(-1)}));
}

ParticleSystem* AddRoundEffect(Node* parent, float halfWidth, float height, float length, double durationFactor) {
    if (!parent) return nullptr;
    ParticleSystem& emitter = CreateEmitter(*parent);
    emitter.runAction(CreatePath(halfWidth, height, length, durationFactor));
    return &emitter;
}

void ShowEffect(std::string_view kind, Node* parent) {
    if (kind != "snow") return;
    const Size window = Director::windowSize();
    for (const int i : {1, 2}) {
        auto settings = ParticleSettings::snow(window.width / 2);
        // The second system falls twice as fast as the first, (-10, -60) against (-5, -30), and
        // starts 100 further right.
        settings.gravity = {-5 * i, -30 * i};
        settings.startSize = {15, 5};
        const auto snow =
            make<ParticleSystem>(settings, i == 2 ? TextureCache::load("map/effects/snow1.png") : nullptr);
        snow->setPosition(window.width / 2 + 100 * float(i), window.height);
        snow->runAction(act::sequence({act::delay(kSnowSeconds), act::removeSelf()}));
        parent ? parent->add(snow) : GameScene::Instance().add(snow, static_cast<int>(Layer::TipsLayer));
    }
}

}  // namespace vuro
